namespace HotFix.Kestrav;

/// <summary>A portrait that the player can wear.</summary>
[Table("a_type_headshow.txt", Key = "id")]
[RequiredRows(10001)]
public sealed class PlayerHeadIconConfig : IdentifiedRow
{
    [Column("unlock_level")] public int level;
    [Column("word")] public string talk = "";
}
