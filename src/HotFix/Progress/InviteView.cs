/*
 * Shows how many friends the player has invited, opens the platform's sharing, and holds a list of
 * invitation rewards. The list is an InviteRewards page, a variant of the common activity page,
 * made in the constructor only if the model knows such an activity. The view passes its own enter,
 * exit and destroy calls on to that page.
 */
namespace HotFix.Kestrav;

using Framework = global::GameFramework.Kestrav.GlobalVariable;

/// <summary>Invites friends through the platform, and rewards the player for those who came.</summary>
[UIView("InviteView")]
public sealed class InviteView : UIView
{
    private readonly ActivitiesModel mActivitiesModel = HotFixMode.GameModel.GetModel<ActivitiesModel>();
    private readonly InviteRewards? rewards;

    public InviteView(SceneObject sceneObject) : base(sceneObject)
    {
        OnClick("invitebtn", OnClickInvite);
        if (mActivitiesModel.actLists.Find(static activity => activity.activityid == (uint)EActinvtyID.EAI_INVITE_REWARD) is { } actData)
            rewards = new InviteRewards(Find("CommonActivities")!, actData);
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        OnClickBeside("mask");
        // Comes before the text and the reward rows, which both use inviteCount.
        mActivitiesModel.ReadInvitedCount();
        SetText("inviteNum", EXTool.Format("InviteView_Text_9", mActivitiesModel.inviteCount));
        Show("CommonActivities", rewards is not null);
        rewards?.OnEnter();
    }

    public override void OnExit()
    {
        // The inner page is left before the view itself, and destroyed in the same order.
        rewards?.OnExit();
        base.OnExit();
    }

    public override void OnDestroy()
    {
        rewards?.OnDestroy();
        base.OnDestroy();
    }

    private static void OnClickInvite()
    {
        if (Framework.useSDK)
            Platform.Dispatch(Platform.SdkFuncID.ShareAppToFaceBook);
        else
            EXTool.TextTips("Information_46");
    }

    /// <summary>The rewards, each with how many of its friends have come.</summary>
    private sealed class InviteRewards(SceneObject page, ActivityData activity) : CommonActViewBase(page, activity)
    {
        /// <summary>
        /// Records of this kind carry 0 as common progress, so the line stays empty and each row
        /// shows its own count.
        /// </summary>
        protected override string GetProgressDesc(ActivityRecord record) => "";

        protected override void UpdateActItem(SceneObject item, ActivityRecord record, ActivityRow row)
        {
            base.UpdateActItem(item, record, row);
            // Limited to the goal: 8 friends for a goal of 5 read as 5 of 5, and 3 friends as 3 of
            // 5.
            EXTool.SetText(item, "count", EXTool.Format(row.IsClaimed ? "InviteView_btn_2" : "InviteView_btn_1", Math.Min(mActivitiesModel.inviteCount, row.Goal), row.Goal));
        }

        protected override void OnClickGo(ActivityRow row) => EXTool.TextTips("InviteView_Tips_1");
    }
}
