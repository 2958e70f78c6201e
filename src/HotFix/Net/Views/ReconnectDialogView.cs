namespace HotFix.Kestrav;

/// <summary>Offers to give up a line that can't be repaired.</summary>
[UIView("Reconnect")]
public sealed class ReconnectDialogView : UIView
{
    public ReconnectDialogView(SceneObject sceneObject) : base(sceneObject)
    {
        OnClick("confrimbtn", static () => HotFixMode.GameModel.GetModel<AccountModel>().GiveUp());
        EXTool.CloseMask();
    }
}
