namespace HotFix.Kestrav;

/// <summary>A language that the player can choose, with its picture.</summary>
[Table("a_type_player_name.txt", Key = "id")]
[RequiredRows(0, 1, 2, 3)]
public sealed class PlayerNameConfig : IdentifiedRow
{
    [Column("character")] public int character;
    [Column("logo")] public string logo = "";
}
