namespace HotFix.Kestrav;

/// <summary>An enchantment with its range of values in each grade.</summary>
[Table("a_type_equip_enchant.txt", Key = "id")]
public sealed class ArtifactEnchantConfig : IdentifiedRow
{
    [Column("name"), TextKey] public string name = "";
    [Column("name_call")] public string name_call = "";
    [Column("description"), TextKey] public string description = "";
    [Column("description_call")] public string descripiton_call = "";

    /// <summary>A slot of CharacterAttributeEnum.</summary>
    [Column("property")] public int property;

    /// <summary>The range of values for artifacts of each grade.</summary>
    [Column("grade{0}_min", Count = 4)] public int[] gradeMins = new int[4];

    [Column("grade{0}_max", Count = 4)] public int[] gradeMaxs = new int[4];
}
