namespace LocalServer.Battle;

/// <summary>How fast battles can go. The bounds lie beyond what the strongest devils reach at the highest battle speed.</summary>
public sealed class BattlePace(ServerSettings settings, TimeProvider clock) : IServerPart
{
    /// <summary>Between the start of a stage and its last blow the game waits longer than this by itself, at every speed.</summary>
    private const long ShortestStage = 1000;

    private const double MonstersInSecond = 20;
    private const double MostMonstersAtOnce = 200;

    public bool AllowsVictory(StageFight fight) => !settings.ChecksPace || Math.Abs(clock.Milliseconds - fight.StartedAt) >= ShortestStage;

    /// <summary>Counts one more beaten monster; false when so many can't have fallen.</summary>
    public bool AllowsMonster(StageFight fight)
    {
        if (!settings.ChecksPace)
            return true;
        long now = clock.Milliseconds;
        fight.Monsters = Math.Min(MostMonstersAtOnce, fight.Monsters + (Math.Abs(now - fight.MonstersAt) / 1000.0 * MonstersInSecond));
        fight.MonstersAt = now;
        if (fight.Monsters < 1)
            return false;
        fight.Monsters--;
        return true;
    }
}
