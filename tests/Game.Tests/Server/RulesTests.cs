/*
 * Calls the rule classes directly with plain numbers. Times are passed in as arguments and the one
 * random source has a fixed seed, so a run can be repeated. Several tests share one dictionary of
 * parameters, and the test that needs further keys adds them to a copy. Two tests read real tables
 * instead, so a change of the game's content can make them fail as well as a change of code.
 */
using LocalServer;
using LocalServer.MainScreen;
using LocalServer.Player;
using LocalServer.Progress;

namespace GameTests.Server;

/// <summary>The server's rules with numbers, without a server.</summary>
public sealed class RulesTests
{
    /// <summary>
    /// Shared by the tests and therefore not to be changed by one of them. The value 43,200 is the
    /// one that caps the gold case of 100,000 seconds below.
    /// </summary>
    private static readonly Dictionary<int, int> Parameters = new()
    {
        [920] = 10, [921] = 600, [922] = 3000, [923] = 100_000, [924] = 100,
        [930] = 1000, [931] = 500, [932] = 1000, [933] = 100_000, [934] = 100, [935] = 10_000, [936] = 100_000,
        [1001] = 43_200, [1002] = 10, [1003] = 60,
    };

    /// <summary>
    /// At stage 1 with best stage 0, 180 seconds pay 180 gold, and 100,000 seconds pay only 43,200.
    /// With best stage 5, the player climbs from stage 1 to 2 in 119 seconds, and from 4 to 5 in
    /// 600, where he stops.
    /// </summary>
    [Theory]
    [InlineData(180, 1, 0, 180, 1)]
    [InlineData(100_000, 1, 0, 43_200, 1)]
    [InlineData(119, 1, 5, 60 + (5 * 17.18), 2)]
    [InlineData(600, 4, 5, (6 * 32.669087) + (54 * 41.012211), 5)]
    public void Time_away_pays_gold_and_leads_back_up_but_never_further(double seconds, int stage, int best, double gold, int end)
    {
        var income = AwayRules.Reckon(seconds, stage, best, Parameters);
        Assert.Equal(end, income.Stage);
        Assert.Equal(gold, income.Gold, 1.0);
    }

    [Fact]
    public void A_night_away_pays_a_part_of_a_rebirth()
    {
        // The copy keeps the added keys away from the other tests. The product expected below is
        // 33.6, which Floor turns into 33 whole souls.
        var parameters = new Dictionary<int, int>(Parameters) { [925] = 5, [926] = 100, [927] = 0, [928] = 0, [929] = 100, [1008] = 200 };
        // Stages 1 to 10 pay 5 + 2n souls each.
        Assert.Equal(Math.Floor(140 * 12 * 0.02), AwayRules.ReckonSouls(100_000, 11, parameters));
        Assert.Equal(0, AwayRules.ReckonSouls(100_000, 0, parameters));
    }

    [Fact]
    public void An_egg_holds_the_gold_of_several_monsters_or_none()
    {
        string table = File.ReadAllText(Path.Combine(Repository.Root, "content", "Tables", "a_type_adv_reward.txt"));
        var gold = DataTable<EggRule>.Parse(table).GetAllDataRows().Where(static rule => rule.object_id == (int)EItemType.EIT_MONEY_GOLD).ToArray();
        for (int best = 1; best < 1000; best++)
        {
            // The row that counts is the one with the highest best_stage not above the player's,
            // so the table needs a gold row for stage 1. A weight of 0 passes whatever the number
            // is; otherwise the gold must exceed that of three monsters.
            var rule = gold.Where(rule => rule.best_stage <= best).MaxBy(static rule => rule.best_stage)!;
            Assert.True(rule.weight == 0 || rule.number > 3 * StageFormulas.GoldOfMonster(best, Parameters, 0), $"at stage {best}");
        }
    }

    /// <summary>Points spent at 0 s, then the time, the points that are there and the milliseconds towards the next.</summary>
    [Theory]
    [InlineData(0, 500_000, 20, 0)]
    [InlineData(3, 2_999, 17, 2_999)]
    [InlineData(3, 3_000, 18, 0)]
    [InlineData(3, 7_500, 19, 1_500)]
    [InlineData(3, 1_000_000, 20, 0)]
    [InlineData(3, -7_200_000, 17, 0)]
    public void Summon_energy_comes_back_point_by_point(int spent, long time, int points, long growth)
    {
        var energy = new SummonEnergy();
        for (int i = 0; i < spent; i++)
            Assert.True(energy.TrySpend(0, 20));
        // One point takes 3,000 ms. After 7,500 ms, 17 points have become 19 and 1,500 ms are left
        // over. A full stock of 20 shows no growth, and a clock set back two hours takes no points
        // away.
        energy.Recover(time, 3000);
        Assert.Equal((points, growth), (energy.Available(20), energy.Growth(time)));
    }

    /// <summary>Each devil fills the screen with a show, so it mustn't come too often: at the end of the first hour, and with every summon contract.</summary>
    [Theory]
    [InlineData(1200, 0, 300, 165)]
    [InlineData(50_000, 1150, 176, 100)]
    public void Devils_hatch_at_a_pace_that_stays_a_joy(int merges, int better, int hundredthsForSummon, double leastSeconds)
    {
        var rules = new TableFolder(Path.Combine(AppContext.BaseDirectory, "Tables")).Rows<SummonRule>();
        // Each grade doubles the worth, and better adds ten-thousandths: 1,150 makes it 1.115
        // times as much. The seed keeps the grade the same in each run.
        double worth = Math.Pow(2, SummonRules.GradeOfSummon(merges, 0, rules, new Random(1)) - 1) * (1 + (better / 10_000.0));
        Assert.InRange(Math.Pow(2, SummonRules.HighestGrade) / worth * hundredthsForSummon / 100, leastSeconds, 240);
    }

    [Fact]
    public void A_video_never_takes_turns_away()
    {
        // Nine turns are already more than the capacity of 5. The gift must neither cut them down
        // to 5 nor add a tenth.
        var turns = new RefillingStock { Held = 9 };
        turns.ThankForVideo(1, capacity: 5, now: 0);
        Assert.Equal(9, turns.Held);
    }

    [Theory]
    [InlineData(2, 1000)]
    [InlineData(12, 1100)]
    [InlineData(50, 1500)]
    public void Levels_beyond_the_table_take_whole_hundreds(int level, double experience) =>
        Assert.Equal(experience, PlayerLevelFormulas.ExperienceBeyondTable(level, Parameters));

    [Fact]
    public void A_place_on_the_ladder_is_one_more_than_the_robots_ahead()
    {
        // Counting place by place is the slow but plain way to check CountAhead. A robot with the
        // same best stage isn't ahead.
        foreach (int best in new[] { 1, 4, 40, 100, 639, 5000 })
            Assert.Equal(Enumerable.Range(1, Robots.Count).Count(place => Robots.BestOf(place, 3) > best), Robots.CountAhead(best, 3));
        Assert.True(Robots.CountAhead(40, 3) < Robots.CountAhead(20, 3));
    }

    [Fact]
    public void Nobody_on_the_ladder_falls_back()
    {
        int today = new DateOnly(2027, 1, 1).DayNumber;
        int[] first = [.. Enumerable.Range(today, 400).Select(static day => Robots.BestOf(1, day))];
        // Sorting changes nothing only if no day's value is lower than the day before; equal days
        // are allowed. The range below then asks for 50 to 150 stages of progress over the 400
        // days.
        Assert.Equal(first.Order(), first);
        Assert.InRange(first[^1] - first[0], 50, 150);
    }
}
