/*
 * Shows the chest's level and progress, the time left, the two entry settings and a list of past
 * events. Ask requests the records, and the rows are filled when the GuildRecordData notification
 * arrives. ShowGuild redraws what comes from the guild's data, while ShowTimes brings just the
 * time left and the ages of the records up to date. Managers can swap the settings for an editor,
 * whose values go out through GuildModel.
 */
namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The guild's chest, who may come in, and what happened lately.</summary>
internal sealed class GuildInfoView : GuildPage
{
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly UICircularScrollView scrollView;
    private readonly GuildSwitches switches;
    private List<GuildRecordData> records = [];

    public GuildInfoView(SceneObject page) : base(page, RedPointConst.InfoSign)
    {
        scrollView = Find<UICircularScrollView>("Scroll View");
        scrollView.Init(FillRecord);
        switches = new GuildSwitches(Find<Toggle>("hidetoggle"), Find<Toggle>("Autotoggle"));
        OnClick("PutInbtn", static () => HotFixMode.UI.Open<GuildPutInView>());
        OnClick("Boxicon", static () => HotFixMode.UI.Open<GuildBoxView>());
        OnClick("AlterBtn", OnClickAlter);
        OnClick("AffirmBtn", OnClickAffirm);
    }

    public override void OnRefresh(params object?[] param)
    {
        // A refresh drops an unfinished change, so the page comes back with the settings and not
        // the editor.
        ShowSettings(false);
        base.OnRefresh(param);
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        base.HandleEventNotify(sender, arg);
        if (arg is not UINotifyEventArg { notifyEvnet: UINotifyEvent.GuildRecordData })
            return;
        // FillRecord reads this list by index, so it is replaced before ShowList gets the matching
        // count.
        records = guildModel.guildRecordDatas;
        scrollView.ShowList(records.Count);
    }

    /// <summary>The time until the chest is shared out, on the night to Monday.</summary>
    public static string DescribeTimeLeft(DateTime now) => now switch
    {
        { DayOfWeek: DayOfWeek.Sunday, Hour: 23 } => EXTool.Format("Guild_Time_1", 60 - now.Minute),
        { DayOfWeek: DayOfWeek.Sunday } => EXTool.Format("Guild_Time_2", 24 - now.Hour),
        _ => EXTool.Format("Guild_Time_3", 7 - (int)now.DayOfWeek),
    };

    /// <summary>Shows how long the chest still stands, and how long ago the records are.</summary>
    public void ShowTimes()
    {
        // Sunday 23:40 gives 20 with Guild_Time_1, Sunday 15:10 gives 9 with Guild_Time_2, and a
        // Wednesday, day 3, gives 4 with Guild_Time_3. The arms are tried in order, so the last
        // hour of Sunday is caught before the rest of that day.
        SetText("Time", DescribeTimeLeft(EXTool.GetServerNowTime(playerModel.ServerNowTime)));
        scrollView.UpdateList();
    }

    protected override void Ask() => guildModel.SendGuildRecord(guildModel.guildData.guildid);

    protected override void ShowGuild()
    {
        base.ShowGuild();
        SetText("Level", EXTool.Format("Guild_Title_26", guildModel.BoxLevel));
        SetText("Text", guildModel.BoxProgress.ToString());
        Find<UISlicedFilledImage>("ExpBar").fillAmount = guildModel.BoxProgress.Share;
        ShowTimes();
        // Both settings are numbers in which 1 means on; any other value gets the text for off.
        SetText("hideSetTxt", HotFixMode.Localization.Get(guildModel.guildData.hide == 1 ? "Guild_Title_2" : "Guild_Title_1"));
        SetText("autoSetTxt", HotFixMode.Localization.Get(guildModel.guildData.autojoin == 1 ? "Guild_Title_3" : "Guild_Title_4"));
        Show("PutInbtn", guildModel.IsManager);
        Show("AlterBtn", guildModel.IsManager);
        HotFixMode.UI.RedPoint.UpdateUIRedPoint(RedPointConst.InfoPutIn);
        // Hiding AlterBtn doesn't close an editor that is already open, so a player who is no
        // longer a manager is put back to the plain settings here.
        if (!guildModel.IsManager)
            ShowSettings(false);
    }

    private void OnClickAlter()
    {
        // The switches are filled from the guild's data at each opening, so nothing is left over
        // from a change that was given up.
        switches.Set(guildModel.guildData.hide, guildModel.guildData.autojoin);
        ShowSettings(true);
    }

    private void OnClickAffirm()
    {
        // The request carries all four settings, so intro and notice go along unchanged.
        // SendGuildSet also writes the new values into guildData at once, and the texts here
        // follow at the next ShowGuild.
        guildModel.SendGuildSet(switches.Hide, switches.AutoJoin, guildModel.guildData.intro, guildModel.guildData.notice);
        ShowSettings(false);
    }

    private void ShowSettings(bool isChanging)
    {
        Show("GuildSet", isChanging);
        Show("SetShow", !isChanging);
    }

    private void FillRecord(SceneObject row, int index)
    {
        var record = records[index];
        EXTool.SetText(row, "matter", Describe(record));
        // The age is worked out whenever a row is filled, which is why ShowTimes only needs to
        // update the list.
        EXTool.SetText(row, "time", GuildAges.Describe(playerModel.ServerNowTime - (long)record.timestamp));
    }

    /// <summary>
    /// The order of the arguments differs between the cases: a kick puts name first, EGR_POS1 to
    /// EGR_POS3 put targetname first. The localized texts depend on it. An unknown operate gives an
    /// empty text, but its row and time still show.
    /// </summary>
    private static string Describe(GuildRecordData record) => (EGuildRecord)record.operate switch
    {
        EGuildRecord.EGR_ADD => EXTool.Format("Guild_Record_1", record.name),
        EGuildRecord.EGR_QUIT => EXTool.Format("Guild_Record_3", record.name),
        EGuildRecord.EGR_KICK => EXTool.Format("Guild_Record_2", record.name, record.targetname),
        EGuildRecord.EGR_POS1 => EXTool.Format("Guild_Record_4", record.targetname, record.name),
        EGuildRecord.EGR_POS2 => EXTool.Format("Guild_Record_5", record.targetname, record.name),
        EGuildRecord.EGR_POS3 => EXTool.Format("Guild_Record_6", record.targetname, record.name),
        EGuildRecord.EGR_POS4 => EXTool.Format("Guild_Record_7", record.name, record.targetname),
        EGuildRecord.EGR_CREATE => EXTool.Format("Guild_Record_8", record.name),
        _ => "",
    };
}
