/*
 * Lets a random but repeatable player loose on the whole game and checks that client and server
 * still agree afterwards. Each seed prepares a role with Furnish, starts the game on it and hands
 * both to a FastPlayer. After each round he goes home, time and the fight must go on, and the
 * server's roster and wallet are compared with the client's models and with the figures on the
 * screen. The comparisons work on sorted lists, so only the content counts, not the order in which
 * either side keeps it.
 */
using System.Globalization;
using HotFix.Kestrav.Battle;
using LocalServer.Devils;
using LocalServer.Player;
using LocalServer.Roles;
using Xunit.Abstractions;

namespace GameTests.FastHands;

/// <summary>
/// Finds what nobody thinks of. Each seed is another player, whose steps stand in the test's output with their seconds. The variable
/// KESTRAV_TEST_SEEDS names other ones than the usual few, as "1-300".
/// </summary>
public sealed class FastHandsTests(ITestOutputHelper output) : PlayedTest
{
    /// <summary>
    /// Each seed makes 3 * 12 = 36 steps, and the state is compared after every twelfth.
    /// </summary>
    private const int Rounds = 3;
    private const int StepsARound = 12;

    public static TheoryData<int> Seeds()
    {
        // A single number such as "7" has no dash to split at, so first and last are the same
        // element and only seed 7 runs.
        string[] range = (Environment.GetEnvironmentVariable("KESTRAV_TEST_SEEDS") ?? "1-16").Split('-');
        int first = int.Parse(range[0], CultureInfo.InvariantCulture), last = int.Parse(range[^1], CultureInfo.InvariantCulture);
        // Range wants a count, not an end: "1-16" gives 16 - 1 + 1 = 16 seeds.
        return [.. Enumerable.Range(first, last - first + 1)];
    }

    [Theory]
    [MemberData(nameof(Seeds))]
    public void Whatever_fast_hands_do_on_a_bad_line_the_player_plays_on_with_what_is_his(int seed)
    {
        ulong role = server.Prepare(Furnish);
        playing = new PlayingGame(server, change: static settings => settings.UnlockAllFunctions = true);
        var player = new FastPlayer(Game, server, role, seed, what => output.WriteLine($"{Game.Hand.Engine.Clock.RealTime:0.00} {what}"));
        for (int round = 0; round < Rounds; round++)
        {
            for (int step = 0; step < StepsARound; step++)
                player.Act();
            player.GoHome();

            double time = Game.Hand.Engine.Clock.Time;
            // This can't come true while the game's own clock stands still, so a pause left behind
            // by the steps shows up here.
            Game.WaitUntil(() => Game.Hand.Engine.Clock.Time > time + 1, "time runs");
            Game.WaitUntil(IsFighting, "the fight goes on");
            Assert.True(Game.HearServer());
            string[] kept = [], money = [];
            // Both lists become text within the callback, so the comparisons below hold what the
            // server had at one moment.
            server.Change(role, role => (kept, money) = (List(role.Get<Roster>().Units), List(kind => role.Get<Wallet>().Has((EItemType)kind))));
            var board = HotFixMode.GameModel.GetModel<CompoundModel>();
            Assert.Equal(kept, List(board.heroes.Values));
            Assert.Equal(money, List(playing.Player.GetCoinNumber));
            // Position 0 means that a devil stands on no place, so battleHero must hold just the
            // others.
            Assert.Equal(board.heroes.Values.Where(static devil => devil.pos != 0).Select(static devil => devil.guid).Order(), board.battleHero.Keys.Order());
            // Those who merge are still on their way.
            Game.WaitUntil(() => ListSeen().SequenceEqual(board.heroes.Values.Select(static devil => (devil.guid, devil.pos)).Order()), "everybody is seen");
            Assert.Empty(Game.Hand.Errors);
        }
    }

    private static bool IsFighting() => HotFixMode.Battle.currentBattleType == BattleType.Normal
        && HotFixMode.Character.GetCharactersListStandPoint(0).Count > 0 && HotFixMode.Character.GetCharactersListStandPoint(1).Count > 0;

    /// <summary>
    /// One line of text for each devil, sorted by guid, so that a failed comparison shows at once
    /// who differs and where he stands.
    /// </summary>
    private static string[] List(IEnumerable<HeroItem> devils) =>
        [.. devils.OrderBy(static devil => devil.guid).Select(static devil => $"{devil.guid} is {devil.heroid} at {devil.pos}")];

    /// <summary>
    /// Kinds are counted from 1, and ":0" rounds to whole numbers, so fractions don't count.
    /// </summary>
    private static string[] List(Func<int, double> count) => [.. Enumerable.Range(1, Wallet.Kinds).Select(kind => $"{count(kind):0} of {(EItemType)kind}")];

    /// <summary>Whose figures stand on the board, at 0, and on the positions.</summary>
    private List<(ulong Guid, int Position)> ListSeen()
    {
        var figures = Game.FindView("MainView")!.Widget("allHero").Children.Select(static figure => (Figure: (SceneObject?)figure, Position: 0)).ToList();
        foreach (var (position, place) in HotFixMode.UI.GetUIView<MainView>()!.uiComponentList.OfType<UIBattlePlace>().Single().bpDataDic)
            figures.Add((place.Figure, position));
        // A figure bears its devil's guid as its name. Empty places and hidden figures drop out,
        // and the pairs are sorted like those the caller compares them with.
        return [.. figures.Where(static seen => seen.Figure is { ActiveSelf: true })
            .Select(static seen => (ulong.Parse(seen.Figure!.Name, CultureInfo.InvariantCulture), seen.Position)).Order()];
    }

    private static void Furnish(Role role)
    {
        (role.Get<Profile>().Level, role.Get<Profile>().BestStage, role.Get<Profile>().Stage) = (60, 120, 20);
        for (int kind = 1; kind <= Wallet.Kinds; kind++)
            role.Get<Wallet>().Amounts[kind] = 1_000_000;
        var roster = role.Get<Roster>();
        // 100001 and 103005 come twice, so the player begins with two equal pairs.
        foreach (int devil in (int[])[102002, 103005, 102006, 100001, 100001, 100002, 100008, 101001, 103005])
            roster.Add(devil);
        for (int place = 1; place <= 3; place++)
            roster.Units[place - 1].pos = place;
        (roster.Positions, roster.HasHatched) = ([1, 2, 3, 4, 5], true);
    }
}
