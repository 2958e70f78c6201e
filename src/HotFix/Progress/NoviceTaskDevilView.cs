/*
 * Hands out the reward at the end of a novice stage. The stage is fixed in the constructor and
 * selects the panel, the texts and the chest position. In the stage with a choice, ShowDevils
 * fills the cards and a click on one brings up the claim button; in the others the button depends
 * on Obstacle alone. Claim locks the view, sends the request, and leaves the rest to
 * HandleEventNotify, which removes the view on success or unlocks it on refusal.
 */
using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The reward at the end of a novice stage: in the second one the player chooses a devil, in the others a crate is opened.</summary>
[UIView("NoviceTask")]
public sealed class NoviceTaskDevilView : UIView
{
    private const int RattleTime = 1500;
    private const int Choices = 4;

    private readonly TaskModel mTaskModel = HotFixMode.GameModel.GetModel<TaskModel>();
    private readonly PlayerModel mPlayerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    /// <summary>
    /// A devil's index here is also the key of his card and the value of lastSelectIndex, so the
    /// order must not change.
    /// </summary>
    private readonly List<DevilData> devilDataList = [];
    private readonly int curStage;
    private readonly SceneObject panel;

    /// <summary>The chosen devil; -1 for none.</summary>
    private int lastSelectIndex = -1;

    /// <summary>False while a claim is on its way.</summary>
    private bool canClickClose = true;

    public NoviceTaskDevilView(SceneObject sceneObject) : base(sceneObject)
    {
        // A stage of 0 or less counts as the first, so that a panel is looked up under a number
        // from 1 on.
        curStage = Math.Max(1, mTaskModel.noviceTaskStage);
        panel = Find(FormattableString.Invariant($"stage{curStage}"))!;
        OnClick(EXTool.GetReferceKey(panel, "receive"), () => Claim().Forget());
        OnClick(EXTool.GetReferceKey(panel, "cannot"), OnClickCanNot);
    }

    /// <summary>
    /// Chests are counted through all stages, and this is the last one of the current stage: stage
    /// 2 gives twice the number of chests in a stage.
    /// </summary>
    private int Position => curStage * TaskModel.NoviceChests;

