namespace HotFix.Kestrav;

/// <summary>The tables of all characters: devils, merge units, monsters and bosses, and how devils grow. Of several fitting rows the first counts.</summary>
[GameModel]
public sealed class CharacterModel : GameModel
{
    private const int ByKind = 0;
    private const int ByQuality = 1;
    private const int ByForm = 2;

    public Dictionary<int, CharacterConfig> characterDic = [];
    public List<HeroLevelAttributeConfig> heroLevelAttributeConfigList = [];
    public List<HeroLevelCoefficientConfig> heroLevelCoefficientConfigList = [];
    public List<HeroPassiveConfig> heroPassiveConfigList = [];
    public List<HeroAwakeConfig> heroAwakeList = [];

    public override void OnInit()
    {
        base.OnInit();
        var tables = HotFixMode.DataTable;
        characterDic = tables.LoadRowsById<CharacterConfig>();
        heroLevelAttributeConfigList = [.. tables.LoadRows<HeroLevelAttributeConfig>()];
        heroLevelCoefficientConfigList = [.. tables.LoadRows<HeroLevelCoefficientConfig>()];
        heroPassiveConfigList = [.. tables.LoadRows<HeroPassiveConfig>()];
        heroAwakeList = [.. tables.LoadRows<HeroAwakeConfig>()];
    }

    /// <summary>A character's row, or null for an id that is none.</summary>
    public CharacterConfig? GetCharcterConfig(int id) => characterDic.GetValueOrDefault(id);

    /// <summary>Whether a character is a devil, and not what devils are merged from or fight against.</summary>
    public bool CheckIsDevil(int heroId) => GetCharcterConfig(heroId) is { IsDevil: true };

    /// <summary>What an awakening level allows at an evolution; null beyond the table.</summary>
    public HeroAwakeConfig? GetAwakeConfig(int evolv, int awake) => heroAwakeList.Find(row => row.evolv == evolv && row.awakening == awake);

    /// <summary>What the awakenings from one level to another cost at an evolution.</summary>
    /// <param name="costType">0 for magina, 1 for the awakening's item, 2 for the item of an inheritance.</param>
    public long GetHeroAwakeCost(int advance, int nowAwakelv, int targetAwakeLv, int costType) => heroAwakeList
        .Where(row => row.evolv == advance && row.awakening >= nowAwakelv && row.awakening < targetAwakeLv)
        .Sum(row => costType switch { 0 => row.magicka_cost, 1 => row.object_cost, 2 => row.inherit_object_cost, _ => 0 });

    /// <summary>How an attribute grows with the gold levels (1) or soul levels (2).</summary>
    public HeroLevelAttributeConfig? GetHeroLevelAttributeConfig(int level, int attributeType) =>
        heroLevelAttributeConfigList.Find(row => row.level_type == level && row.attribute == attributeType);

    public HeroLevelCoefficientConfig? GetHeroLevelCoefficientTypeParam(int type) => GetCoefficient(ByKind, type);

    public HeroLevelCoefficientConfig? GetHeroLevelCoefficientQualityParam(int quality) => GetCoefficient(ByQuality, quality);

    public HeroLevelCoefficientConfig? GetHeroLevelCoefficientAdvancedParam(int advanced) => GetCoefficient(ByForm, advanced);

    /// <summary>Fills the list with the passive skills that a devil's gold levels (1) or soul levels (2) bring.</summary>
    public void GetHeroPassiveConfigDataList(int heroid, int type, ref List<HeroPassiveConfig>? list)
    {
        list ??= [];
        list.Clear();
        list.AddRange(heroPassiveConfigList.Where(row => row.hero_id == heroid && row.type == type));
    }

    private HeroLevelCoefficientConfig? GetCoefficient(int type, int value) =>
        heroLevelCoefficientConfigList.Find(row => row.type == type && row.extension_type == value);
}
