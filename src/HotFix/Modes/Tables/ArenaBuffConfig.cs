namespace HotFix.Kestrav;

/// <summary>A rule of the arena, from that second of a fight on.</summary>
[Table("c_type_pk_buff.txt")]
public sealed class ArenaBuffConfig : DataTableRow
{
    /// <summary>Seconds into the match.</summary>
    [Column("time")] public int time;

    /// <summary>0 ends the match as lost, 1 multiplies the attack, 2 takes that share of the health, or adds it when it is negative.</summary>
    [Column("buff_type")] public int buff_type;

    /// <summary>In ten-thousandths.</summary>
    [Column("buff_value")] public float buff_value;
}
