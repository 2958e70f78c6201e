namespace HotFix.Kestrav;

/// <summary>A portrait that the player can wear.</summary>
[Table("a_type_headshow.txt")]
public sealed class PlayerHeadIconConfig : IdentifiedRow
{
    [Column("unlock_level")] public int level;
    [Column("word")] public string talk = "";
}
