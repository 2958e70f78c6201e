namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>Asks whether the player really wants to leave the guild. It closes when the server has let him go.</summary>
[UIView("Guild")]
public sealed class GuildQuitView : UIView
{
    public GuildQuitView(SceneObject sceneObject) : base(sceneObject) =>
        OnClick("AffirmBtn", HotFixMode.GameModel.GetModel<GuildModel>().SendGuildQuit);

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is UINotifyEventArg { notifyEvnet: UINotifyEvent.GuildQuit })
            OnClickClose(sceneObject);
    }
}
