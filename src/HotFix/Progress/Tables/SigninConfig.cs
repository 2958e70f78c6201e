namespace HotFix.Kestrav;

/// <summary>The reward of a day of signing in.</summary>
[Table("a_type_sign.txt", Key = "id")]
public sealed class SigninConfig : IdentifiedRow
{
    public const int DaysOfRound = 7;

    /// <summary>Rounds beyond the table are like this one.</summary>
    public const int LastRound = 2;

    /// <summary>1 for rewards of all days together.</summary>
    [Column("accumulated_if")] public int accumulate;

    /// <summary>The week; 0 for rewards of all days together.</summary>
    [Column("round")] public int round;

    [Column("day")] public int day;
    [Column("object_id"), References(typeof(TypeObjectConfig))] public int object_id;
    [Column("number")] public int num;

    /// <summary>A drop list in place of the item; 0 for none.</summary>
    [Column("box_id"), References(typeof(DropShowConfig), "drop_id")] public int box_id;
}
