/*
 * Binds one row of a_type_formation_buff.txt to fields, each through the column named in its
 * attribute; it carries data only and has no logic of its own.
 */
namespace HotFix.Kestrav;

/// <summary>A bonus for a line-up of certain devils.</summary>
[Table("a_type_formation_buff.txt")]
public sealed class YokeBuffConfig : IdentifiedRow
{
    [Column("group_id")] public int group_id;
    [Column("priority")] public int priority;
    /// <summary>
    /// Text starts as an empty string, so a field that nothing fills in is still not null.
    /// </summary>
    [Column("name"), TextKey] public string name = "";
    [Column("name_call")] public string name_call = "";
    [Column("description"), TextKey] public string description = "";
    [Column("description_call")] public string description_call = "";
    [Column("group_description"), TextKey] public string group_description = "";
    [Column("group_description_call")] public string group_description_call = "";

    /// <summary>Four digits: how many guardians, warriors, mages and priests the line-up needs.</summary>
    [Column("configuration")] public string configuration = "";

    [Column("target")] public int target;
    /// <summary>
    /// The same four columns come twice, numbered 1 and 2, so that one row can hold two effects;
    /// target has no number and stands once for the row.
    /// </summary>
    [Column("type_1")] public int type_1;
    [Column("extension_type_1")] public int extension_type_1;
    [Column("value_type_1")] public int value_type_1;
    [Column("value_1")] public int value_1;
    [Column("type_2")] public int type_2;
    [Column("extension_type_2")] public int extension_type_2;
    [Column("value_type_2")] public int value_type_2;
    [Column("value_2")] public int value_2;
    [Column("icon")] public string icon = "";
}
