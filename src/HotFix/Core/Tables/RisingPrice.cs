namespace HotFix.Kestrav;

/// <summary>What gets dearer each time that it is bought: the kinds of <c>a_type_times_price</c>.</summary>
public static class RisingPrice
{
    public const int ArenaTicket = 1;
    public const int ArtifactPlace = 2;
    public const int NewTasks = 5;
}
