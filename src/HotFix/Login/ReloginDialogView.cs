namespace HotFix.Kestrav;

/// <summary>Tells that the server no longer knows the role; the only way on is the login screen.</summary>
[UIView("Login")]
public sealed class ReloginDialogView : UIView
{
    public ReloginDialogView(SceneObject sceneObject) : base(sceneObject)
    {
        OnClick("confrimbtn", static () => HotFixMode.GameModel.GetModel<AccountModel>().GiveUp());
        EXTool.CloseMask();
        SendViewEvent(UINotifyEventArg.UINotifyEvent.OfflineMaskTimeStop);
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        HotFixMode.Network.Close();
    }
}
