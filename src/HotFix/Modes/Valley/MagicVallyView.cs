/*
 * Runs the valley's lobby as a cycle of request, event and redraw. OnEnter draws what the model
 * already holds and then calls Prepare, which asks the server for fresh data; the answers come
 * back as events in HandleEventNotify, which redraws what they concern. OnUpdate moves the
 * countdowns once a second and calls Prepare again when the ranking closes. A fight is requested
 * in Challenge, but the screens change only in EnterFight, after the server has answered.
 */
using HotFix.Kestrav.Battle;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The valley's lobby: the boss who waits there, the keys to him, and who does the most damage today.</summary>
[UIView("MagicVally")]
public sealed partial class MagicVallyView : UIView, IUpdate
{
    private const int Key = 502;
    private const int DungeonEntry = 3;

    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly MagicVallyModel magicVallyModel = HotFixMode.GameModel.GetModel<MagicVallyModel>();
    private readonly BossLives lives;
    private readonly ValleyRanking ranking;
    private readonly Every secondTick = new(1);

    public MagicVallyView(SceneObject sceneObject) : base(sceneObject)
    {
        lives = new BossLives(sceneObject);
        ranking = new ValleyRanking(sceneObject);
        OnClick("ChallengeBtn", Challenge, "battle.wav");
        OnClick("MagicKeyAddIcon", BuyKey);
        OnClick("SweepBtn", static () => EXTool.TextTips("UnlockTip_Desc3"));
        OnClick("KeyadvImage", WatchForKey);
        OnClick("AdDisPlayBtn", WatchForMagina);
        OnClick("RewardBtnActive", magicVallyModel.SendMagicGetReward);
        OnClick("RewardInfoBtn", static () => HotFixMode.UI.Open<MagicRankRewardView>());
        OnClick("HelpBtn", static () => HotFixMode.UI.Open<MagicSoulRewardView>(false));
    }

    /// <summary>
    /// Read from the model at each use, so a new answer needs no handing over. While it is null,
    /// the methods that draw from it return early and leave the screen as it stands.
    /// </summary>
    private Msg_MagickaDataAck? magickData => magicVallyModel.magicServerData;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        EXTool.SetObjectIconTexture(Find<Image>("MagicKeyIcon"), Key);
        HotFixMode.Audio.PlayBackgroundMusic(SharedMusic.Map);
        // Shows the data of an earlier visit at once, if there is any, instead of waiting for the
        // answers that Prepare asks for.
        ShowMain();
        Prepare();
    }

    public override void OnExit()
    {
        base.OnExit();
        // Whoever goes back hears the main screen again.
        HotFixMode.UI.GetUIView<MainView>()?.OnResume();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            case UINotifyEvent.ReceiveMagicMainData:
                ShowMain();
                break;
            // The guard also reads the event's content. If that fails, no case matches and the
            // ranking on screen stays.
            case UINotifyEvent.ReceiveMagicRankingData when ViewNews.ReceiveMagicRankingData.TryRead(news, out var answer):
                ranking.Show(answer);
                break;
            case UINotifyEvent.ReceiveMagicRankingReward:
                ShowClaim();
                break;
            // These three change the keys or a video's waiting time, so the boss and the ranking
            // are left alone.
            case UINotifyEvent.MagicBuyKeySuccess or UINotifyEvent.MagicValleyKeyTimeData or UINotifyEvent.MagicAdsSuccess:
                ShowKeys();
                ShowVideos();
                break;
            case UINotifyEvent.MagicStartBattleAck:
                HotFixMode.Battle.ChangeBattle(BattleType.MagicVally, EnterFight);
                break;
            case UINotifyEvent.ResetAt12Point:
                Prepare();
                break;
        }
    }

    public void OnUpdate()
    {
        // Nothing below may run each frame: HasClosed expects to be asked once a second, and the
        // texts change no faster.
        if (!secondTick.HasPassed())
            return;
        ShowKeyTime();
        ShowVideos();
        // True once per reckoning. Prepare then fetches the new standing and calls BeginDay, which
        // keeps the ranking closed until a later BeginDay falls before the reckoning.
        if (ranking.HasClosed())
            Prepare();
    }

    private static void EnterFight()
    {
        HotFixMode.UI.RemoveUI<MainView>(isDestroy: false);
        HotFixMode.UI.RemoveUI<MagicVallyView>(isDestroy: false);
        HotFixMode.UI.Open<MagicVallyFightView>();
        HotFixMode.GameModel.GetModel<PlayerModel>().SubmitRoleData(DungeonEntry);
    }

    /// <summary>Asks how things stand: when the lobby opens, and when a day or its reckoning is over.</summary>
    private void Prepare()
    {
        magicVallyModel.SendMagicData();
        magicVallyModel.SendMagicRank();
        ranking.BeginDay();
        ShowClaim();
    }

    private void Challenge()
    {
        // Sent before the checks, so the guide hears of the press even when no data has arrived or
        // no key is left.
        GuideManager.SendGuideStepEvent(GuideStepConst.CLICK_MAGIC_VALLY_CHALLENGE);
        if (magickData is not { } data)
            return;
        // Without a key the player gets a tip and no request is sent. Otherwise the fight waits
        // for MagicStartBattleAck.
        if (data.times == 0)
            EXTool.TextTips("Magic_Vally_52");
        else
            magicVallyModel.SendMagicStartReq();
    }

    private void ShowMain()
    {
        if (magickData is not { } data)
            return;
        ShowKeys();
        ShowVideos();
        ShowClaim();
        SetText("TotalHurtNum", EXTool.GetBigLongNumber(data.totaldmg));
        int level = magicVallyModel.currentLevel;
        // A level without a row leaves the boss, his level and his reward as they were. What
        // doesn't depend on the row is therefore drawn before this point.
        if (!magicVallyModel.magicDataDic.TryGetValue(level, out var boss))
            return;
        lives.Show(level, boss.bossHp, magicVallyModel.boosLeftHp);
        SetText("MineLevelText", EXTool.Format("Magic_Vally_28", level));
        SetText("MineNumberText", EXTool.GetBigLongNumber(boss.rewardSoul));
    }

    private void ShowClaim()
    {
        bool isWaiting = magicVallyModel.IsRankRewardWaiting;
        Show("RewardBtnClick", isWaiting);
        Show("RewardBtnUnClick", !isWaiting);
    }
}
