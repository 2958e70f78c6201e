namespace HotFix.Kestrav;

/// <summary>
/// The page of an activity: how far the player is, and a list of goals with their rewards. What can be claimed stands first, what was
/// claimed last. Kinds that show or do more than this have a class of their own.
/// </summary>
public class CommonActViewBase : SubUIView
{
    /// <summary>So many rewards have room in a row.</summary>
    public const int MostRewards = 4;

    protected readonly ActivitiesModel mActivitiesModel = HotFixMode.GameModel.GetModel<ActivitiesModel>();
    protected readonly PlayerModel mPlayerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly UICircularScrollView scrollView;
    private readonly ClickPause getBtnPause = new(0.5);
    private List<ActivityRow> rows = [];

    public CommonActViewBase(SceneObject page, ActivityData activity)
    {
        sceneObject = page;
        actData = activity;
        scrollView = Find<UICircularScrollView>("Scroll View");
        scrollView.Init(ShowActItem);
    }

    protected ActivityData actData { get; }

    protected EActinvtyID Kind => (EActinvtyID)actData.activityid;

    /// <summary>Makes the page of an activity's kind; null for a kind that this game doesn't know.</summary>
    /// <param name="clone">Makes the objects of the page from the template under that key.</param>
    public static CommonActViewBase? Create(ActivityData activity, Func<string, SceneObject> clone) => (EActinvtyID)activity.activityid switch
    {
        EActinvtyID.EAI_EXPEND_SUM => new ActExpendSum(clone("CommonActivities"), activity),
        EActinvtyID.EAI_CHARGE_FUND => new ActChargeFund(clone("ChargeFundActivities"), activity),
        >= EActinvtyID.EAI_LOGIN_SUM and <= EActinvtyID.EAI_SPRINT_STAGE => new CommonActViewBase(clone("CommonActivities"), activity),
        _ => null,
    };

    /// <summary>Shows what is known, and asks for news.</summary>
    public override void OnEnter(params object?[] param)
    {
        base.OnEnter(param);
        OnStart();
        mActivitiesModel.SendActData(actData.activityid, actData.subid);
    }

    public override void OnRefresh(params object?[] param)
    {
        base.OnRefresh(param);
        OnStart();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is UINotifyEventArg news && news.notifyEvnet == ActivitiesModel.NewsOf(Kind))
            OnStart();
    }

    private void OnStart()
    {
        if (mActivitiesModel.FindRecord(Kind, actData.subid) is not { } record)
            return;
        rows = Sort(record);
        scrollView.ShowList(rows.Count);
        SetText("progressText", GetProgressDesc(record));
        Show(record);
    }

    /// <summary>The order of the rows.</summary>
    protected virtual List<ActivityRow> Sort(ActivityRecord record) =>
        [.. record.Rows.OrderByDescending(row => mActivitiesModel.GetState(record, row)).ThenBy(static row => row.Key)];

    /// <summary>Shows what the page has beside the list.</summary>
    protected virtual void Show(ActivityRecord record) { }

    protected virtual string GetProgressDesc(ActivityRecord record) =>
        EXTool.Format(FormattableString.Invariant($"Activities_Progress{actData.activityid}"), EXTool.GetBigLongNumber(record.Progress));

    /// <summary>Shows how a row stands, and binds its buttons.</summary>
    protected virtual void UpdateActItem(SceneObject item, ActivityRecord record, ActivityRow row)
    {
        var state = mActivitiesModel.GetState(record, row);
        EXTool.SetText(item, "title", row.Title);
        EXTool.TrySetActive(EXTool.GetReferceKey(item, "received"), state == ActivityRowState.Received);
        EXTool.TrySetActive(EXTool.GetReferceKey(item, "get"), state == ActivityRowState.Ready);
        EXTool.TrySetActive(EXTool.GetReferceKey(item, "go"), state == ActivityRowState.InProgress);
        // The next day comes only tomorrow.
        if (row.Target == JumpFunction.JumpTarget.SigninView)
            ButtonFace.Show(EXTool.GetReferceKey(item, "go"), "blue", !HotFixMode.GameModel.GetModel<SigninModel>().IsDone);
        OnClick(EXTool.GetReferceKey(item, "get"), () => OnClickGet(record, row));
        OnClick(EXTool.GetReferceKey(item, "go"), () => OnClickGo(row));
    }

    protected virtual void OnClickGo(ActivityRow row) => JumpFunction.ToTarget(row.Target, 0).Forget();

    private void OnClickGet(ActivityRecord record, ActivityRow row)
    {
        if (!getBtnPause.IsOver())
            return;
        mActivitiesModel.Claim(record, row);
    }

    private void ShowActItem(SceneObject item, int index)
    {
        if (rows.ElementAtOrDefault(index) is not { } row || mActivitiesModel.FindRecord(Kind, actData.subid) is not { } record)
            return;
        UpdateActItem(item, record, row);
        var cells = new RowCopies(EXTool.GetReferceKey(item, "item")!);
        cells.HideAll();
        foreach (var (i, reward) in row.Rewards.Take(MostRewards).Index())
        {
            var cell = cells.Show(i);
            EXTool.ShowActRewardItem(cell, reward);
            OnClick(cell, () => EXTool.PushItemExplainView(reward.ItemID, false));
        }
    }
}
