using static GameTests.Battle.BattleField;

namespace GameTests.Battle;

/// <summary>
/// Whole stages with the real rules and tables. Whoever changes the pace, the waves or a rule sees here whether players still get
/// on: each line-up is what a first-time player has when the stage comes up, and what they had some stages before.
/// </summary>
public class StageBalanceTests
{
    private const double LongestFight = 60;
    private const int Tries = 6;

    [Fact]
    public void Stages_fall_to_those_who_have_come_that_far_and_hold_off_the_others()
    {
        using var field = new BattleField();
        foreach (var (stage, ready, early) in Stages())
        {
            // At a wall the dice decide: it may take more than one try.
            Assert.True(Enumerable.Range(0, Tries).Any(_ => IsWon(field, stage, ready)), $"Stage {stage} isn't won in {Tries} tries");

            Place(early);
            field.Begin(stage);
            Assert.False(field.Fight(LongestFight) == true, $"Stage {stage} falls to a line-up that is far too weak");
        }
    }

    /// <summary>What the game's design promises about the first hour, held loosely: hands are slower than this player.</summary>
    [Fact]
    public void The_first_hour_goes_as_it_is_meant_to()
    {
        using var field = new BattleField();
        var player = new SimplePlayer(field);
        int mostLosses = 0;
        Reach(5, 1, 4);
        Reach(10, 3, 8);
        Reach(20, 7, 18);
        Reach(40, 16, 40);
        double wall = player.Minutes;
        while (player.Rebirths == 0 && player.Minutes < 60)
            player.PlayStage();
        Assert.Equal(1, player.Rebirths);
        double reborn = player.Minutes;
        Reach(40, wall, 60);
        Assert.True(player.Minutes - reborn < wall * 0.8, "The second life isn't quicker than the first");
        Assert.InRange(mostLosses, 1, 10);

        void Reach(int stage, double from, double to)
        {
            while (player.Stage <= stage && player.Minutes < 90)
            {
                player.PlayStage();
                mostLosses = Math.Max(mostLosses, player.Losses);
            }
            Assert.InRange(player.Minutes, from, to);
        }
    }

    private static IEnumerable<(int Stage, HeroItem[] Ready, HeroItem[] Early)> Stages()
    {
        yield return (1, [Unit(100002, 1)], []);
        yield return (10, [Unit(102002, 1, gold: 20), Unit(100008, 2)], [Unit(100007, 1), Unit(100006, 2)]);
        yield return (40, Team(46, 0, 0, 102002, 103008, 103002, 101008), Team(22, 0, 0, 102002, 101008, 102001));
        yield return (100, Team(110, 130, 10, 101003, 102002, 103001, 104003, 101004), Team(75, 100, 7, 101003, 102002, 103001, 104003, 101004));
        yield return (500, Lords(levels: 650), Lords(levels: 450));
    }

    /// <summary>In their second form, before the last fusion.</summary>
    private static HeroItem[] Lords(int levels)
    {
        var lords = Team(levels, levels, 10, 101509, 102510, 103509, 103510, 104509, 104510);
        foreach (var lord in lords)
            (lord.evolv, lord.skilllv) = (2, 12);
        return lords;
    }

    private static HeroItem[] Team(int gold, int soul, int awakening, params int[] ids) =>
        [.. ids.Select((id, index) => Unit(id, index + 1, gold, soul, skill: awakening, awakening))];

    private static bool IsWon(BattleField field, int stage, HeroItem[] devils)
    {
        Place(devils);
        var level = field.Begin(stage);
        bool isWon = field.Fight(LongestFight) == true;
        if (isWon)
            Assert.InRange(level.battleTime, 6, LongestFight);
        return isWon;
    }
}
