/*
 * Runs the lobby from the request on entry to the start of a fight. OnEnter only asks the server;
 * texts, cards and teams come when HandleEventNotify passes the answer to ShowData. A full answer
 * redraws everything and lets Receive bring in the teams, while the answer to a change of rival
 * redraws the rival alone; the model's sendChangePack tells the two apart. Buying, starting and
 * changing the rival likewise take effect only with the notice that comes back. These steps share
 * arenaOpenData and enemyList, and the ticket countdown alters the former between answers.
 */
using System.Globalization;
using HotFix.Kestrav.Battle;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>
/// The arena's lobby: the player's team and the rival's, what both have done, and the way into the fight. It is made anew for each visit.
/// The other parts of this class show the two sides and count tickets.
/// </summary>
[UIView("Arena")]
public sealed partial class ArenaView : UIView, IUpdate
{
    private const int DungeonEntry = 3;

    private readonly VipModel mVipModel = HotFixMode.GameModel.GetModel<VipModel>();
    private readonly PlayerModel mPlayerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly CompoundModel mCompoundModel = HotFixMode.GameModel.GetModel<CompoundModel>();
    private readonly ArtifactModel mArtifactModel = HotFixMode.GameModel.GetModel<ArtifactModel>();
    private readonly ArenaModel mArenaModel = HotFixMode.GameModel.GetModel<ArenaModel>();
    private readonly SceneObject top;
    private readonly SceneObject middleBottom;
    private readonly ClickPause startPause = new(1);
    private readonly ClickPause changePause = new(0.5);
    private Msg_ArenaOpenAck arenaOpenData = new();
    /// <summary>
    /// Set once and never cleared, so a later full answer, such as the one after midnight, does not
    /// load the player's team again.
    /// </summary>
    private bool isOwnTeamThere;

    public ArenaView(SceneObject sceneObject) : base(sceneObject)
    {
        top = Find("top")!;
        middleBottom = Find("middleBottom")!;
        // MakeRows searches in middleBottom, which therefore has to be set first. The order must
        // fit Own = 0 and Enemy = 1.
        rows = [MakeRows("owner"), MakeRows("enemy")];
        var buttons = Find("btns");
        OnClick(EXTool.GetReferceKey(buttons, "1"), static () => HotFixMode.UI.Open<ArenaRankingView>());
        OnClick(EXTool.GetReferceKey(buttons, "2"), static () => HotFixMode.UI.Open<ArenaRecentrecordView>());
        OnClick(EXTool.GetReferceKey(buttons, "3"), static () => HotFixMode.UI.Open<ArenaRewardView>());
        OnClick(EXTool.GetReferceKey(buttons, "4"), static () => HotFixMode.UI.Open<ArenaRulesView>());
        OnClick("honorPointBtn", static () => JumpFunction.ToTarget(JumpFunction.JumpTarget.ExchangeMallView, 0).Forget());
        OnClick(EXTool.GetReferceKey(top, "Option"), static () => HotFixMode.UI.Open<MainSetView>());
        OnClick(EXTool.GetReferceKey(middleBottom, "startBtn"), OnClickStartBattle);
        OnClick(EXTool.GetReferceKey(EXTool.GetReferceKey(middleBottom, "vs"), "buyBg"), OnClickBuy);
        OnClick(EXTool.GetReferceKey(EXTool.GetReferceKey(middleBottom, "changeEnemy"), "btn"), OnClickChangeEnemy);
    }

    /// <summary>The rival's devils.</summary>
    public List<DevilData> enemyList { get; private set; } = [];

