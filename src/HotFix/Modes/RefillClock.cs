namespace HotFix.Kestrav;

/// <summary>
/// When the next key or ticket comes back by itself. The model tells it after each change how many there are, asks it once a second,
/// and counts what has come; views show <see cref="SecondsLeft"/>.
/// </summary>
/// <param name="kind">Whose waits they are: the id of their rows in the table of waiting times.</param>
public sealed class RefillClock(int kind)
{
    private long due;

    /// <summary>False while all are there, and when the day brings no more.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>Negative from the second on after the one in which it came.</summary>
    public long SecondsLeft => due - playerModel.ServerNowTime;

    /// <summary>How many come when the time is over.</summary>
    public int Coming { get; private set; }

    // Models that own such a clock are made before the player's.
    private static PlayerModel playerModel => HotFixMode.GameModel.GetModel<PlayerModel>();

    /// <param name="held">How many there are.</param>
    /// <param name="capacity">How many there can be.</param>
    /// <param name="refills">How often some have come back today.</param>
    /// <param name="since">The server's second in which the wait began; 0 for now.</param>
    public void Set(long held, long capacity, long refills, long since)
    {
        var waits = playerModel.timeCDList.FindAll(row => row.ID == kind);
        IsRunning = held < capacity && refills >= 0 && refills < waits.Count;
        if (!IsRunning)
            return;
        var next = waits[(int)refills];
        (due, Coming) = ((since == 0 ? playerModel.ServerNowTime : since) + next.cd_time, next.time_num);
    }

    public void Stop() => IsRunning = false;
}
