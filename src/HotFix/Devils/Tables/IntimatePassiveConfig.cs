/*
 * Holds the bonuses for one type and level in two parallel sets: columns ending in _1 fill the
 * main_ fields, those ending in _2 the vice_ fields, each with a text, its call, a kind and a
 * value.
 */
namespace HotFix.Kestrav;

/// <summary>The bonuses of a level of intimacy.</summary>
public sealed class IntimatePassiveConfig : DataTableRow
{
    [Column("type")] public int type;
    [Column("level")] public int totalLevel;
    [Column("description_1")] public string main_desc = "";
    [Column("description_call_1")] public string main_desc_call = "";
    [Column("activation_type_1")] public int main_nature_type;
    [Column("activation_value_1")] public int main_nature_value;
    [Column("description_2")] public string vice_desc = "";
    [Column("description_call_2")] public string vice_desc_call = "";
    [Column("activation_type_2")] public int vice_nature_type;
    [Column("activation_value_2")] public int vice_nature_value;
}
