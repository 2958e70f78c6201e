using Bench.Balance.Pastimes;
using GameTests;
using LocalServer;
using LocalServer.Player;
using LocalServer.Progress;
using LocalServer.Requests;
using LocalServer.Roles;

namespace Bench.Balance;

using static Models;

/// <summary>Somebody who plays for days without anybody at the mouse: comes in, does what there is to do each second, and leaves.</summary>
internal sealed class Player(Habits habits, TestServer server, Diary diary)
{
    private const string Name = "Nan";

    /// <summary>One part in so many of a visit goes to arena, valley and castles.</summary>
    private const int ShareOfOutings = 3;

    private const int LongestFight = 300;

    private const int SecondsOfNewcomer = 90 * 60;

    /// <summary>In the order in which they are done when they meet in a second.</summary>
    private static readonly Pastime[] Pastimes =
    [
        new StageChests(), new Merging(), new Positions(), new GoldLevels(), new SoulLevels(), new Awakening(), new Skills(), new SpareDevils(),
        new TaskRewards(), new FullChests(), new SigningIn(), new Wheel(), new Gifts(), new Events(), new Videos(), new Exchange(), new Mall(),
        new ContractShop(), new CastleShop(), new KnockoutShop(), new Handbook(), new Contracts(), new Wardrobe(), new Workshop(), new Rebirth(),
        new GuildLife(), new Castles(), new Arena(), new Valley(),
    ];

    private readonly HashSet<TaskCondition> asked = [];

    private QuickPlay play = null!;
    private ulong roleId;

    public event Action<Player>? SecondPassed;

    public Habits Habits => habits;

    /// <summary>Still plays as somebody who hasn't found everything. Nobody does for ever.</summary>
    public bool IsNew => habits.IsNew && diary.Seconds < SecondsOfNewcomer;

    public TestServer Server => server;

    public Diary Diary => diary;

    /// <summary>Until the visit ends.</summary>
    public int SecondsLeft { get; private set; }

    /// <summary>How much of the visit may still be spent away from the stages.</summary>
    public int SecondsForOutings { get; private set; }

    /// <summary>How much of the visit was spent away from the stages.</summary>
    public int SecondsAway { get; private set; }

    /// <summary>Defeats since the last victory or rebirth.</summary>
    public int Losses => play.Losses;

    /// <summary>One visit at the time that the server's clock shows. An error that the game logs ends all.</summary>
    /// <param name="folder">Where the game keeps its things from visit to visit.</param>
    public void Visit(string folder, int seed)
    {
        using var game = new GameDriver(server.Ports, folder: folder, start: server.Clock.Now);
        if (roleId == 0)
            server.Play(Name).Client.Dispose();
        game.WaitForView("LoginView");
        HotFixMode.GameModel.GetModel<AccountModel>().LoginAccount(Name, "secret");
        game.WaitForView("MainView");
        roleId = Self.roleId;
        HotFixMode.Battle.Dice = new Random(seed);
        play = new QuickPlay(game, server);
        SecondsLeft = habits.MinutesOfVisit * 60;
        SecondsForOutings = SecondsLeft / ShareOfOutings;
        for (int second = 0; SecondsLeft > 0; second++)
            PlaySecond(second);
        diary.Write($"team: {string.Join(", ", Fighters.Select(static devil => $"{devil.heroid} fused {devil.evolv}, awake {devil.awakelv}"))}");
        diary.Write($"rare ones in reserve: {string.Join(", ", new Reserve().Rare.Select(static devil => devil.heroid))}");
        diary.Write($"done so far: {See(static role => DescribeDeeds(role.Get<TaskBook>()))}");
    }

    /// <summary>Does nothing but look on until it is so: a fight is over, or a screen is open.</summary>
    public void WaitUntil(Func<bool> isSo, string what)
    {
        for (int second = 0; !isSo(); second++)
        {
            if (second > LongestFight)
                throw new TimeoutException($"Waited in vain until {what}.");
            PassSecond();
            SecondsForOutings--;
            SecondsAway++;
        }
    }

