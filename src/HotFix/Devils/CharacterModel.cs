namespace HotFix.Kestrav;

/// <summary>The table of all characters: devils, monsters and bosses.</summary>
[GameModel]
public sealed class CharacterModel : GameModel
{
    private Dictionary<int, CharacterConfig> characters = [];
    private IReadOnlyList<HeroAwakeConfig> awakenings = [];

    public override void OnInit()
    {
        base.OnInit();
        characters = HotFixMode.DataTable.LoadRowsById<CharacterConfig>();
        awakenings = HotFixMode.DataTable.LoadRows<HeroAwakeConfig>();
    }

    /// <summary>A character's row, or null for an id that is none.</summary>
    public CharacterConfig? GetCharcterConfig(int id) => characters.GetValueOrDefault(id);

    /// <summary>Whether a character is a devil, and not what devils are merged from or fight against.</summary>
    public bool CheckIsDevil(int heroId) => GetCharcterConfig(heroId)?.kind == 1;

    /// <summary>What an awakening level allows at an evolution; null beyond the table.</summary>
    public HeroAwakeConfig? GetAwakeConfig(int evolv, int awakeLv) => awakenings.FirstOrDefault(row => row.evolv == evolv && row.awakening == awakeLv);
}
