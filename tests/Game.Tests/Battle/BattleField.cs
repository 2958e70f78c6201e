using GameFramework.Kestrav;
using HotFix.Kestrav.Battle;
using BattleNotifyEvent = HotFix.Kestrav.BattleEventArg.BattleNotifyEvent;

namespace GameTests.Battle;

/// <summary>
/// The game's own battles without a window or a server: a test says who fights, names the stage, and lets time pass as fast as the
/// machine can reckon. Chance is the same in every run.
/// </summary>
internal sealed class BattleField : IDisposable
{
    /// <summary>Seconds in a frame, as on a slow device.</summary>
    private const double FrameTime = 1 / 32.0;

    private readonly OpenGame game = new();

    public BattleField()
    {
        HotFixMode.Battle.Dice = new Random(7);
        HotFixMode.Event.AddListener<BattleEventArg>(Note);
        global::HotFix.Kestrav.GlobalVariable.isAutoSkill = true;
    }

    public EngineDriver Hand => game.Hand;

    public PlayerModel Player => game.Player;

    /// <summary>Everything that the battle has told, in its order.</summary>
    public List<(BattleNotifyEvent Kind, object? Param)> News { get; } = [];

    public LevelManager Flow => ((NormalBattle)HotFixMode.Battle.GetCurrentBattle()!).levelManager!;

    public static List<Character> Fighters => HotFixMode.Character.GetCharactersListStandPoint(0);

    public static List<Character> Opponents => HotFixMode.Character.GetCharactersListStandPoint(1);

    public static HeroItem Unit(int id, int pos, int gold = 0, int soul = 0, int skill = 0, int awakening = 0) =>
        new() { guid = (ulong)(1000 + pos), heroid = id, pos = pos, goldlv = gold, soullv = soul, skilllv = skill, awakelv = awakening };

    /// <summary>Lets these devils stand in front.</summary>
    public static void Place(params HeroItem[] units)
    {
        var compound = HotFixMode.GameModel.GetModel<CompoundModel>();
        var roster = HotFixMode.GameModel.GetModel<DevilModel>();
        roster.devilList.Clear();
        compound.heroes = units.ToDictionary(static unit => unit.guid);
        compound.battleHero = units.Where(static unit => unit.pos > 0).ToDictionary(static unit => unit.guid);
        foreach (var unit in units)
            roster.AddDevil(unit);
    }

    /// <summary>Begins a stage as if the server had named it, and waits until everybody stands.</summary>
    public Level Begin(int stage, uint chest = 0)
    {
        News.Clear();
        if (HotFixMode.Battle.GetCurrentBattle() is null)
            HotFixMode.Battle.StartBattle(BattleType.Normal).Forget();
        else
            Flow.UpdateLevel();
        Answer(stage, chest);
        var level = Flow.currentLevel!;
        game.WaitUntil(() => level.loadCompleted, $"stage {stage} stands");
        return level;
    }

    /// <summary>One of each side, standing still.</summary>
    public (Character Devil, Character Monster) Meet()
    {
        Place(Unit(102002, 1, 10));
        Begin(3);
        HotFixMode.Character.PauseAllCharactersAi(true);
        return (Fighters[0], Opponents.MinBy(static who => who.pos.X)!);
    }

    public static void SetAttribute(Character character, CharacterAttributeEnum slot, double value) =>
        character.ChangeBuffAttribute(slot, value - character.GetFinialAttribute(slot));

    /// <summary>Says what the server would say.</summary>
    public void Answer(int stage, uint chest = 0) =>
        BattleEventArg.Raise(this, BattleNotifyEvent.RecvBattleStart, new Msg_BattleStartAck { CurStageid = (uint)stage, BoxItemID = chest, BoxItemNum = 5 });

    /// <summary>Fights until the stage is decided; null when it isn't after that many seconds.</summary>
    public bool? Fight(double seconds = 300)
    {
        News.Clear();
        for (double time = 0; time < seconds; time += FrameTime)
        {
            Run(FrameTime);
            if (Has(BattleNotifyEvent.Victory))
                return true;
            if (Has(BattleNotifyEvent.Lose))
                return false;
        }
        return null;
    }

    /// <summary>Lets time pass until it is so. What is loaded for the first time takes as long as it takes.</summary>
    public void WaitUntil(Func<bool> isSo, string what) => game.WaitUntil(isSo, what);

    public bool Has(BattleNotifyEvent kind) => News.Exists(news => news.Kind == kind);

    public int Count(BattleNotifyEvent kind) => News.Count(news => news.Kind == kind);

    /// <summary>What each news of a kind said.</summary>
    public IEnumerable<object?> Results(BattleNotifyEvent kind) => News.Where(news => news.Kind == kind).Select(static news => news.Param);

    public void Run(double seconds)
    {
        for (double time = 0; time < seconds; time += FrameTime)
            Hand.RunFrame(FrameTime);
    }

    public void Dispose()
    {
        HotFixMode.Event.RemoveListener<BattleEventArg>(Note);
        global::HotFix.Kestrav.GlobalVariable.isAutoSkill = false;
        game.Dispose();
    }

    private void Note(object? sender, IEventArgs? arg)
    {
        if (arg is BattleEventArg news)
            News.Add((news.notifyEvnet, news.param));
    }
}
