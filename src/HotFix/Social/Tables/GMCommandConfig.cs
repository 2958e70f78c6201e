namespace HotFix.Kestrav;

/// <summary>A ready command of the test menu.</summary>
[Table("c_type_gm_command.txt")]
public sealed class GMCommandConfig : DataTableRow
{
    [Column("name")] public string name = "";
    [Column("gmcommand")] public string gmcommand = "";
    [Column("close")] public int close;
}
