namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>A page of the guild's window. Below each stand the way out and the day's sign-in.</summary>
internal abstract class GuildPage : SubUIView
{
    private readonly string signInBadge;

    /// <param name="signInBadge">The badge of the page's sign-in button.</param>
    protected GuildPage(SceneObject page, string signInBadge)
    {
        sceneObject = page;
        this.signInBadge = signInBadge;
        OnClick("SignInbtn", () =>
        {
            if (!guildModel.HasSignedIn)
                guildModel.SendGuildSign();
        });
    }

    protected GuildModel guildModel { get; } = HotFixMode.GameModel.GetModel<GuildModel>();

    public override void OnEnter(params object?[] param)
    {
        base.OnEnter(param);
        Open();
    }

    public override void OnRefresh(params object?[] param)
    {
        base.OnRefresh(param);
        Open();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        // What the guild hears of may also change what only this page shows.
        if (arg is UINotifyEventArg { notifyEvnet: UINotifyEvent.GuildData } && guildModel.HasGuild)
            Open();
        // The answer may have been lost with the line.
        else if (arg is UINotifyEventArg { notifyEvnet: UINotifyEvent.ConnectRoleSuccess })
            Ask();
    }

    /// <summary>Asks for what only this page shows.</summary>
    protected abstract void Ask();

    /// <summary>Shows what the guild's data say.</summary>
    protected virtual void ShowGuild()
    {
        Show("ash", guildModel.HasSignedIn);
        HotFixMode.UI.RedPoint.UpdateUIRedPoint(signInBadge);
    }

    private void Open()
    {
        if (guildModel.HasGuild)
            ShowGuild();
        Ask();
    }
}
