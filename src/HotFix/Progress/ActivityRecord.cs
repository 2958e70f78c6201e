namespace HotFix.Kestrav;

/// <summary>What the view notifications of activities tell.</summary>
public enum ActHandleType { None = -1, ActData, ActOpt, ChargeFundBuySuccess }

/// <summary>How a row of rewards stands. The higher, the further up in its list.</summary>
public enum ActivityRowState { Received = 1, InProgress, Ready }

/// <summary>How far the role is in an activity, and what that pays: in one form for all kinds.</summary>
/// <param name="progress">The days, diamonds, power or stages that all rows count; 0 where each has a count of its own.</param>
public sealed class ActivityRecord(uint subid, double progress, List<ActivityRow> rows)
{
    public EActinvtyID Kind { get; set; }

    public uint Subid => subid;

    public double Progress { get; set; } = progress;

    public List<ActivityRow> Rows => rows;

    /// <summary>For a fund: the row that says what it costs and who may buy it.</summary>
    public ChargeFundReward? Fund { get; init; }

    /// <summary>False for a fund that nobody has bought yet.</summary>
    public bool IsActive { get; set; } = true;
}

/// <summary>One goal of an activity with its rewards.</summary>
/// <param name="key">Names it in a claim.</param>
/// <param name="title">What the goal asks for, in the server's words.</param>
/// <param name="target">Where the player gets ahead with it.</param>
public sealed class ActivityRow(uint key, double goal, string title, List<ItemData> rewards, uint status, uint target)
{
    private const uint Claimed = 1;

    public uint Key => key;

    public double Goal => goal;

    public string Title => title;

    public List<ItemData> Rewards => rewards;

    public bool IsClaimed { get; set; } = status == Claimed;

    public JumpFunction.JumpTarget Target => (JumpFunction.JumpTarget)target;

    /// <summary>What it counts where rows differ: the item that is spent, or for a fund 1 levels and 2 stages.</summary>
    public int Counted { get; init; }

    /// <summary>How much of the item was spent.</summary>
    public double Spent { get; set; }
}
