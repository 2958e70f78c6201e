/*
 * Lists the applications held in the guild's data and passes each decision to the model. A click
 * removes no row here: the count and the rows are read anew from the model when a GuildData
 * notification arrives.
 */
namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>Who would like to come into the guild, for its leaders to decide.</summary>
[UIView("Guild")]
public sealed class GuildPutInView : UIView
{
    private const uint Accept = 0;
    private const uint Refuse = 1;
    private const uint RefuseAll = 2;

    private readonly GuildModel guildModel = HotFixMode.GameModel.GetModel<GuildModel>();
    private readonly UICircularScrollView scrollView;

    /// <summary>The next one moves up; the second half of a double click isn't meant for him.</summary>
    private readonly ClickPause pause = new(0.4);

    public GuildPutInView(SceneObject sceneObject) : base(sceneObject)
    {
        scrollView = Find<UICircularScrollView>("Scroll View");
        scrollView.Init(FillRow);
        // Refusing all names no single applicant, so the role is 0; this button doesn't go through
        // the pause.
        OnClick("AKeyRefuseBtn", () => guildModel.SendGuildExamine(0, RefuseAll));
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        ShowApplications();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is UINotifyEventArg { notifyEvnet: UINotifyEvent.GuildData })
            ShowApplications();
    }

    private void ShowApplications()
    {
        scrollView.ShowList(guildModel.guildData.lists.Count);
        Show("nobody", guildModel.guildData.lists.Count == 0);
    }

    private void FillRow(SceneObject row, int index)
    {
        var application = guildModel.guildData.lists[index];
        EXTool.SetText(row, "name", FormattableString.Invariant($"Lv.{application.level}{application.name}"));
        // The handlers capture the application and not the index, so a click still concerns the
        // role shown in the row when the list has been replaced since.
        OnClick(EXTool.GetReferceKey(row, "Consentbtn"), () => Decide(application.roleid, Accept));
        OnClick(EXTool.GetReferceKey(row, "RefuseBtn"), () => Decide(application.roleid, Refuse));
    }

    private void Decide(ulong role, uint decision)
    {
        // A click during the pause is dropped, not kept for later. All rows and both buttons share
        // the one pause.
        if (pause.IsOver())
            guildModel.SendGuildExamine(role, decision);
    }
}
