/*
 * Shows a message with one confirm button, or an offer with an amount of diamonds, a button text
 * of its own and an exit button. OnEnter chooses between the layouts by the number and type of its
 * parameters. Confirm reports OK through the callback and then closes the dialog, while
 * OnClickClose closes it without a call.
 */
namespace HotFix.Kestrav;

/// <summary>A message with one button. Parameters: the text; a <see cref="DialogOKType"/>; for diamonds the amount and the button's text.</summary>
[UIView("Dialog")]
public sealed class DialogOKView : UIView
{
    private readonly SceneObject? defaultRoot;
    private readonly SceneObject? diamondRoot;
    private readonly SceneObject? exitbtn;
    private UIManager.DialogButtonCallback? call;

    public DialogOKView(SceneObject sceneObject) : base(sceneObject)
    {
        defaultRoot = Find("default");
        diamondRoot = Find("diamond");
        exitbtn = Find("exitbtn");
        OnClick("confrimbtn", Confirm);
    }

    public override void SetCallBack(UIManager.DialogButtonCallback? call) => this.call = call;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        // The length is checked first because a plain message may come with its text alone.
        bool isDiamond = parameters.Length > 1 && parameters[1] is DialogOKType.Diamond;
        EXTool.SetText(sceneObject, "tips", parameters[0]?.ToString() ?? "");
        EXTool.TrySetActive(defaultRoot, parameters.Length < 2);
        EXTool.TrySetActive(diamondRoot, isDiamond);
        // Only an offer can be declined.
        EXTool.TrySetActive(exitbtn, isDiamond);
        // The lines below read parameters[2] and parameters[3], so a diamond message needs four
        // parameters; a plain one has to leave here.
        if (!isDiamond)
            return;
        EXTool.SetText(sceneObject, "DiamondNumber", parameters[2]?.ToString() ?? "");
        EXTool.SetText(sceneObject, "DiamondConfirmText", parameters[3]?.ToString() ?? "");
    }

    public override void OnExit()
    {
        base.OnExit();
        // Sent from OnExit rather than Confirm, so the guide step doesn't depend on which button
        // closed the dialog.
        GuideManager.SendGuideStepEvent(GuideStepConst.EXIT_OK_DIALOG_VIEW);
    }

    protected override void OnClickClose(SceneObject go) => HotFixMode.UI.CloseDialog<DialogOKView>();

    private void Confirm()
    {
        call?.Invoke(UIManager.DialogButton.OK);
        HotFixMode.UI.CloseDialog<DialogOKView>();
    }
}
