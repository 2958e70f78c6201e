namespace HotFix.Kestrav;

using static CharacterAttributeEnum;

/// <summary>
/// One unit of the player, with the final value of each attribute. Set <see cref="item"/>, then call <see cref="Init"/>. What the
/// server counts leaves gold levels out; so does the game itself, except in a stage battle.
/// </summary>
public sealed partial class DevilData
{
    private const int LastWithPercentage = 11;
    private const int One = 10000;

    /// <summary>The server's record, the same object that the merge board keeps.</summary>
    public HeroItem item = new();

    public CharacterConfig config = new();
    public int deveilType;
    public int quality;
    public int advanced;

    /// <summary>A devil, and not what devils are merged from.</summary>
    public bool isFinialDevil;

    /// <summary>Every passive skill of the devil; none for a merge unit.</summary>
    public List<HeroPassiveConfig>? heroPassiveConfigList;

    public float standardParam;

    public int id => item.heroid;

    public ulong guid => item.guid;

    public int goldLv => item.goldlv;

    public int soulLv => item.soullv;

    public int pos => item.pos;

    public int awakeLv => item.awakelv;

    public int skillLevel => item.skilllv;

    public int goldGrowthLevelLimit => Awakening?.goldlv_max ?? 0;

    public int soulGrowthLevelLimit => Awakening?.soullv_max ?? 0;

    /// <summary>Whether it is awakening that the devil lacks: he can take no more levels, or all that it costs lies ready.</summary>
    public bool isDueForAwakening => isFinialDevil && awakeLv < HeroAwakeConfig.LastAwakening && Awakening is { } next
        && (goldLv >= next.goldlv_max || soulLv >= next.soullv_max
            || (Player.magina >= next.magicka_cost && (next.object_id == 0 || Player.GetCoinNumber(next.object_id) >= next.object_cost)));

    public string? name => Player.GetTypeObjectConfigByID(id) is { } row ? HotFixMode.Localization.Get(row.name) : null;

    private static PlayerModel Player => HotFixMode.GameModel.GetModel<PlayerModel>();

    private static CharacterModel Characters => HotFixMode.GameModel.GetModel<CharacterModel>();

    /// <summary>Gold counts in a stage battle only.</summary>
    private static bool IsGoldCounted => HotFixMode.Battle.currentBattleType == Battle.BattleType.Normal;

    private HeroAwakeConfig? Awakening => Characters.GetAwakeConfig(item.evolv, item.awakelv);

    /// <summary>A devil as he comes, before anybody has raised him.</summary>
    public static DevilData Of(CharacterConfig row)
    {
        var devil = new DevilData { item = new HeroItem { heroid = row.ID } };
        devil.Init();
        return devil;
    }

    /// <summary>Reads the tables anew for the present record. The bonuses stay.</summary>
    public void Init(bool _isEvo = false)
    {
        var characters = Characters;
        // An id that this version doesn't know is nobody with no strength, and no reason to lose the others.
        config = characters.GetCharcterConfig(id) ?? new CharacterConfig();
        attributes = config.attributes;
        isFinialDevil = characters.CheckIsDevil(id);
        (deveilType, quality, advanced) = (config.type, config.quality, config.advance);
        standardParam = Player.defaultParam[GameParameter.GrowthStandard];
        if (isFinialDevil)
            heroPassiveConfigList = characters.heroPassiveConfigList.FindAll(row => row.hero_id == id);
        CalculateGrowthAttributes(GrowthFormulas.Gold);
        CalculateGrowthAttributes(GrowthFormulas.Soul);
    }

    /// <summary>Whether the devil is awake enough to have his skill raised.</summary>
    public bool HasSkillLevels => awakeLv >= Player.defaultParam[GameParameter.SkillAwakening] || item.evolv > 0;

    /// <summary>Whether the devil stands on a battle place.</summary>
    public bool IsBattle() => HotFixMode.GameModel.GetModel<CompoundModel>().battleHero.ContainsKey(guid);

