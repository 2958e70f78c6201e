namespace HotFix.Kestrav;

/// <summary>A contract: a lasting bonus of the player that is bought level by level.</summary>
[Table("a_type_jurisdiction.txt", Key = "id")]
[RequiredRows(3001)]
public sealed class ContractConfig : IdentifiedRow
{
    [Column("name"), TextKey] public string name = "";
    [Column("name_call"), TextKey(TextKeyAttribute.Call)] public string name_call = "";
    [Column("description")] public string description = "";
    [Column("level")] public int level;
    [Column("best_stage")] public int best_stage;
    [Column("classes")] public int classes;
    [Column("max_level")] public int max_level;
    [Column("kind"), References(typeof(DefaultConfig))] public int kind;
    [Column("activation_value")] public int activation_value;
    [Column("level_value")] public int level_value;
    [Column("consume_type"), References(typeof(TypeObjectConfig))] public int consume_type;
    [Column("default_cost")] public int default_cost;
    [Column("level_cost")] public int level_cost;
    [Column("icon")] public int icon;
    [Column("front_jur"), References(typeof(ContractConfig))] public int front_jur;
    [Column("front_level")] public int front_level;
    [Column("order")] public int order;
}
