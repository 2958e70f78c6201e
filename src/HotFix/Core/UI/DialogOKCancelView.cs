/*
 * Asks a question and reports the choice through the callback given to SetCallBack. The
 * constructor binds the buttons once; each OnEnter sets the text and picks the buttons to show
 * from the second parameter. An answer first invokes the callback and then closes the dialog,
 * whereas the video button only invokes it.
 */
namespace HotFix.Kestrav;

using static UIManager;

/// <summary>A question with two answers. Parameters: the text; a <see cref="DialogOKCancelViewType"/>, which picks the buttons.</summary>
[UIView("Dialog")]
public sealed class DialogOKCancelView : UIView
{
    /// <summary>
    /// OnEnter switches just the buttons named here, so a button missing from this list would keep
    /// whatever state it had.
    /// </summary>
    private static readonly string[] AnswerButtons = ["confrimbtn", "cancelbtn", "adbtn", "quitGameReturnBtn", "quitGameBtn"];

    private DialogButtonCallback? call;
    private DialogOKCancelViewType viewType;

    public DialogOKCancelView(SceneObject sceneObject) : base(sceneObject)
    {
        OnClick("confrimbtn", () => Answer(DialogButton.OK));
        OnClick("cancelbtn", () => Answer(DialogButton.Cancel));
        // In the quit pair, the return button counts as Cancel and quitGameBtn as OK.
        OnClick("quitGameReturnBtn", () => Answer(DialogButton.Cancel));
        OnClick("quitGameBtn", () => Answer(DialogButton.OK));
        // The question stays until the video's result is known; whoever plays the video closes it.
        OnClick("adbtn", () => call?.Invoke(DialogButton.OK));
        ButtonFace.ShowVideo(Find("adbtn"), "UI_Confirm");
    }

    /// <summary>What is asked.</summary>
    public string Question { get; private set; } = "";

    public override void SetCallBack(DialogButtonCallback? call) => this.call = call;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        Question = parameters[0]?.ToString() ?? "";
        EXTool.SetText(sceneObject, "tips", Question);
        // A missing second parameter, or one of another type, gives the Normal pair.
        viewType = parameters.Length > 1 && parameters[1] is DialogOKCancelViewType type ? type : DialogOKCancelViewType.Normal;
        string[] shown = viewType switch
        {
            DialogOKCancelViewType.Normal => ["confrimbtn", "cancelbtn"],
            DialogOKCancelViewType.Ad => ["cancelbtn", "adbtn"],
            DialogOKCancelViewType.QuitGame => ["quitGameReturnBtn", "quitGameBtn"],
            _ => [],
        };
        // Goes through the hidden buttons too, since the view may still show an earlier question:
        // going from Normal to Ad hides confrimbtn, keeps cancelbtn and adds adbtn.
        foreach (string button in AnswerButtons)
            EXTool.TrySetActive(Find(button), shown.Contains(button));
    }

    protected override void OnClickClose(SceneObject go) => HotFixMode.UI.CloseDialog<DialogOKCancelView>();

    private void Answer(DialogButton button)
    {
        // The callback runs while the dialog is still open.
        call?.Invoke(button);
        HotFixMode.UI.CloseDialog<DialogOKCancelView>();
    }
}
