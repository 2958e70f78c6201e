namespace HotFix.Kestrav;

/// <summary>A buff that an arena fight gains as it drags on.</summary>
[Table("c_type_pk_buff.txt")]
public sealed class ArenaBuffConfig : DataTableRow
{
    /// <summary>Seconds into the match.</summary>
    [Column("time")] public int time;

    /// <summary>0 ends the match as lost, 1 multiplies the attack, 2 takes hit points.</summary>
    [Column("buff_type")] public int buff_type;

    /// <summary>In ten-thousandths.</summary>
    [Column("buff_value")] public float buff_value;
}
