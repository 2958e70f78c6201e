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

    /// <summary>Where it is going.</summary>
    private float curFill;

    private float lastFill;
    private float step;
    private float wait;
    private bool isMoving;

    /// <summary>The share that it shows, or will in a moment.</summary>
    public float Share => curFill;

    public void Set(float share)
    {
        curFill = lastFill = share;
        isMoving = false;
        fill.fillAmount = share;
        floor?.fillAmount = share;
    }

    /// <summary>Moves on from whatever it shows: a second blow may come before the first has been shown to the end.</summary>
    public void MoveTo(float share)
    {
        step = Speed * GlobalVariable.battleDeltaTime;
        bool isLoss = share < fill.fillAmount;
        lastFill = isLoss && floor is not null ? MathF.Max(fill.fillAmount, floor.fillAmount) : fill.fillAmount;
        // While the game stands still nothing would ever arrive.
        if (step <= 0 || lastFill == share)
        {
            Set(share);
            return;
        }
        if (isLoss && floor is not null)
        {
            // A rest that shrinks already goes on shrinking.
            wait = isMoving && lastFill > curFill ? wait : SecondsBeforeFall;
            (fill.fillAmount, floor.fillAmount) = (share, lastFill);
        }
        else
        {
            wait = 0;
            floor?.fillAmount = MathF.Min(floor.fillAmount, share);
        }
        curFill = share;
        isMoving = true;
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