    /// <summary>Waits until the game has heard what came of a request.</summary>
    public void HearServer() => play.HearServer();

    /// <summary>Whether a first step that a newcomer can read wants this.</summary>
    public bool IsAskedFor(TaskCondition deed) => asked.Contains(deed);

    /// <summary>Begins to count defeats anew.</summary>
    public void ForgetLosses() => play.Losses = 0;

    /// <summary>Looks at what the server knows of the role.</summary>
    public T See<T>(Func<Role, T> look)
    {
        T seen = default!;
        Turn(role => seen = look(role));
        return seen;
    }

    /// <summary>
    /// Asks a feature of the server as its window would, without opening the window. The game hears of all that comes of it.
    /// </summary>
    /// <param name="what">Where the diary's sums name the income.</param>
    /// <returns>False when it was refused.</returns>
    public bool Ask(string what, Action<Role> ask)
    {
        var refusal = Turn(role =>
        {
            var before = new Dictionary<int, double>(role.Get<Wallet>().Earned);
            ask(role);
            diary.NoteIncome(what, before, role.Get<Wallet>().Earned);
        });
        if (refusal is not null)
            diary.NoteRefusal(what, refusal.Code);
        HearServer();
        return refusal is null;
    }

    /// <summary>Notes what the role earns by something that the game's own screens ask for.</summary>
    public void Count(string what, Action earn)
    {
        var before = See(static role => new Dictionary<int, double>(role.Get<Wallet>().Earned));
        earn();
        diary.NoteIncome(what, before, See(static role => new Dictionary<int, double>(role.Get<Wallet>().Earned)));
    }

    /// <summary>What is refused leaves nothing behind.</summary>
    private Refusal? Turn(Action<Role> change)
    {
        try
        {
            server.Change(roleId, change);
            return null;
        }
        catch (Refusal refusal)
        {
            return refusal;
        }
    }

    /// <summary>What achievements count.</summary>
    private static string DescribeDeeds(TaskBook book) =>
        string.Join(", ", book.Deeds.OrderBy(static deed => deed.Key).Select(static deed => $"{deed.Key} {deed.Value.Values.Sum()}"));

    /// <summary>A newcomer has his own pace, and does soon what the first steps ask him for.</summary>
    private bool IsTimeFor(Pastime pastime, int second, int index)
    {
        const int Soon = 20;
        int every = !IsNew ? pastime.Every : IsAskedFor(pastime.Fulfils) && pastime.EveryForNewcomer is 0 or > Soon ? Soon : pastime.EveryForNewcomer;
        return every > 0 && second % every == index % every && IsOpen(pastime.Function);
    }

    private void ReadFirstSteps()
    {
        var tasks = server.Part<Tasks>();
        asked.Clear();
        // Only one part can be read at a time.
        asked.UnionWith(See(role => role.Get<TaskBook>().Tasks.Where(task => task.Status == (int)ETaskStatus.ETS_ACCEPT && tasks.KindOf(task) == TaskKind.Novice)
            .GroupBy(task => server.Tables.Find<TaskConfig>((int)task.TaskID)!.position).MinBy(static part => part.Key)?
            .Select(task => server.Tables.Find<TaskRule>((int)task.TaskID)!.condition).ToArray() ?? []));
    }

    private void PassSecond()
    {
        play.PlaySecond();
        diary.Seconds++;
        SecondsLeft--;
        SecondPassed?.Invoke(this);
    }

    private void PlaySecond(int second)
    {
        PassSecond();
        play.CloseWindows();
        QuickPlay.TakeFunction();
        foreach (var (index, pastime) in Pastimes.Index())
            if (IsTimeFor(pastime, second, index))
                pastime.Do(this);
        if (second % 10 != 0)
            return;
        diary.LookForNews(this);
        if (IsNew)
            ReadFirstSteps();
    }
}
