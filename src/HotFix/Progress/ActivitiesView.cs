/*
 * Lists the running activities as tabs and shows the chosen one's dates, rules and page. OnEnter
 * builds at once from the list the model already has, then asks for a fresh one, whose arrival
 * comes back through HandleEventNotify to TakeList. That rebuilds the tabs when activities or
 * their places differ, and otherwise just rewrites texts. The tabs, actList and the pages of the
 * TabGroup share one index, while Place points into the model's longer list and picks the badge.
 * Badges are moved between a parking node and the tabs, so Build must take them off before it
 * destroys the old tabs.
 */
using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The window of all that is on for a while: a tab for each activity, what it is about, and its page. Invitations have a window of their own.</summary>
[UIView("Activities")]
public sealed class ActivitiesView : UIView, IUpdate
{
    /// <summary>For so many seconds an activity is new.</summary>
    private const long NewTime = (3 * 24 * 3600) - 1;

    private const float tabClickInterval = 0.5f;

    private readonly ActivitiesModel mActivitiesModel = HotFixMode.GameModel.GetModel<ActivitiesModel>();
    private readonly PlayerModel mPlayerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly SceneObject tabitem;
    private readonly Every minute = new(60);

    /// <summary>The activities with a tab, and the place of each in the model's list, which its badge is named by.</summary>
    private List<(int Place, ActivityData Activity)> actList = [];

    /// <summary>
    /// Parallel to actList: the same length and order, which the Zip calls and CreatePage count on.
    /// </summary>
    private List<SceneObject> tabs = [];
    private TabGroup? pages;

    public ActivitiesView(SceneObject sceneObject) : base(sceneObject) => tabitem = Find("tabitem")!;