    /// <summary>Why the reward can't be claimed yet, or null.</summary>
    private string? Obstacle => !mTaskModel.noviceTaskAllFinished ? "Novice_Task_11" : !mTaskModel.noviceRewardAllReceived ? "Novice_Task_12" : null;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        OnClickBeside("mask");
        openWithAni(OpenAnimationEnum.Scale);
        for (int i = 1; i <= TaskModel.NoviceStages; i++)
            Show(FormattableString.Invariant($"stage{i}"), i == curStage);
        NoviceTaskView.ShowOnly(Find("lihui"), curStage);
        EXTool.SetText(Find("Win"), "title", NoviceTaskView.GetStageText("Novice_Task_Prize_", curStage));
        SetText("Text", HotFixMode.Localization.Get(curStage switch { TaskModel.StageWithChoice => "Novice_Task_8", 3 or 5 => "Novice_Task_24", _ => "Novice_Task_23" }));
        ShowFill();
        // The buttons are left alone here, because Claim needs a chosen devil; OnClickDevilItem
        // shows them.
        if (curStage == TaskModel.StageWithChoice)
            ShowDevils().Forget();
        else
            ShowButtons(Obstacle is null);
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        switch ((arg as UINotifyEventArg)?.notifyEvnet)
        {
            // The stage's task view goes too, since its reward is now paid. The lock needs no
            // reset, as this view is removed with it.
            case UINotifyEvent.TaskActiveReward:
                HotFixMode.UI.RemoveUI<NoviceTaskView>(isDestroy: true);
                HotFixMode.UI.RemoveUI(this, isDestroy: true);
                break;

            // Refused, or the line broke before the answer: the player may try again.
            case UINotifyEvent.TaskActiveRefused or UINotifyEvent.FlushTask:
                canClickClose = true;
                // Claim may have switched this effect on, so it is taken back for the next try.
                EXTool.TrySetActive(EXTool.GetReferceKey(panel, "recveff"), false);
                break;
        }
    }

    protected override void OnClickClose(SceneObject go)
    {
        // Closing is ignored during a claim, so the view is still there for the answer.
        if (canClickClose)
            base.OnClickClose(go);
    }

    private void ShowFill()
    {
        // The model counts points over all stages, so those of earlier stages are taken off both
        // numbers. With 100 points a stage, stage 3 starts at 200: 250 of 300 then show as 50/100,
        // half the bar.
        int before = TaskModel.PointsOfNoviceStage * (curStage - 1);
        // Needs the task data to be loaded before the view is entered.
        int done = mTaskModel.taskData!.noviceActive - before;
        int all = mTaskModel.noviceTaskTotalActive - before;
        SetText("progresslabel", FormattableString.Invariant($"{HotFixMode.Localization.Get("Novice_Task_9")}{done}/{all}"));
        Find<UISlicedFilledImage>("progressfill").fillAmount = all > 0 ? done / (float)all : 0;
    }

    private void ShowButtons(bool isReady)
    {
        EXTool.TrySetActive(EXTool.GetReferceKey(panel, "receive"), isReady);
        EXTool.TrySetActive(EXTool.GetReferceKey(panel, "cannot"), !isReady);
    }

    /// <summary>What the stage may bring.</summary>
    private List<DropShowConfig> GetCandidates() =>
        mTaskModel.GetNoviceReward(Position) is { } reward ? mPlayerModel.dropShowList.FindAll(row => row.drop_id == reward.box_id) : [];

    /// <summary>Shows the devils to choose from, one a frame.</summary>
    private async Task ShowDevils()
    {
        var items = EXTool.GetReferceKey(panel, "items");
        foreach (var candidate in GetCandidates().Take(Choices))
        {
            // A variable of its own for each round, so that every card's click keeps its own
            // index.
            int index = devilDataList.Count;
            var devil = new DevilData { item = new HeroItem { heroid = candidate.object_id } };
            devil.Init();
            devilDataList.Add(devil);
            var card = EXTool.GetReferceKey(items, index.ToString(CultureInfo.InvariantCulture));
            EXTool.ShowDevilItem(card, devil);
            EXTool.TrySetActive(EXTool.GetReferceKey(card, "GoldLevel"), false);
            OnClick(card, () => OnClickDevilItem(index));
            EXTool.TrySetActive(card, true);
            // When the wait gives false, the remaining cards are not filled.
            if (!await Wait(1))
                return;
        }
    }

    private void OnClickDevilItem(int index)
    {
        // A second click on the same card does nothing, so the animation isn't started again.
        if (index == lastSelectIndex)
            return;
        lastSelectIndex = index;
        var items = EXTool.GetReferceKey(panel, "items");
        var card = EXTool.GetReferceKey(items, index.ToString(CultureInfo.InvariantCulture))!;
        var marker = EXTool.GetReferceKey(items, "select")!;
        // Local positions only match while the marker and the card have the same parent.
        marker.Transform.LocalPosition = card.Transform.LocalPosition;
        marker.SetActive(true);
        EXTool.SkeletonAnimationCut(EXTool.GetReferceKey<SkeletonGraphic>(card, "ItemIcon"), "win", "idle");

        var skill = EXTool.GetReferceKey(panel, "skillattr");
        SkillPanel.Show(skill, devilDataList[index]);
        // His skill has no level yet.
        EXTool.SetText(skill, "skillname", HotFixMode.Localization.Get(HotFixMode.GameModel.GetModel<SkillModel>().GetSkillConfigData(devilDataList[index].config.skillID)?.name ?? ""));
        EXTool.TrySetActive(skill, true);
        EXTool.TrySetActive(EXTool.GetReferceKey(panel, "hint"), false);
        // Shows the claim button even if an obstacle remains; Claim checks for that and names the
        // reason.
        ShowButtons(true);
    }

    private void OnClickCanNot()
    {
        // In this stage the blocked button means that no devil is chosen yet, whatever else may be
        // missing.
        if (curStage == TaskModel.StageWithChoice)
            EXTool.TextTips("Devil_Decom_4");
        else if (Obstacle is { } reason)
            EXTool.TextTips(reason);
    }

    private async Task Claim()
    {
        if (!canClickClose)
            return;
        if (Obstacle is { } reason)
        {
            EXTool.TextTips(reason);
            return;
        }
        var candidates = GetCandidates();
        // Leaves before the lock is set, because without a request no answer would come to lift
        // it.
        if (candidates.Count == 0)
            return;
        // Set before the first wait, so that a second click during the rattling can't send another
        // claim.
        canClickClose = false;
        // The choice stage sends the id of the selected devil. Elsewhere one candidate is drawn
        // with equal chance: Next gives 0 up to the count less one, so the index fits.
        int choice = curStage == TaskModel.StageWithChoice ? devilDataList[lastSelectIndex].id : candidates[Random.Shared.Next(candidates.Count)].object_id;
        if (curStage != TaskModel.StageWithChoice)
        {
            EXTool.TrySetActive(EXTool.GetReferceKey(panel, "recveff"), true);
            Find("lihui")?.Find(curStage.ToString(CultureInfo.InvariantCulture))?.GetComponent<ClipAnimation>()?.Play("rattle");
            HotFixMode.Audio.PlayUISound("xiangzi.wav");
            if (!await Wait(RattleTime))
                return;
        }
        // Sent only after the rattling, because a successful answer removes the view and would cut
        // the animation short.
        mTaskModel.SendTaskActive((int)ETaskType.ETT_NEWER, Position, choice, false);
    }
}
