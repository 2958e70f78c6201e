/*
 * Carries a fight for a castle room from its first moment to the window with its result. OnEnter
 * draws the room, listens for battle news and starts the battle; OnUpdate then keeps the clock and
 * the health bar current. When the battle reports its result, End completes the model's
 * currentFightData and has it sent. The server's answer comes back through HandleEventNotify to
 * ShowResult, which pushes ChaosCastleResultView. The view also hears when the castle begins anew,
 * and ShowRooms then leads to the doors.
 */
using System.Numerics;
using HotFix.Kestrav.Battle;

namespace HotFix.Kestrav;

using static BattleEventArg;
using static UINotifyEventArg;

/// <summary>The fight for a room: the time that is left, the castle's rooms in a strip, the master's health in his own, and what he lets fall.</summary>
[UIView("ChaosCastle")]
public sealed class ChaosCastleFightView : CastleRoomView, IUpdate
{
    private const int Rooms = ModeRules.LastRoom;
    private const int MasterQuality = 4;
    private const int DefeatPause = 1000;
    private const float ShowTime = 2;
    /// <summary>
    /// End hands the same key to TakeBack, so a question that is still open when the fight ends is
    /// withdrawn.
    /// </summary>
    private const string Question = "ChaosCastle_Desc34";

    private readonly CompoundModel compoundModel = HotFixMode.GameModel.GetModel<CompoundModel>();
    private readonly BossHealthBar health;
    private readonly CastleDrop drop;
    /// <summary>
    /// Null until OnEnter, and also after it if the current battle is of another type; OnUpdate
    /// then does nothing.
    /// </summary>
    private ChaosCastleBattle? castleBattle;

    /// <summary>Nobody can leave between the end and the reward.</summary>
    private bool isOver;

    public ChaosCastleFightView(SceneObject uiView) : base(uiView)
    {
        health = new BossHealthBar(top);
        drop = new CastleDrop(Find("Drop")!);
        HotFixMode.Audio.PlayBackgroundMusic(castleModel.curIsBossApartment ? "boss2.mp3" : "zhandou2.mp3");
    }

