namespace HotFix.Kestrav;

/// <summary>One bonus for a certain company in front: what it needs, and what it gives.</summary>
public sealed class YokeData
{
    private const int PlacedDevils = 1;
    private const int DevilAttribute = 1;
    private const int CharacterProperty = 3;

    public YokeData(YokeBuffConfig config)
    {
        this.config = config;
        configurations = [.. config.configuration.Select(static digit => digit - '0')];
        configurationTotal = configurations.Sum();
    }

    public YokeBuffConfig config { get; }

    /// <summary>How many devils of each fighting kind it needs.</summary>
    public IReadOnlyList<int> configurations { get; }

    /// <summary>How many devils it needs at all.</summary>
    public int configurationTotal { get; }

    /// <summary>It is in effect.</summary>
    public bool isActiva { get; set; }

    public int ID => config.ID;

    public int group_id => config.group_id;

    public string name => HotFixMode.Localization.Get(config.name);

    public string group_description => HotFixMode.Localization.Get(config.group_description);

    /// <summary>Whether enough devils of each kind stand in front.</summary>
    public bool IsMetBy(IReadOnlyCollection<DevilData> placed)
    {
        for (int i = 0; i < configurations.Count; i++)
            if (placed.Count(devil => devil.deveilType == i + 1) < configurations[i])
                return false;
        return true;
    }

    /// <summary>What it gives, as the player reads it.</summary>
    public string GetBuffDesc()
    {
        string first = GetValueByType(config.value_1, config.value_type_1);
        return config.value_2 == 0 || config.extension_type_2 == -1
            ? EXTool.Format(config.description, first)
            : EXTool.Format(config.description, first, GetValueByType(config.value_2, config.value_type_2));
    }

    /// <summary>Adds its attributes to the devils in front, once.</summary>
    public void GiveAttributes(IReadOnlyCollection<DevilData> placed)
    {
        if (config.target != PlacedDevils)
            return;
        foreach (var devil in placed)
        {
            Give(devil, config.type_1, config.extension_type_1, config.value_1);
            Give(devil, config.type_2, config.extension_type_2, config.value_2);
        }
    }

    /// <summary>The magic that everybody in front recovers by it; null when it doesn't change that.</summary>
    public int? FindMagicRecovery() => config.target != PlacedDevils ? null
        : config is { type_1: CharacterProperty, extension_type_1: GameParameter.MagicRecovery, value_1: > 0 } ? config.value_1
        : config is { type_2: CharacterProperty, extension_type_2: GameParameter.MagicRecovery, value_2: > 0 } ? config.value_2
        : null;

    private void Give(DevilData devil, int type, int slot, int value)
    {
        if (type != DevilAttribute || slot == -1 || value == 0)
            return;
        devil.SetYokeBuffAttribute(slot, value);
        if (!devil.curYokeList.Contains(ID))
            devil.curYokeList.Add(ID);
        if (!devil.curYokeAttrList.Contains(slot))
            devil.curYokeAttrList.Add(slot);
    }

    private static string GetValueByType(int value, int type) =>
        type == 1 ? EXTool.GetFloatValue(value / 10000f * 100, 1) : FormattableString.Invariant($"{value}");
}
