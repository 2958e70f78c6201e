namespace HotFix.Kestrav;

/// <summary>The numbers by which a devil is compared with what he becomes: highest gold level, health, attack, defence, power.</summary>
internal static class DevilNumbers
{
    public const string Green = "<color=#52D471>";

    private static readonly (string Key, string Label)[] Lines =
    [
        ("levelmax", "Devil_Detail_Skill_Level_Max"), ("hp", "Devil_Detail_Hp"), ("atk", "Devil_Detail_Atk"),
        ("def", "Devil_Detail_Def"), ("fight", "Devil_Detail_Fight"),
    ];

    public static long[] Read(DevilData devil)
    {
        devil.MarkStrength();
        return [devil.goldGrowthLevelLimit, Get(CharacterAttributeEnum.Hp), Get(CharacterAttributeEnum.Attack), Get(CharacterAttributeEnum.Defend), devil.fightvalue];

        long Get(CharacterAttributeEnum type) => devil.GetFinialAttribute(type, isServer: false);
    }

    /// <summary>Writes the numbers into the lines of a panel, in green when they are what an exchange brings.</summary>
    public static void Show(SceneObject panel, long[] numbers, bool isGain)
    {
        foreach (var (line, label, number) in List(panel, numbers))
            EXTool.SetText(line, "value", label + (isGain ? $"{Green}{number}</color>" : number));
    }

    /// <summary>The lines of a panel with their labels and numbers.</summary>
    public static IEnumerable<(SceneObject? Line, string Label, string Number)> List(SceneObject panel, long[] numbers) =>
        Lines.Zip(numbers, (line, number) =>
            (EXTool.GetReferceKey(panel, line.Key), HotFixMode.Localization.Get(line.Label), EXTool.GetBigLongNumber(number)));
}
