namespace HotFix.Kestrav.Battle;

/// <summary>
/// A bar on its way to another value. A gain grows at the front; a loss is gone at once, and a pale rest shrinks after it. It moves
/// every 20 milliseconds of real time, by a step that follows the battle's speed.
/// </summary>
internal sealed class PluginRefershData(UISlicedFilledImage fill, UISlicedFilledImage? floor)
{
    private const float SecondsBetweenSteps = 0.02f;
    private const float SecondsBeforeFall = 0.1f;

    /// <summary>The share of the whole bar that it moves in a battle second.</summary>
    private const float Speed = 0.3f / 0.05f;

    private float curFill;
    private float lastFill;
    private float step;
    private float wait;
    private bool isMoving;

    public void Set(float share)
    {
        curFill = lastFill = share;
        isMoving = false;
        fill.fillAmount = share;
        floor?.fillAmount = share;
    }

    public void MoveTo(float from, float to)
    {
        (lastFill, curFill) = (from, to);
        step = Speed * GlobalVariable.battleDeltaTime;
        // While the game stands still nothing would ever arrive.
        if (step <= 0 || from == to)
        {
            Set(to);
            return;
        }
        isMoving = true;
        wait = 0;
        if (from <= to || floor is null)
            return;
        fill.fillAmount = to;
        wait = SecondsBeforeFall;
    }

    public void OnUpdate(float seconds)
    {
        if (!isMoving)
            return;
        wait -= seconds;
        if (wait > 0)
            return;
        wait = SecondsBetweenSteps;
        lastFill = lastFill < curFill ? MathF.Min(lastFill + step, curFill) : MathF.Max(lastFill - step, curFill);
        if (lastFill == curFill)
            Set(curFill);
        else if (lastFill < curFill || floor is null)
            fill.fillAmount = lastFill;
        else
            floor.fillAmount = lastFill;
    }
}
