namespace HotFix.Kestrav;

/// <summary>What comes back by the clock or may be earned with a video again: the kinds of <c>a_type_time_cd</c>.</summary>
public static class WaitingTime
{
    public const int ArenaTicket = 1;
    public const int WheelTurn = 2;
    public const int CastleVideo = 6;
    public const int WheelVideo = 7;
    public const int ValleyKey = 9;
    public const int CastleKey = 10;
}