    /// <summary>
    /// The model's own object, not a copy: what End writes here is what SendCastleEnd reports.
    /// SendCastleStart puts a new object in its place, so it is read from the model each time.
    /// </summary>
    private Msg_CastleEndReq Fight => castleModel.currentFightData;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        bool isMasters = castleModel.curIsBossApartment;
        EXTool.TrySetActive(EXTool.GetReferceKey(top, "bosshp"), isMasters);
        // The master is still on his way.
        EXTool.SetText(top, "hpvalue", "");
        EXTool.TrySetActive(EXTool.GetReferceKey(bottom, "tips2"), isMasters);
        EXTool.TrySetActive(EXTool.GetReferceKey(bottom, "tips3"), !isMasters);
        SetCenter();
        // Nothing here waits for the pieces, so the battle may begin before the last of them has
        // come.
        LoadAll().Forget();
        // This comes before StartBattle, so that news raised while the battle begins already finds
        // its listener.
        HotFixMode.Event.AddListener<BattleEventArg>(BattleEventNotify);
        castleBattle = HotFixMode.Battle.GetCurrentBattle() as ChaosCastleBattle;
        castleBattle?.StartBattle().Forget();
    }

    public override void OnExit()
    {
        base.OnExit();
        HotFixMode.Event.RemoveListener<BattleEventArg>(BattleEventNotify);
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        // The model raises this in place of ChaosCastleData when a room's data arrives while
        // UpdateTier is set, as it is after OnClickReset in the result's window.
        if (arg is UINotifyEventArg { notifyEvnet: UINotifyEvent.ChaosCastleLoseUpdate })
            ShowRooms();
        else if (ViewNews.ChaosCastleEnd.TryRead(arg, out var answer))
            ShowResult(answer).Forget();
    }

    public void OnUpdate()
    {
        if (castleBattle is null)
            return;
        // The cast cuts off fractions: 12.9 seconds show as 12, and a time below zero shows as 0.
        string left = EXTool.FormatTime2((int)Math.Max(0, castleModel.curCastleBattleLeftTime));
        EXTool.SetText(top, "timevalue", $"<size=28><color=#C9B8EE>{HotFixMode.Localization.Get("ChaosCastle_Desc36")}</color></size>  {left}");
        health.OnUpdate();
    }

    /// <summary>Leads from a fight that is over back to the doors.</summary>
    public static void ShowRooms() => HotFixMode.Battle.ChangeBattle(BattleType.ChaosCastle, static () =>
    {
        HotFixMode.UI.PopAll(isDestory: true, isExcludeMainView: true, isExcludeGuideView: false);
        HotFixMode.UI.Open<ChaosCastleSelectView>();
        HotFixMode.Audio.PlayBackgroundMusic(SharedMusic.Map);
    });

    protected override void OnClickClose(SceneObject go)
    {
        if (!isOver)
            HotFixMode.UI.Ask(Question, static () => JumpFunction.ToTarget(JumpFunction.JumpTarget.ChaosCastleView, 0).Forget());
    }

    private async Task LoadAll()
    {
        await Load(UIComponentEnum.BossTips, "battlecontrol");
        await LoadBattleUI();
        if (!isClose)
            SendViewEvent(UINotifyEvent.ChaosCastleStart1);
    }

    private void SetCenter()
    {
        var row = ShowRoomTitle("ChaosCastle_Desc35", Fight.castleid, Fight.castleapart);
        EXTool.LoadSkeletonIcon(EXTool.GetReferceKey(bottom, "master"), row.icon);
        // The table counts in hundredths of a second: 9050 gives 90.5. Both values start equal,
        // and End takes their difference as the time used.
        castleModel.curCastleBattleLeftTime = castleModel.curCastleBattleTotalTime = row.time / 100f;
        var strip = EXTool.GetReferceKey(center, "Scroll View")!;
        for (int i = 0; i < Rooms; i++)
            ShowRoomListItem(EXTool.GetReferceKey(strip, FormattableString.Invariant($"{i}"))!, i);
        // The first room gives 0 and the last gives 1. The float in the divisor matters: whole
        // numbers would put all rooms but the last at 0.
        strip.GetComponent<ScrollView>()!.NormalizedPosition = new Vector2((Fight.castleapart - 1) / (Rooms - 1f), 0);
    }

    private void ShowRoomListItem(SceneObject go, int i)
    {
        uint room = (uint)i + 1;
        bool isFoughtFor = room == Fight.castleapart;
        bool isMasters = room == Rooms;
        EXTool.TrySetActive(EXTool.GetReferceKey(go, "select"), isFoughtFor);
        if (isFoughtFor && compoundModel.GetBattleHeros().MinBy(static hero => hero.pos) is { } first)
            EXTool.LoadSkeletonIcon(EXTool.GetReferceKey(go, "walker"), FormattableString.Invariant($"{first.heroid}"));
        EXTool.SetText(go, "name", isMasters ? "BOSS" : EXTool.Format("ChaosCastle_Desc35", Fight.castleid, room));
        // The room fought for isn't won yet, so its kind comes from the fight itself; the others
        // use castlebattle, which the model notes at a victory. A room without an entry gives 0.
        // Where no row has the number, quality and kind fall back to 0.
        uint found = isFoughtFor ? Fight.id : castleModel.FindRoom(Fight.castleid, room)?.castlebattle ?? 0;
        var config = castleModel.chaosCastleApartmentConfigDic.GetValueOrDefault((int)found);
        EXTool.SetQualityBG2(isMasters ? MasterQuality : config?.quality ?? 0, EXTool.GetReferceKey<Image>(go, "quality"));
        // Nobody knows what lies behind the doors ahead.
        ShowReward(EXTool.GetReferceKey<Image>(go, "icon"), isMasters ? 1 : config?.apartment_type ?? 0);
    }

    private void BattleEventNotify(object? sender, IEventArgs? args)
    {
        if (args is not BattleEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            // The bar is set up when the master joins the battle, and later changes go to the same
            // bar. Other characters fail the type test and are passed over.
            case BattleNotifyEvent.AddCharacter when news.param is Boss master:
                health.Begin(master);
                break;
            case BattleNotifyEvent.HpChangeNotify when news.param is Boss master:
                health.Change(master);
                break;
            case BattleNotifyEvent.ChaosCastleBattleResult when BattleNews.ChaosCastleBattleResult.TryRead(news, out uint result):
                End(result);
                break;
        }
    }

    private void End(uint result)
    {
        // Set before the question is withdrawn, so that OnClickClose can't ask it again.
        isOver = true;
        HotFixMode.UI.TakeBack(Question);
        Fight.win = result;
        // Both times are cut to whole seconds before the subtraction: of 90 seconds with 30.7
        // left, 90 - 30 = 60 count as used. A time below zero counts as 0, so the whole time was
        // used.
        Fight.second = (uint)((int)castleModel.curCastleBattleTotalTime - (int)Math.Max(0, castleModel.curCastleBattleLeftTime));
        // Real seconds since SendCastleStart asked for the fight, so this can differ from the
        // battle's own clock above.
        Fight.battletime = (int)(GameEngine.Current.Clock.RealTime - castleModel.actualBattleTime);
        castleModel.SendCastleEnd();
    }

    private async Task ShowResult(Msg_CastleEndAck answer)
    {
        EXTool.OpenMask();
        // The mask is closed even if the show fails; otherwise it would stay over the screen.
        try
        {
            if (Fight.win == 1)
            {
                drop.Play(castleModel.dropBoxPoint, answer);
                await EXTool.SlowMotion(ShowTime);
            }
            else
            {
                await Wait(DefeatPause);
            }
        }
        finally
        {
            EXTool.CloseMask();
        }
        // It covers the screen itself until the next door is open.
        if (!isClose)
            await HotFixMode.UI.Push<ChaosCastleResultView>(UILayer.Low, allowMulti: false, answer);
    }
}
