namespace HotFix.Kestrav;

/// <summary>What members will do together. The window's tab is still nailed up, so nobody builds this page.</summary>
internal sealed class GuildContentView : GuildPage
{
    public GuildContentView(SceneObject page) : base(page, RedPointConst.ContentSign) =>
        OnClick("closebtn", static () => HotFixMode.UI.RemoveUI<GuildView>(isDestroy: true));

    /// <summary>The guild's data say all that is shown here.</summary>
    protected override void Ask() { }
}
