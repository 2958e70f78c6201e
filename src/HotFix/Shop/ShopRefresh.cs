namespace HotFix.Kestrav;

/// <summary>Tells whether a shop's next refresh is free.</summary>
/// <param name="pause">Seconds between two free ones.</param>
public sealed class ShopRefresh(int pause)
{
    /// <summary>When the shop was last filled without paying, in seconds of the server clock; 0 for never.</summary>
    public long FilledAt { get; set; }

    /// <summary>Whether it cost something when it was last counted.</summary>
    public bool IsPaid { get; private set; }

    /// <summary>The seconds until the next free refresh; 0 when it is free now.</summary>
    public long Count(long now)
    {
        long left = FilledAt == 0 ? 0 : Math.Max(0, FilledAt + pause - now);
        IsPaid = left > 0;
        return left;
    }
}
