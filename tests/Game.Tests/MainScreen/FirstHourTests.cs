using LocalServer.Devils;
using LocalServer.Player;

namespace GameTests.MainScreen;

/// <summary>
/// The first hour of a simple player, with the real game against the real server: whistles whenever there is breath, merges equals,
/// lets the strongest fight, spends all gold on them and takes every gift. The milestones are those of the game's design, held
/// loosely; an error that is logged on the way fails the test.
/// </summary>
public sealed class FirstHourTests : PlayedTest
{
    private const int RebirthStage = 40;
    private const int Patience = 3;

    private static readonly CoinEnum[] Currencies = [CoinEnum.Gold, CoinEnum.Soul, CoinEnum.Magina, CoinEnum.Diamond, CoinEnum.CompoundAnima];

    private QuickPlay play = null!;
    private int seconds;

    private static CompoundModel Board => HotFixMode.GameModel.GetModel<CompoundModel>();

    private static CharacterModel Characters => HotFixMode.GameModel.GetModel<CharacterModel>();

    private static int Best => HotFixMode.GameModel.GetModel<BattleModel>().currentBestLevel;

    [Fact]
    [Trait("Takes", "long")]
    public void A_simple_player_gets_through_the_first_hour()
    {
        playing = new PlayingGame(server);
        play = new QuickPlay(playing.Game, server);
        HotFixMode.Battle.Dice = new Random(7);
        PlayUntil(static () => Best >= 5, 0.5, 5);
        PlayUntil(static () => DevilsOf(Board.heroes.Values).Any(), 2, 12);
        PlayUntil(static () => Best >= 20, 6, 25);
        PlayUntil(static () => Best >= RebirthStage, 12, 50);
        PlayUntil(() => play.Losses >= Patience && playing.Player.currentLevel > RebirthStage, 12, 55);
        HotFixMode.GameModel.GetModel<RebornModel>().SendHeroRebon(0);
        PlayUntil(() => playing.Player.GetCoinNumber(CoinEnum.Soul) > 0 && playing.Player.currentLevel < RebirthStage, 12, 56);
        PlayUntil(() => seconds >= 3600, 60, 60.1);
        // The second life is near the wall of the first or has passed it; luck decides by how much.
        Assert.InRange(playing.Player.currentLevel, RebirthStage / 2, 100);
    }

    private void PlayUntil(Func<bool> isReached, double from, double to, [System.Runtime.CompilerServices.CallerArgumentExpression(nameof(isReached))] string what = "")
    {
        while (!isReached() && seconds < to * 60)
            PlaySecond();
        Assert.True(isReached(), $"{what} isn't reached in {to} minutes; best stage {Best}");
        AssertBooksAgree();
        Assert.True(seconds >= from * 60, $"{what} is reached after {seconds} seconds already");
    }

    /// <summary>What the player sees is what the server has.</summary>
    private void AssertBooksAgree()
    {
        double[] amounts = [], shown = [];
        string[] units = [];
        // An answer may set off the next request, so the two agree when nothing is under way any more.
        for (int i = 0; i < 5 && (i == 0 || !amounts.SequenceEqual(shown)); i++)
        {
            play.HearServer();
            server.Change(playing.Player.roleId, role =>
            {
                amounts = [.. Currencies.Select(kind => role.Get<Wallet>().Has((EItemType)kind))];
                units = [.. role.Get<Roster>().Units.Select(Describe).Order(StringComparer.Ordinal)];
            });
            shown = [.. Currencies.Select(playing.Player.GetCoinNumber)];
        }
        Assert.Equal(amounts, shown);
        Assert.Equal(units, Board.heroes.Values.Select(Describe).Order(StringComparer.Ordinal));

        static string Describe(HeroItem hero) => $"{hero.guid}: {hero.heroid} at {hero.pos}, gold level {hero.goldlv}";
    }

    private void PlaySecond()
    {
        play.PlaySecond();
        seconds++;
        play.CloseWindows();
        QuickPlay.TakeFunction();
        QuickPlay.SummonAndMerge();
        QuickPlay.OpenPosition();
        Place();
        Raise();
    }

    /// <summary>Puts the strongest who waits on an empty position, or in place of the weakest.</summary>
    private static void Place()
    {
        var strongest = Board.heroes.Values.Where(static hero => hero.pos == 0 && !Board.battleHero.Values.Any(placed => placed.heroid == hero.heroid))
            .MaxBy(Worth);
        if (strongest is null || Board.unlockPlaces.Count == 0)
            return;
        int empty = Board.unlockPlaces.Find(static place => Board.battleHero.Values.All(hero => hero.pos != place));
        if (empty != 0)
            Board.SendAddPos(strongest.guid, (uint)empty, false);
        else if (Board.battleHero.Values.MinBy(Worth) is { } weakest && Worth(strongest) > Worth(weakest))
            Board.SendAddPos(strongest.guid, (uint)weakest.pos, false);
    }

    private static int Worth(HeroItem hero)
    {
        var row = Characters.GetCharcterConfig(hero.heroid)!;
        return row.IsMergeUnit ? row.grade : 100 + (row.quality * 10) + hero.goldlv;
    }

    private void Raise()
    {
        if (DevilsOf(Board.battleHero.Values).MinBy(static devil => devil.goldlv) is not { goldlv: < 60 } next)
            return;
        int levels = 10;
        while (levels > 0 && GrowthFormulas.Cost(next.goldlv, levels, GrowthFormulas.Gold, playing.Player.defaultParam) > playing.Player.GetCoinNumber(CoinEnum.Gold))
            levels--;
        if (levels > 0)
            HotFixMode.GameModel.GetModel<DevilModel>().SendDevilUpgred(new Msg_HeroLevelReq { guid = next.guid, type = GrowthFormulas.Gold, level = (ulong)levels });
    }

    private static IEnumerable<HeroItem> DevilsOf(IEnumerable<HeroItem> heroes) => heroes.Where(static hero => Characters.CheckIsDevil(hero.heroid));
}
