namespace HotFix.Kestrav;

/// <summary>A milestone of the handbook with its reward.</summary>
[Table("a_type_collect_reward.txt", Key = "identification")]
public sealed class HandbookConfig : IdentifiedRow
{
    /// <summary>The number by which server and client know the milestone.</summary>
    [Column("identification")] public int identification;

    [Column("description1"), TextKey] public string description1 = "";
    [Column("description1_call")] public string description1_call = "";

    /// <summary>1 devils, 2 artifacts.</summary>
    [Column("kind")] public int kind;

    /// <summary>The fighting kind that is counted; 0 for artifacts.</summary>
    [Column("type")] public int type;

    [Column("condition")] public int condition;
    [Column("object_id"), References(typeof(TypeObjectConfig))] public int object_id;
    [Column("number")] public int number;
    [Column("description2"), TextKey] public string description2 = "";
    [Column("description2_call")] public string description2_call = "";

    /// <summary>A slot of CharacterAttributeEnum.</summary>
    [Column("activation_type")] public int activation_type;

    [Column("activation_value")] public int activation_value;
}
