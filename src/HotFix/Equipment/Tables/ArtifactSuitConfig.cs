using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>A suit of artifacts with up to seven bonuses.</summary>
[Table("a_type_equip_suit.txt", Key = "id")]
public sealed class ArtifactSuitConfig : IdentifiedRow
{
    [Column("name"), TextKey] public string name = "";
    [Column("name_call")] public string name_call = "";

    /// <summary>Ids of the pieces joined by "+". Each worn piece adds the next bonus.</summary>
    [Column("equip_id"), References(typeof(ArtifactConfig))] public string equip_id = "";

    public int[] Pieces => [.. equip_id.Split('+').Select(static piece => int.Parse(piece, CultureInfo.InvariantCulture))];

    [Column("position")] public int position;
    [Column("number{0}", Count = 7)] public int[] numbers = new int[7];
    [Column("description{0}", Count = 7), TextKey] public string[] descriptions = new string[7];
    [Column("description{0}_call", Count = 7)] public string[] descripitonCalls = new string[7];

    /// <summary>Slots of CharacterAttributeEnum.</summary>
    [Column("property{0}", Count = 7)] public int[] propertys = new int[7];

    [Column("value{0}", Count = 7)] public int[] values = new int[7];
}
