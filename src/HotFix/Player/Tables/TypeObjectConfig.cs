namespace HotFix.Kestrav;

/// <summary>An item, currency or material.</summary>
[Table("a_type_object.txt", Key = "id")]
[RequiredRows(1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 81, 82, 83, 84, 85, 86, 503)]
public sealed class TypeObjectConfig : IdentifiedRow
{
    [Column("name"), TextKey] public string name = "";
    [Column("description"), TextKey] public string description = "";

    /// <summary>What it is, by the ranges of EItemType.</summary>
    [Column("kind")] public int kind;

    [Column("usedlevel")] public int usedlevel;
    [Column("quality")] public int quality;

    /// <summary>1 when a living figure stands for the icon.</summary>
    [Column("if_skeleton")] public int if_skeleton;

    [Column("icon")] public string icon = "";
    [Column("bg_name")] public string bg_name = "";

    /// <summary>What fills the placeholders of the name.</summary>
    [Column("name_call"), TextKey(TextKeyAttribute.Call)] public string name_call = "";

    [Column("description_call"), TextKey(TextKeyAttribute.Call)] public string description_call = "";
}
