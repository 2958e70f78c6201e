/*
 * Lists guilds to look into or apply to, with ways to search, to found one and to ask for other
 * offers. The list is requested when the view is built, on a refresh and after reconnecting, and
 * it is shown whenever GuildListData arrives, which also follows a search. Each opening asks for
 * the player's own guild as well. If the news says that he has one, EnterGuild clears the windows
 * that no longer fit and opens GuildView.
 */
using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>Offers guilds to a player who has none. As soon as he has one, it opens that in place of itself.</summary>
[UIView("Guild")]
public sealed class GuildListView : UIView
{
    private const int SecondsToRefresh = 5;

    private readonly GuildModel guildModel = HotFixMode.GameModel.GetModel<GuildModel>();
    private readonly UICircularScrollView scrollView;
    private readonly SceneObject refreshBtn;
    private bool isCounting;

    public GuildListView(SceneObject sceneObject) : base(sceneObject)
    {
        scrollView = Find<UICircularScrollView>("Scroll View");
        scrollView.Init(FillCell);
        refreshBtn = Find("Refreshbtn")!;
        _ = new FoldOut(Find("HelpBtn")!, Find("HelpText")!, Find("HelpMask")!);
        OnClick("Searchbtn", static () => HotFixMode.UI.Open<GuildSearchView>());
        OnClick("Createbtn", static () => HotFixMode.UI.Open<GuildCreateView>());
        OnClick(refreshBtn, () => Refresh().Forget());
        guildModel.SendGuildList();
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        // Another guild may have taken him in just before.
        guildModel.SendGuildData();
        // The model takes exp from the answer to the list request, so this shows the value known
        // so far, and GuildListData writes it again.
        ShowExperience();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        switch ((arg as UINotifyEventArg)?.notifyEvnet)
        {
            case UINotifyEvent.GuildListData:
                Show("Tooltip", guildModel.GuildList.Count == 0);
                scrollView.ShowList(guildModel.GuildList.Count);
                // A new list starts at the top, whereas an application only redraws the rows where
                // they stand.
                scrollView.ResetPosition();
                ShowExperience();
                break;
            case UINotifyEvent.GuildApply:
                scrollView.UpdateList();
                break;
            // The answer may have been lost with the line.
            case UINotifyEvent.ConnectRoleSuccess:
                guildModel.SendGuildList();
                break;
            // The answer to SendGuildData also comes for a player without a guild; the guard
            // leaves the list open then.
            case UINotifyEvent.GuildData when guildModel.HasGuild:
                EnterGuild();
                break;
        }
    }

    private void EnterGuild()
    {
        HotFixMode.UI.RemoveUI<GuildSearchView>(isDestroy: true);
        HotFixMode.UI.RemoveUI<GuildCreateView>(isDestroy: true);
        // An open GuildView may be showing a guild from this list, since FillCell opens it with
        // one. It is destroyed before the view is opened again without a parameter.
        HotFixMode.UI.RemoveUI<GuildView>(isDestroy: true);
        // These are the keys of the questions that GuildMemberView asks before an application;
        // they have no point once the player is in a guild. The keys must stay the same in both
        // places.
        HotFixMode.UI.TakeBack("Guild_Title_50");
        HotFixMode.UI.TakeBack("Guild_Title_55");
        OnClickClose(sceneObject);
        HotFixMode.UI.Open<GuildView>();
    }

    private void ShowExperience() => SetText("Exp", EXTool.Format("Guild_Title_36", guildModel.exp));

    private void FillCell(SceneObject cell, int index)
    {
        var guild = guildModel.GuildList[index];
        EXTool.SetGuildIconTexture(EXTool.GetReferceKey<Image>(cell, "frame"), guild.icon);
        EXTool.SetText(cell, "Level", FormattableString.Invariant($"Lv{guildModel.GetGuildLevel(guild.exp)}"));
        EXTool.SetText(cell, "name", guild.name);
        EXTool.SetText(cell, "name2", FormattableString.Invariant($"Lv{guild.leadlevel}{guild.leadname}"));
        EXTool.SetText(cell, "PersonNum", guildModel.DescribeSize(guild.num, guild.exp));
        // Joining without approval outranks a waiting application: autojoin 1 with apply 1 gives
        // Guild_Title_39, autojoin 0 with apply 1 gives Guild_Title_38, and neither gives
        // Guild_Title_37.
        string state = guild.autojoin == 1 ? "Guild_Title_39" : guild.apply == 1 ? "Guild_Title_38" : "Guild_Title_37";
        EXTool.SetText(cell, "State", HotFixMode.Localization.Get(state));
        OnClick(cell, () => HotFixMode.UI.Open<GuildView>(guild));
    }

    /// <summary>Asks for other guilds, and rests for some seconds.</summary>
    private async Task Refresh()
    {
        // A click during the countdown is dropped, so there is neither a second request nor a
        // second loop writing to the same button.
        if (isCounting)
            return;
        isCounting = true;
        guildModel.SendGuildList();
        EXTool.TrySetActive(EXTool.GetReferceKey(refreshBtn, "ash"), true);
        for (int left = SecondsToRefresh; left > 0; left--)
        {
            // Counts from 5s down to 1s with a wait of 1000 ms after each, so the button rests for
            // about five seconds.
            EXTool.SetText(refreshBtn, "Text", left.ToString(CultureInfo.InvariantCulture) + "s");
            if (!await Wait(1000))
                return;
        }
        isCounting = false;
        EXTool.TrySetActive(EXTool.GetReferceKey(refreshBtn, "ash"), false);
        EXTool.SetText(refreshBtn, "Text", HotFixMode.Localization.Get("Guild_Button_17"));
    }
}
