namespace HotFix.Kestrav;

/// <summary>The waiting time after the n-th use of something.</summary>
[Table("a_type_time_cd.txt")]
[Numbered("time", 1, Within = "id")]
public sealed class TimeCDConfig : IdentifiedRow
{
    [Column("time")] public int time;
    [Column("time_num")] public int time_num;
    [Column("cd_time")] public int cd_time;
}
