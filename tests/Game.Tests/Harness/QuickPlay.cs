namespace GameTests;

/// <summary>
/// Lets a game on the main screen play whole seconds as fast as the machine can: its clock and the server's go together, and what is
/// loaded or answered meanwhile takes no game time. It also does what the hands of all players do.
/// </summary>
internal sealed class QuickPlay
{
    private const int FramesASecond = 24;

    private readonly EngineDriver hand;
    private readonly TestServer server;
    private readonly GameDriver game;

    public QuickPlay(GameDriver game, TestServer server)
    {
        (hand, this.server, this.game) = (game.Hand, server, game);
        global::HotFix.Kestrav.GlobalVariable.isAutoSkill = true;
        HotFixMode.Event.AddListener<BattleEventArg>(Note);
    }

    /// <summary>Defeats since the last victory.</summary>
    public int Losses { get; set; }

    private static CompoundModel Board => HotFixMode.GameModel.GetModel<CompoundModel>();

    public void PlaySecond()
    {
        for (int i = 0; i < FramesASecond; i++)
            hand.RunFrame(1.0 / FramesASecond);
        // What is still on its way belongs to this second.
        HearServer();
        server.Clock.Now += TimeSpan.FromSeconds(1);
    }

    /// <summary>Lets the clock stand until the server has answered everything.</summary>
    public void HearServer()
    {
        if (!game.HearServer())
            throw new InvalidOperationException("The game has lost its server.");
    }

    /// <summary>A new devil's panel and every popup are in the way.</summary>
    public void CloseWindows()
    {
        // Whoever comes back from a castle finds another one.
        var main = game.FindView("MainView")!;
        if (main.Widget("devilCompound").ActiveSelf && main.Widget("sureBtn").ActiveInHierarchy)
        {
            hand.Frames(1);
            try
            {
                hand.Click(main.Widget("sureBtn"));
            }
            catch (InvalidOperationException)
            {
                // It still comes in.
            }
        }
        HotFixMode.UI.PopAll(isDestory: true, isExcludeMainView: true, isExcludeGuideView: true);
    }

    /// <summary>Takes the gift of a function that has just opened.</summary>
    public static void TakeFunction()
    {
        var opened = HotFixMode.GameModel.GetModel<PlayerModel>().unlockDic.Values
            .FirstOrDefault(static row => EXTool.FunctionUnlockState(row.ID) == FunctionUnlockEnum.FirstLock);
        if (opened is not null)
            EXTool.FunctionLockTips(opened.ID, null);
    }

    /// <summary>Summons when there is breath and room, and merges the best equals.</summary>
    public static void SummonAndMerge(int merges = 1)
    {
        if (Board.compoundController.curCount > 0 && Board.capCurNum < Board.heroMaxSize)
            Board.compoundController.Compound();
        var equals = Board.heroes.Values.Where(static hero => hero.pos == 0 && !HotFixMode.GameModel.GetModel<CharacterModel>().CheckIsDevil(hero.heroid))
            .GroupBy(static hero => hero.heroid).Where(static equals => equals.Count() > 1).OrderByDescending(static equals => equals.Key);
        foreach (ulong[] pair in equals.Take(merges).Select(static equals => equals.Take(2).Select(static hero => hero.guid).ToArray()).ToArray())
            Board.SendHeroCom(pair[0], pair[1], 0, 0);
    }

    /// <summary>Buys the next battle position as soon as there are diamonds for it.</summary>
    public static void OpenPosition()
    {
        int best = HotFixMode.GameModel.GetModel<BattleModel>().currentBestLevel;
        if (Board.placesDic.Values.FirstOrDefault(place => place.best_stage <= best && !Board.unlockPlaces.Contains(place.ID)) is { } next
            && HotFixMode.GameModel.GetModel<PlayerModel>().GetCoinNumber(CoinEnum.Diamond) >= next.cost)
            Board.SendUnlockPlace(next.ID);
    }

    private void Note(object? sender, GameFramework.Kestrav.IEventArgs? arg)
    {
        if (arg is BattleEventArg { notifyEvnet: BattleEventArg.BattleNotifyEvent.Lose })
            Losses++;
        else if (arg is BattleEventArg { notifyEvnet: BattleEventArg.BattleNotifyEvent.Victory })
            Losses = 0;
    }
}
