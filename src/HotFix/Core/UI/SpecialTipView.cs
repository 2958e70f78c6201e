/*
 * Shows one of three tip layouts for about two seconds and then asks for its dialog to be closed.
 * OnEnter picks the layout and restarts the timer, which OnUpdate advances, so entering again
 * while a tip shows gives the new text its full time.
 */
namespace HotFix.Kestrav;

/// <summary>A tip in the colours of a feature. Parameters: the text and the kind of dialog. A newer tip takes the place of an older one.</summary>
[UIView("Dialog")]
public sealed class SpecialTipView(SceneObject sceneObject) : UIView(sceneObject), IUpdate
{
    private const float closeTime = 2;

    private SceneObject? curGo;
    private float jishiTime;
    private bool mUpdate;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        var devil = Find("Devil");
        var arena = Find("Arena");
        var till = Find("Till");
        EXTool.TrySetActive(devil, false);
        EXTool.TrySetActive(arena, false);
        EXTool.TrySetActive(till, false);
        // A kind outside these three keeps the layout of the previous tip, or null if there was
        // none.
        curGo = parameters[1] switch
        {
            UIManager.DialogType.Devil => devil,
            UIManager.DialogType.Arena => arena,
            UIManager.DialogType.Till => till,
            _ => curGo,
        };
        EXTool.SetText(curGo, "TipText", parameters[0]?.ToString() ?? "");
        EXTool.TrySetActive(curGo, true);
        (mUpdate, jishiTime) = (true, 0);
    }

    public void OnUpdate()
    {
        if (!mUpdate)
            return;
        // The time is checked before this frame's share is added, so the close comes one update
        // after two seconds are reached. Clearing mUpdate first keeps later updates from closing
        // it again.
        if (jishiTime >= closeTime)
        {
            mUpdate = false;
            jishiTime = 0;
            HotFixMode.UI.CloseDialog<SpecialTipView>();
        }
        jishiTime += GameEngine.Current.Clock.DeltaTime;
    }
}