    /// <summary>
    /// Looked up at each use, since the battle can change while a task waits. It is null in any
    /// other kind of battle, and the calls on it then do nothing.
    /// </summary>
    private static ArenaBattle? Lobby => HotFixMode.Battle.GetCurrentBattle() as ArenaBattle;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        ShowAmount(Find<Text>("honorNum"), CoinEnum.HonorScore);
        mArenaModel.SendArenaOpenUI();
        HotFixMode.Audio.PlayBackgroundMusic(SharedMusic.Map);
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            case UINotifyEvent.ArenaOpenUIData:
                ShowData(mArenaModel.arenaOpenData!);
                break;
            case UINotifyEvent.ArenaBuy:
                CountBought();
                break;
            case UINotifyEvent.ArenaStart:
                HotFixMode.Battle.ChangeBattle(BattleType.Arena, BeginFight);
                break;
            case UINotifyEvent.ResetAt12Point:
                AskAnew();
                break;
        }
    }

    protected override void OnClickClose(SceneObject go)
    {
        // A flag left standing would make the first answer of the next visit count as a mere
        // change of rival, and most of the new view would stay unfilled.
        mArenaModel.sendChangePack = false;
        JumpFunction.ToTarget(JumpFunction.JumpTarget.MainView, 0).Forget();
    }

    private void ShowData(Msg_ArenaOpenAck data)
    {
        arenaOpenData = data;
        // Read and cleared together, so that the flag applies to this answer alone.
        bool isOnlyRival = mArenaModel.sendChangePack;
        mArenaModel.sendChangePack = false;
        if (data.targetid == 0)
        {
            EXTool.TextTips("Arena_Desc46");
            OnClickClose(sceneObject);
            return;
        }
        if (isOnlyRival)
        {
            ShowEnemyInfo();
            ShowDevil(Enemy);
            Lobby?.LoadEnemy(enemyList).Forget();
            return;
        }
        InitTops();
        InitMidBottom();
        top.SetActive(true);
        middleBottom.SetActive(true);
        Receive().Forget();
    }

    /// <summary>Lets both teams in, and tells between them what the last week has brought.</summary>
    private async Task Receive()
    {
        EXTool.OpenMask();
        // The mask has to close on each way out, also when Wait returns false or the news throws;
        // a return from here skips the rival's team as well.
        try
        {
            if (!isOwnTeamThere)
                Lobby?.LoadOwner().Forget();
            isOwnTeamThere = true;
            if (!await Wait(500))
                return;
            await ArenaNews.Show(arenaOpenData);
        }
        finally
        {
            EXTool.CloseMask();
        }
        // The view may have been closed while the news was shown. As enemyList is read only now, a
        // rival exchanged in the meantime is the one that comes in.
        if (!isClose)
            Lobby?.LoadEnemy(enemyList).Forget();
    }

    private void InitTops()
    {
        var badges = EXTool.GetReferceKey(top, "rank");
        for (int i = 0; i < arenaOpenData.gradenums.Length; i++)
        {
            var badge = EXTool.GetReferceKey(badges, i.ToString(CultureInfo.InvariantCulture));
            // Badges count from 0 and grades from 1: grade 2 lights badge "1", and the others show
            // their gray pair.
            bool isOwn = arenaOpenData.grade == i + 1;
            foreach (string key in (string[])["rankBg", "ranking"])
            {
                EXTool.TrySetActive(EXTool.GetReferceKey(badge, key), isOwn);
                EXTool.TrySetActive(EXTool.GetReferceKey(badge, key + "Gray"), !isOwn);
            }
            EXTool.SetText(badge, isOwn ? "ranking" : "rankingGray", EXTool.Format("Arena_Desc17", arenaOpenData.gradenums[i]));
            ArenaWidgets.ShowDivision(badge, (uint)i + 1, "rankLevelBg");
        }
    }

    private void InitMidBottom()
    {
        // Not awaited, so the texts below do not wait for the components to load.
        LoadComponent().Forget();
        ShowGroup();
        ShowOwnerInfo();
        ShowEnemyInfo();
        ShowDevil(Own);
        ShowDevil(Enemy);
        ShowVS();
        ShowStartBtn();
        ShowRewardInfo();
        ShowChangeEnemy();
        ShowPromotionTips();
    }

    private async Task LoadComponent()
    {
        await LoadUIComponent(UIComponentEnum.BattleControllerCom, EXTool.GetReferceKey(middleBottom, "AutoController")!);
        // The view can close while the first component loads; the second is then left out.
        if (!isClose)
            await LoadUIComponent(UIComponentEnum.GoodsCom, EXTool.GetReferceKey(middleBottom, "Goods")!);
    }

    private void ShowGroup()
    {
        var title = EXTool.GetReferceKey(middleBottom, "titleBg");
        EXTool.SetText(title, "math", ArenaWidgets.GetLevelName(arenaOpenData.grade));
        EXTool.SetText(title, "group", EXTool.Format("Arena_Desc21", arenaOpenData.num));
        ArenaWidgets.ShowDivision(title, arenaOpenData.grade);
    }

    private void ShowRewardInfo()
    {
        var reward = EXTool.GetReferceKey(EXTool.GetReferceKey(middleBottom, "rewardInfo"), "reward");
        if (mArenaModel.arenaLevelList.Find(row => row.level == arenaOpenData.grade) is not { } level)
            return;
        // Ids and amounts are read side by side, so each id needs an amount at the same index.
        // ShowReward hides a slot whose id is not positive or whose amount is below 1.
        for (int i = 0; i < level.fight_object_ids.Length; i++)
            ArenaWidgets.ShowReward(EXTool.GetReferceKey(reward, i.ToString(CultureInfo.InvariantCulture)), level.fight_object_ids[i], level.fight_object_amounts[i]);
    }

    private void ShowChangeEnemy()
    {
        var change = EXTool.GetReferceKey(middleBottom, "changeEnemy");
        EXTool.SetObjectIconTexture(EXTool.GetReferceKey<Image>(change, "coin"), (int)CoinEnum.Diamond);
        EXTool.SetText(change, "num", mPlayerModel.defaultParam[GameParameter.OpponentPrice].ToString(CultureInfo.InvariantCulture));
    }

    private void AskAnew()
    {
        // With the flag cleared, ShowData takes the coming answer as a full one, even if a change
        // of rival was still under way.
        mArenaModel.sendChangePack = false;
        mArenaModel.SendArenaOpenUI();
    }

    private void OnClickStartBattle()
    {
        // The pause is asked last, so a click that only brings up a tip does not touch it.
        if (arenaOpenData.times == 0)
            EXTool.TextTips("Arena_Desc38");
        else if (enemyList.Count == 0)
            EXTool.TextTips("Arena_Desc46");
        else if (startPause.IsOver())
        {
            mArenaModel.SendArenaStart();
            HotFixMode.Audio.PlayUISound("battle.wav");
        }
    }

    private void OnClickChangeEnemy()
    {
        // The price is the same parameter that ShowChangeEnemy displays. A true result from
        // OpenGetWayView stops the request, and a click within the pause does not even get that
        // far.
        if (changePause.IsOver() && !EXTool.OpenGetWayView((int)CoinEnum.Diamond, mPlayerModel.defaultParam[GameParameter.OpponentPrice]))
            mArenaModel.SendArenaChange();
    }

    private void BeginFight()
    {
        // Taken before the view that owns the list is destroyed, then handed to the fight's view
        // as its parameter.
        var rivals = enemyList;
        HotFixMode.UI.RemoveUI<ArenaView>(isDestroy: true);
        HotFixMode.UI.Open<ArenaFightView>(rivals);
        mPlayerModel.SubmitRoleData(DungeonEntry);
    }
}
