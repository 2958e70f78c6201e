/*
 * Each instance is one row of the castle apartment table, with every field filled from the column
 * its attribute names; the class adds no logic to the base row, and its text fields start as ""
 * and not as null.
 */
namespace HotFix.Kestrav;

/// <summary>A room of a castle and what can be found in it.</summary>
[Table("a_type_instance_castle_apartment.txt")]
public sealed class ChaosCastleApartmentConfig : IdentifiedRow
{
    [Column("castle_id")] public int castle_id;
    [Column("apartment")] public int apartment;
    [Column("name")] public string name = "";
    [Column("name_call")] public string name_call = "";
    [Column("description")] public string description = "";
    [Column("description_call")] public string description_call = "";
    [Column("apartment_type")] public int apartment_type;
    [Column("quality")] public int quality;
    [Column("weight")] public int weight;
    [Column("reward_10")] public int reward_10;
    [Column("object_id")] public int object_id;
    [Column("object_min")] public int object_min;
    [Column("object_max")] public int object_max;
}
