namespace HotFix.Kestrav;

/// <summary>What a role may do more often with a higher VIP level: the kinds of <c>a_type_vip_property</c>.</summary>
public static class VipProperty
{
    public const int WheelTurns = 1;
    public const int WheelVideos = 2;
    public const int WheelRefills = 3;
    public const int ArenaTicketsToBuy = 4;
    public const int ArenaTickets = 5;
}
