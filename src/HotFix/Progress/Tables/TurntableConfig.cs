namespace HotFix.Kestrav;

/// <summary>A sector of the lucky wheel.</summary>
[Table("a_type_dial.txt")]
[Numbered("time", 1)]
[Numbered("location", 1, Last = TurntableConfig.Sectors, Within = "time")]
public sealed class TurntableConfig : IdentifiedRow
{
    public const int Sectors = 6;

    /// <summary>The spin of the day for which the sector shows this.</summary>
    [Column("time")] public int time;

    /// <summary>The sector, 1 to 6.</summary>
    [Column("location")] public int location;

    /// <summary>A drop list in place of the item; 0 for none.</summary>
    [Column("drop")] public int drop;

    [Column("icon")] public string icon = "";
    [Column("number_min")] public int number_min;
    [Column("number_max")] public int number_max;
    [Column("weight")] public int weight;
    [Column("note")] public string note = "";
    [Column("object_id"), References(typeof(TypeObjectConfig))] public int object_id;
}
