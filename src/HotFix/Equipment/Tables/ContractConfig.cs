namespace HotFix.Kestrav;

/// <summary>A contract: a lasting bonus of the player that is bought level by level.</summary>
[Table("a_type_jurisdiction.txt", Key = "id")]
[RequiredRows(3001)]
public sealed class ContractConfig : IdentifiedRow
{
    [Column("name"), TextKey] public string name = "";
    [Column("name_call"), TextKey(TextKeyAttribute.Call)] public string name_call = "";
    [Column("description")] public string description = "";

    /// <summary>The player level that may buy it.</summary>
    [Column("level")] public int level;

    [Column("best_stage")] public int best_stage;

    /// <summary>Where it is sold: 0 in the diamond mall, 1 and 2 in the contract window.</summary>
    [Column("classes")] public int classes;

    [Column("max_level")] public int max_level;

    /// <summary>What it changes, which is also the id of that number's base value.</summary>
    [Column("kind"), References(typeof(DefaultConfig))] public int kind;

    /// <summary>What the first level adds; each further one adds level_value.</summary>
    [Column("activation_value")] public int activation_value;

    [Column("level_value")] public int level_value;
    [Column("consume_type"), References(typeof(TypeObjectConfig))] public int consume_type;
    [Column("default_cost")] public int default_cost;
    [Column("level_cost")] public int level_cost;
    [Column("icon")] public int icon;

    /// <summary>The contract that must have reached front_level first.</summary>
    [Column("front_jur"), References(typeof(ContractConfig))] public int front_jur;

    [Column("front_level")] public int front_level;
    [Column("order")] public int order;
}
