namespace HotFix.Kestrav;

/// <summary>A buff that an arena fight gains as it drags on.</summary>
[Table("c_type_pk_buff.txt")]
public sealed class ArenaBuffConfig : DataTableRow
{
    [Column("time")] public int time;
    [Column("buff_type")] public int buff_type;
    [Column("buff_value")] public float buff_value;
}
