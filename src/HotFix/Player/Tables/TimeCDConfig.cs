namespace HotFix.Kestrav;

/// <summary>The waiting time after the n-th use of something.</summary>
[Table("a_type_time_cd.txt")]
[Numbered("time", 1, Within = "id")]
public sealed class TimeCDConfig : IdentifiedRow
{
    /// <summary>The n-th time of a day.</summary>
    [Column("time")] public int time;

    /// <summary>What it brings: keys, tickets or turns.</summary>
    [Column("time_num")] public int time_num;

    /// <summary>Seconds.</summary>
    [Column("cd_time")] public int cd_time;
}
