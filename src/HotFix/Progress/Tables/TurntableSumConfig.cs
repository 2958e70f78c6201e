namespace HotFix.Kestrav;

/// <summary>The extra reward for a number of spins of the lucky wheel.</summary>
[Table("a_type_dial_total.txt")]
[Numbered("id", 1, Last = 4)]
public sealed class TurntableSumConfig : IdentifiedRow
{
    /// <summary>The spins of a day that earn it.</summary>
    [Column("time")] public int time;

    [Column("object_id"), References(typeof(TypeObjectConfig))] public int object_id;
    [Column("object_number")] public int object_number;
    [Column("note")] public string note = "";
}
