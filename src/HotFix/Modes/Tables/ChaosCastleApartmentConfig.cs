namespace HotFix.Kestrav;

/// <summary>A room of a castle and what can be found in it.</summary>
[Table("a_type_instance_castle_apartment.txt", Key = "id")]
public sealed class ChaosCastleApartmentConfig : IdentifiedRow
{
    [Column("castle_id"), References(typeof(ChaosCastleConfig))] public int castle_id;

    /// <summary>The room in which it is offered: 5 is the lord's, 0 any other.</summary>
    [Column("apartment")] public int apartment;

    [Column("name"), TextKey] public string name = "";
    [Column("name_call")] public string name_call = "";
    [Column("description"), TextKey] public string description = "";
    [Column("description_call"), TextKey(TextKeyAttribute.Call)] public string description_call = "";

    /// <summary>The kind of reward, which is also the picture.</summary>
    [Column("apartment_type")] public int apartment_type;

    [Column("quality")] public int quality;
    [Column("weight")] public int weight;

    /// <summary>Chaos coins.</summary>
    [Column("reward_10")] public int reward_10;

    [Column("object_id"), References(typeof(TypeObjectConfig))] public int object_id;
    [Column("object_min")] public int object_min;
    [Column("object_max")] public int object_max;
}
