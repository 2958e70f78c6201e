/*
 * Carries one item row as plain data, which icon code looks up by item id.
 */
namespace HotFix.Kestrav;

/// <summary>An item, currency or material.</summary>
[Table("a_type_object.txt")]
public sealed class TypeObjectConfig : IdentifiedRow
{
    [Column("name")] public string name = "";
    [Column("description")] public string description = "";
    [Column("kind")] public int kind;
    [Column("usedlevel")] public int usedlevel;
    [Column("quality")] public int quality;
    /// <summary>
    /// Any value but 0 makes EXTool.ShowIcon load icon as a living figure; 0 makes it a picture.
    /// </summary>
    [Column("if_skeleton")] public int if_skeleton;
    [Column("icon")] public string icon = "";
    [Column("bg_name")] public string bg_name = "";
    [Column("name_call")] public string name_call = "";
    [Column("description_call")] public string description_call = "";
}