    /// <summary>Reckons anew what the gold levels (1) or soul levels (2) add.</summary>
    public void CalculateGrowthAttributes(int growthType)
    {
        bool isGold = growthType == GrowthFormulas.Gold;
        double[] target = isGold ? goldGrowthAttributes : soulGrowthAttributes;
        var characters = Characters;
        var kind = characters.GetHeroLevelCoefficientTypeParam(deveilType);
        var rarity = characters.GetHeroLevelCoefficientQualityParam(quality);
        var form = characters.GetHeroLevelCoefficientAdvancedParam(advanced);
        foreach (var slot in (ReadOnlySpan<CharacterAttributeEnum>)[Hp, Attack, Defend])
        {
            var growth = characters.GetHeroLevelAttributeConfig(growthType, (int)slot);
            target[(int)slot] = growth is null || kind is null || rarity is null || form is null ? 0 : GrowthFormulas.Attribute(
                growth, isGold ? goldLv : soulLv, (Factor(kind, slot), Factor(rarity, slot), Factor(form, slot)), standardParam);
        }
        MarkStrength();
    }

    /// <summary>A slot's sum of everything that adds to it, before the awakening and percentages.</summary>
    public double GetGrowthAttribute(int index, bool isServer)
    {
        bool withGold = !isServer && IsGoldCounted;
        double sum = attributes[index];
        if (withGold)
            sum += goldGrowthAttributes[index];
        sum += soulGrowthAttributes[index];
        if (withGold)
            sum += passiveGoldSkillAttributes[index];
        sum += passiveSoulSkillAttributes[index];
        return Math.Floor(sum + OfArtifacts(index) + yokeBuffAttributes[index] + handbookAttributes[index] + zoariumAttributes[index]);
    }

    /// <summary>What passive skills add to a slot.</summary>
    public double GetPassiveSkillAttributes(CharacterAttributeEnum type, bool isServer)
    {
        if (type >= Count)
            return 0;
        double ofSouls = passiveSoulSkillAttributes[(int)type];
        return isServer || !IsGoldCounted ? ofSouls : passiveGoldSkillAttributes[(int)type] + ofSouls;
    }

    /// <summary>The value of an attribute with everything in it.</summary>
    public long GetFinialAttribute(CharacterAttributeEnum type, bool isServer)
    {
        int slot = (int)type;
        if (type is Hp or Attack or Defend)
        {
            double awakening = 1 + (double)(Awakening is { } row ? Factor(row, type) / One : 0);
            double percentage = 1 + (GetGrowthAttribute(slot + 1, isServer) / One);
            return (long)(percentage * Math.Floor(awakening * GetGrowthAttribute(slot, isServer)));
        }
        bool hasPercentage = slot % 2 == 0 && slot <= LastWithPercentage;
        double factor = hasPercentage ? 1 + ((double)(float)Sum(slot + 1, isServer) / One) : 1;
        return (long)(factor * Sum(slot, isServer));
    }

    /// <summary>All slots, for the reports on battles.</summary>
    public double[] GetAllFinialAttributes(bool isServer) =>
        [.. Enumerable.Range(0, (int)Count).Select(slot => (double)GetFinialAttribute((CharacterAttributeEnum)slot, isServer))];

    /// <summary>The passive skills that the levels have opened; null for a merge unit.</summary>
    public List<HeroPassiveConfig>? GetCurrentEffectPassiveSkillConfig() => heroPassiveConfigList?.FindAll(row =>
        row.type == GrowthFormulas.Gold && row.level <= goldLv || row.type == GrowthFormulas.Soul && row.level <= soulLv);

    /// <summary>The passive skills that a rise from one level to another opens. A kind's rows stand in the order of their levels.</summary>
    public List<HeroPassiveConfig> GetLastConfig(int levelType, int startLv, int finalLv) =>
    [
        .. (heroPassiveConfigList ?? []).Where(row => row.type == levelType)
            .TakeWhile(row => row.level <= startLv || row.level <= finalLv)
            .Where(row => row.level > startLv && row.level <= finalLv),
    ];

    private static float Factor(HeroLevelCoefficientConfig row, CharacterAttributeEnum slot) =>
        slot switch { Hp => row.hp_value, Attack => row.atk_value, _ => row.def_value };

    private static float Factor(HeroAwakeConfig row, CharacterAttributeEnum slot) =>
        slot switch { Hp => row.hp_value, Attack => row.atk_value, _ => row.def_value };

    private double Sum(int slot, bool isServer) => attributes[slot] + GetPassiveSkillAttributes((CharacterAttributeEnum)slot, isServer)
        + OfArtifacts(slot) + yokeBuffAttributes[slot] + handbookAttributes[slot] + zoariumAttributes[slot];

    private double OfArtifacts(int slot) =>
        HotFixMode.GameModel.GetModel<ArtifactModel>().GetArtifactAttribute((CharacterAttributeEnum)slot, pos);
}
