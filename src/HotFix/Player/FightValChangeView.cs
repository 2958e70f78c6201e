/*
 * Runs a signed number from 0 up to the size of a change, lets it stand and removes the view.
 * OnEnter picks the gain or loss figure and resets the timer and flag, which it must do each time
 * because the view is removed without being destroyed. OnUpdate then drives both phases from that
 * one timer.
 */
namespace HotFix.Kestrav;

/// <summary>Counts up how much stronger or weaker the devils in front have become, and goes by itself. Parameter: the change as a float.</summary>
[UIView("Main")]
public sealed class FightValChangeView(SceneObject sceneObject) : UIView(sceneObject), IUpdate
{
    private const float changeTime = 1;
    /// <summary>
    /// Measured from the start, not from the end of the counting: the full number stands for about
    /// one second.
    /// </summary>
    private const float closeTime = 2;

    private Text? currentVal;
    private string symbol = "";
    private float jishiTime;
    private float fightValEnd;
    private bool mChangeEnd;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        // A missing or differently typed parameter counts as 0, which takes the loss side.
        float change = parameters is [float given, ..] ? given : 0;
        bool isGain = change > 0;
        symbol = isGain ? "+" : "-";
        EXTool.TrySetActive(Find("addval"), isGain);
        EXTool.TrySetActive(Find("reduceval"), !isGain);
        currentVal = EXTool.GetReferceKey<Text>(sceneObject, isGain ? "addval" : "reduceval");
        EXTool.TrySetActive(currentVal?.Owner.Find("effect"), true);
        if (isGain)
            HotFixMode.Audio.PlayUISound("zhanli.wav");
        fightValEnd = Math.Abs(change);
        jishiTime = 0;
        mChangeEnd = false;
    }

    public void OnUpdate()
    {
        if (!mChangeEnd)
            Count();
        else if (jishiTime >= closeTime)
        {
            jishiTime = 0;
            HotFixMode.UI.RemoveUI<FightValChangeView>(isDestroy: false);
        }
        jishiTime += GameEngine.Current.Clock.DeltaTime;
    }

    private void Count()
    {
        // For -500, the text shows "-" with 200 after 0.4 seconds. The cap makes the last step
        // land exactly on the end value.
        SetCurrentVal(fightValEnd * Math.Min(1, jishiTime / changeTime));
        mChangeEnd = jishiTime >= changeTime;
    }

    private void SetCurrentVal(float val)
    {
        if (currentVal is not null)
            currentVal.Value = symbol + EXTool.GetBigLongNumber(val);
    }
}
