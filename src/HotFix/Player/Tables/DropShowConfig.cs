namespace HotFix.Kestrav;

/// <summary>One item of a drop as the game shows it to the player.</summary>
[Table("c_type_drop_show.txt")]
public sealed class DropShowConfig : IdentifiedRow
{
    /// <summary>The list; a random box's list has the number of the box.</summary>
    [Column("drop_id")] public int drop_id;

    [Column("object_id"), References(typeof(TypeObjectConfig))] public int object_id;
    [Column("number_min")] public int number_min;
    [Column("number_max")] public int number_max;
}
