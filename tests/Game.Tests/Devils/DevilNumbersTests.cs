/*
 * Builds one devil by hand, opens a game and compares its attributes and fighting power with fixed
 * numbers. The figures exist in two forms: the server's, which leave gold out, and the client's,
 * which depend on the kind of battle that is running. Open must come first in a test that uses the
 * devil, as it starts the game and then lets the devil reckon itself. The last tests ask the
 * models for table rows and skill texts.
 */
using HotFix.Kestrav.Battle;
using static HotFix.Kestrav.CharacterAttributeEnum;

namespace GameTests.Devils;

/// <summary>What levels, awakenings and bonuses make of a devil, reckoned with the tables that ship.</summary>
public sealed class DevilNumbersTests
{
    /// <summary>
    /// xUnit builds a new object for each test case, so bonuses that one test sets do not reach the
    /// next.
    /// </summary>
    private readonly DevilData devil = new() { item = new HeroItem { guid = 7, heroid = 102002, goldlv = 40, soullv = 12, awakelv = 3 } };

    [Fact]
    public void Gold_makes_a_devil_stronger_in_a_stage_battle_only()
    {
        using var game = Open();
        Assert.Equal((3609L, 588L, 133L, 1351L), Numbers(isServer: false));
        HotFixMode.Battle.StartBattle(BattleType.Normal).Forget();
        Assert.Equal((8361L, 1538L, 370L, 3013L), Numbers(isServer: false));
        // During the same battle the server's figures stay at 3609, 588 and 133; only the client's
        // have grown.
        Assert.Equal((3609L, 588L, 133L, 1160L), Numbers(isServer: true));
        HotFixMode.Battle.StartBattle(BattleType.Arena).Forget();
        // Changing to an arena battle takes the gain from gold away again without another Init.
        Assert.Equal(1351L, devil.fightvalue);
    }

    [Fact]
    public void Bonuses_add_up_but_never_fall_below_nothing()
    {
        using var game = Open();
        // Shares are in ten-thousandths, so 1000 is a tenth; the handbook's 50 is a plain amount.
        devil.SetYokeBuffAttribute((int)MpPer, 1000);
        devil.SetYokeBuffAttribute((int)MpPer, 1000);
        devil.SetHandbookAttributes((int)Mp, 50);
        devil.SetHandbookAttributes((int)Mp, 50);
        Assert.Equal(180, devil.GetFinialAttribute(Mp, isServer: true));

        devil.ChangePassiveSkillAttribute(HpPer, 5000, 2);
        Assert.Equal((long)(3609 * 1.5), devil.GetFinialAttribute(Hp, isServer: true));
        // 5000 - 9000 leaves -4000, which would mean 3609 × 0.6. A negative sum counts as no
        // bonus, so the plain 3609 stays.
        devil.ChangePassiveSkillAttribute(HpPer, -9000, 2);
        // Kinds -1 and 34 must be taken without an exception and change nothing here.
        devil.SetZoariumAttributes(-1, 5);
        devil.SetZoariumAttributes(34, 5);
        Assert.Equal(3609, devil.GetFinialAttribute(Hp, isServer: true));

        // A second Init must neither lose the bonuses nor add them once more.
        devil.Init();
        Assert.Equal(180, devil.GetFinialAttribute(Mp, isServer: true));
    }

    [Fact]
    public void The_power_follows_everything_that_is_gained_or_lost()
    {
        using var game = Open();
        HotFixMode.Battle.StartBattle(BattleType.Normal).Forget();
        // Each source gets a bonus first, so that each clearing below has something to take away.
        devil.SetHandbookAttributes((int)Attack, 100);
        devil.SetYokeBuffAttribute((int)Attack, 100);
        devil.ChangePassiveSkillAttribute(Attack, 100, 1);
        foreach (var change in new Action[] { devil.ClearHandbookAttributes, devil.ClearYokeBuffAttribute, devil.ClearPassiveAttribute, devil.Reborn, devil.ResetSoulAttribute })
        {
            long before = devil.fightvalue;
            change();
            // The power must fall at every single step; the name of the method tells which one
            // failed.
            Assert.True(devil.fightvalue < before, change.Method.Name);
        }
        // With no gold level left, the client's power and the server's are the same.
        Assert.Equal((0, 0, devil.fightServer), (devil.goldLv, devil.soulLv, devil.fightvalue));
    }

    /// <summary>
    /// The starting level is left out and the last one counts: 9 to 50 opens three, 10 to 49 only
    /// one, so levels 10 and 50 account for the other two.
    /// </summary>
    [Theory]
    [InlineData(1, 10, 10, 0)]
    [InlineData(1, 9, 50, 3)]
    [InlineData(1, 10, 49, 1)]
    [InlineData(2, 0, 1000, 7)]
    public void A_rise_opens_the_passive_skills_on_its_way(int kind, int from, int to, int opened)
    {
        using var game = Open();
        var rows = devil.GetLastConfig(kind, from, to);
        Assert.Equal(opened, rows.Count);
        Assert.All(rows, row => Assert.InRange(row.level, from + 1, to));
    }

    /// <summary>
    /// Codes are joined by a plus and each fills one placeholder in turn. 41 gives the 3 of
    /// targetNum without its sign, 42 judgeNum, 43 the coefficient as 17200 / 100 = 172, and 44 the
    /// odds as 3000 / 100 = 30. The unknown 7 is skipped and takes no placeholder, while 0 fills
    /// its own with nothing.
    /// </summary>
    [Theory]
    [InlineData("41+43", "3|172")]
    [InlineData("0", "|")]
    [InlineData("7+41+42+43+44+45", "3|1|172|30|4")]
    [InlineData("0+41+42+43+44+45", "")]
    [InlineData("7", "")]
    public void A_skill_says_what_it_does_at_its_level(string codes, string text)
    {
        using var game = new OpenGame();
        var skills = HotFixMode.GameModel.GetModel<SkillModel>();
        skills.skillConfigDic = new() { [1] = new() { targetNum = -3, judgeNum = 1 } };
        var level = skills.GetSkillGrowAttributeConfigData(401001, 1)!;
        Assert.Equal(17200, level.coefficient);
        // Splitting an empty text still gives one part, so the format is "{0}" even where nothing
        // is expected.
        int arguments = text.Split('|').Length;
        string format = codes == "0" ? "{0}|" : string.Join("|", Enumerable.Range(0, arguments).Select(static i => $"{{{i}}}"));
        skills.skillConfigDic[401001] = skills.skillConfigDic[1];
        level.buff_odds = [3000];
        Assert.Equal(text, skills.GetDevilSkillCallText(format, codes, 401001, 1));
    }

    private OpenGame Open()
    {
        var game = new OpenGame();
        // The devil reckons itself only once the game is open, because its figures rest on the
        // tables.
        devil.Init();
        return game;
    }

    private (long Hp, long Attack, long Defend, long Power) Numbers(bool isServer) =>
        (devil.GetFinialAttribute(Hp, isServer), devil.GetFinialAttribute(Attack, isServer), devil.GetFinialAttribute(Defend, isServer),
            isServer ? devil.fightServer : devil.fightvalue);
}
