namespace HotFix.Kestrav;

/// <summary>The table of all characters: devils, monsters and bosses.</summary>
[GameModel]
public sealed class CharacterModel : GameModel
{
    private Dictionary<int, CharacterConfig> characters = [];

    public override void OnInit()
    {
        base.OnInit();
        characters = HotFixMode.DataTable.LoadRowsById<CharacterConfig>();
    }

    /// <summary>A character's row, or null for an id that is none.</summary>
    public CharacterConfig? GetCharcterConfig(int id) => characters.GetValueOrDefault(id);
}
