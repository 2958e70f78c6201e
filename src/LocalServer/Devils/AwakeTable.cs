namespace LocalServer.Devils;

/// <summary>Finds the row that says what a devil may do at its evolution and awakening.</summary>
public sealed class AwakeTable(GameTables tables) : IServerPart
{
    public HeroAwakeConfig Of(HeroItem devil) => Of(devil.evolv, devil.awakelv);

    /// <exception cref="Refusal">No devil can get that far.</exception>
    public HeroAwakeConfig Of(int evolution, int awakening) =>
        tables.Rows<HeroAwakeConfig>().FirstOrDefault(row => row.evolv == evolution && row.awakening == awakening)
            ?? throw new Refusal(MessageRetCode.MRC_HERO_AWAKE_MAX);
}