    /// <summary>
    /// Null before the first Build and while no tab is selected, so callers must check.
    /// </summary>
    private ActivityData? Current => pages is null || pages.Selected < 0 ? null : actList[pages.Selected].Activity;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        OnClickBeside("mask");
        Build();
        mActivitiesModel.SendActList(false);
    }

    public void OnUpdate()
    {
        // Remaining times are shown in minutes at the finest, so one redraw a minute keeps them
        // and the "new" marks current.
        if (minute.HasPassed())
            ShowTabs();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            case UINotifyEvent.ActList:
                TakeList();
                break;
            case UINotifyEvent.ActExpendSum:
                // The record with the spent item can arrive after the explanation was drawn, so
                // that part is drawn again.
                ShowSpentItem();
                break;
            case UINotifyEvent.ResetAt12Point:
                // A new day starts the window from scratch; destroying it first makes Open build a
                // fresh one.
                HotFixMode.UI.RemoveUI(this, isDestroy: true);
                HotFixMode.UI.Open<ActivitiesView>();
                break;
        }
    }

    /// <summary>
    /// Numbering comes before filtering, so Place stays the position in the full list: with
    /// invitations second of four, the tabs get places 0, 2 and 3.
    /// </summary>
    private static List<(int Place, ActivityData Activity)> FindWithTab(List<ActivityData> list) =>
        [.. list.Index().Where(static entry => entry.Item.activityid != (uint)EActinvtyID.EAI_INVITE_REWARD)];

    /// <summary>New dates and texts of the same activities leave the pages as they are.</summary>
    private void TakeList()
    {
        var before = actList;
        actList = FindWithTab(mActivitiesModel.actLists);
        // Place is part of the comparison because a shifted activity needs another badge, even if
        // the tabs themselves look the same.
        if (!actList.Select(Name).SequenceEqual(before.Select(Name)))
        {
            Build();
            return;
        }
        ShowTabs();
        UpdateActExplain();

        static (int, uint, uint) Name((int Place, ActivityData Activity) entry) => (entry.Place, entry.Activity.activityid, entry.Activity.subid);
    }

    private void Build()
    {
        pages?.OnDestroy();
        // The badges outlive the tabs on which they sit.
        foreach (string badge in mActivitiesModel.activitiesTabRed)
            GetBadge(badge).SetParent(Find("badges"));
        foreach (var tab in tabs)
            tab.DestroyNow();

        actList = FindWithTab(mActivitiesModel.actLists);
        tabs = [.. actList.Select(entry => EXTool.Clone(tabitem, entry.Place, show: false))];
        tabitem.SetActive(false);
        // Selecting a tab redraws the explanation through this callback, so Build doesn't call
        // ShowExplain itself.
        pages = new TabGroup(this, tabs, CreatePage, tabClickInterval) { Selecting = _ => ShowExplain() };
        ShowTabs();
        Show("nothing", tabs.Count == 0);
        Show("activitiesExplain", tabs.Count > 0);
        pages.Select(0);
        ShowTabRed();
    }

    /// <summary>
    /// The node is named by what follows the last dot of the path; a path without a dot is used
    /// whole, as -1 + 1 is 0.
    /// </summary>
    private SceneObject GetBadge(string path) => Find(path[(path.LastIndexOf('.') + 1)..])!;

    private void ShowTabRed()
    {
        // Places from 8 on find no badge and their tabs go without.
        foreach (var (tab, (place, _)) in tabs.Zip(actList))
            if (mActivitiesModel.activitiesTabRed.ElementAtOrDefault(place) is { } badge)
                GetBadge(badge).SetParent(tab);
        foreach (string badge in mActivitiesModel.activitiesTabRed)
            HotFixMode.UI.RedPoint.UpdateUIRedPoint(badge);
    }

    private void ShowTabs()
    {
        long now = mPlayerModel.ServerNowTime;
        foreach (var (tab, (_, activity)) in tabs.Zip(actList))
        {
            EXTool.SetText(tab, "name", activity.name);
            EXTool.SetText(tab, "nameOn", activity.name);
            EXTool.SetText(tab, "time", GetTimeText(activity.endtime - now));
            // Three days less a second: at 259199 seconds after the start the mark still shows, at
            // 259200 it is gone. A start that lies ahead gives a negative age and counts as new.
            EXTool.TrySetActive(EXTool.GetReferceKey(tab, "new"), now - activity.starttime <= NewTime);
        }
    }

    /// <summary>
    /// From a day up it tells days and hours, below that hours and minutes. 90061 seconds give 1
    /// day and 1 hour; 30 seconds give 0 hours and 1 minute, as does a time that has run out,
    /// because minutes are never shown as 0.
    /// </summary>
    private static string GetTimeText(long seconds)
    {
        var left = TimeSpan.FromSeconds(Math.Max(0, seconds));
        return left.Days > 0 ? EXTool.Format("Activities_Desc1", left.Days, left.Hours) : EXTool.Format("Activities_Desc10", left.Hours, Math.Max(1, left.Minutes));
    }

    /// <summary>
    /// The index is looked up in actList when the page is made, so a replaced list must keep the
    /// order of the tabs, which TakeList checks.
    /// </summary>
    private CommonActViewBase? CreatePage(int index) => CommonActViewBase.Create(actList[index].Activity, template => EXTool.Clone(Find(template)!, actList[index].Place, show: false));

    private void ShowExplain()
    {
        UpdateActExplain();
        // It springs into sight anew.
        Show("activitiesExplain", false);
        Show("activitiesExplain", true);
    }

    private void UpdateActExplain()
    {
        if (Current is not { } activity)
            return;
        // An icon that is no number leaves the picture as it was.
        if (int.TryParse(activity.icon, CultureInfo.InvariantCulture, out int picture))
            EXTool.SetActivitiesTexture(Find<Image>("bg"), picture);
        // The text takes ten values, five for the start and then five for the end.
        SetText("timedesc", EXTool.Format("Activities_Desc2", [.. GetDate(activity.starttime), .. GetDate(activity.endtime)]));
        SetText("ruledesc", activity.rule);
        SetText("desc1", activity.describe1);
        SetText("desc2", activity.describe2);
        ShowSpentItem();
    }

    private static object[] GetDate(uint seconds)
    {
        var time = EXTool.GetServerNowTime(seconds);
        // Minutes are padded as text, so that five past nine reads 9:05 and not 9:5.
        return [time.Year, time.Month, time.Day, time.Hour, time.Minute.ToString("00", CultureInfo.InvariantCulture)];
    }

    /// <summary>An activity about spending shows what.</summary>
    private void ShowSpentItem()
    {
        // The first row speaks for the activity. Without a record, a row or a known item the
        // result is null, and name and icon are hidden.
        var item = Current is { activityid: (uint)EActinvtyID.EAI_EXPEND_SUM } activity
            && mActivitiesModel.FindRecord(EActinvtyID.EAI_EXPEND_SUM, activity.subid) is { Rows: [var first, ..] } ? mPlayerModel.GetTypeObjectConfigByID(first.Counted) : null;
        Show("objname", item is not null);
        Show("objicon", item is not null);
        if (item is null)
            return;
        SetText("objname", EXTool.GetObjectName(item));
        // The icon is set without waiting for it; the name is there already.
        EXTool.SetObjectIconTexture(Find<Image>("objicon"), item.icon).Forget();
    }
}
