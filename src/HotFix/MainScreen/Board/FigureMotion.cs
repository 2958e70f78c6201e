using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>
/// Gives a figure of the merge board its weight. The figure's own place is always where it counts; its body may still be on the way
/// there: it hops, walks home, hangs from the hand, leans into its movement and lands with a squash.
/// </summary>
public sealed class FigureMotion : Component, IUpdate
{
    private const float HeldHeight = 26;
    private const float HeldSize = 0.12f;
    private const float MostLean = 24;
    private const float WalkSpeed = 900;
    private const float LongestStep = 1 / 60f;
    private const string Idle = "idle";

    private readonly Spring height = new(260, 20);
    private readonly Spring size = new(420, 18);
    private readonly Spring squash = new(520, 15);
    private readonly Spring lean = new(190, 11);

    private SceneObject? body;
    private SceneObject? lift;
    private SceneObject? shadow;
    private SkeletonGraphic? figure;
    private Canvas? raised;
    private Vector2 feet;
    private float lastX;
    private bool isResting;
    private double callStart;

    // The way that the body still has to go.
    private Vector2 wayStart;
    private float wayTime;
    private float wayLength;
    private float wayHeight;
    private bool isWalking;

    /// <summary>The hand holds the figure.</summary>
    public bool IsHeld { get; private set; }

    /// <summary>Where touches meet the figure.</summary>
    public FigureTouch? Touch { get; private set; }

    /// <summary>Somebody else stands in the very same place before the figure, so nobody needs to draw it. Who moves can be seen.</summary>
    public bool IsCovered
    {
        set => EXTool.TrySetActive(body, !value);
    }

    /// <summary>Where the body is.</summary>
    public Vector2 Seen => Place + GetWay();

    /// <summary>The figure stands where it counts, or nearly so.</summary>
    public bool IsAtHome => !IsHeld && !IsCalling && wayLength == 0;

    /// <summary>The figure hops on its place, because it would like to merge.</summary>
    public bool IsCalling
    {
        get;
        set
        {
            if (field == value)
                return;
            // Whoever is called off in the air falls from there.
            height.Value += Hop;
            (field, callStart, isResting) = (value, Engine.Clock.Time, false);
        }
    }

    /// <summary>The figure stretches towards the one in the hand, because they would merge now.</summary>
    public bool IsReaching
    {
        set
        {
            size.Target = value ? HeldSize : 0;
            isResting = false;
        }
    }

    /// <summary>Takes the figure up. A press lifts it a little already, before it is known to be a drag.</summary>
    public void Hold()
    {
        IsHeld = true;
        lastX = Place.X;
        (height.Target, size.Target) = (HeldHeight, HeldSize);
        size.Speed += 2;
        Wake();
    }

    /// <summary>Draws the figure at that order until it has reached its place again.</summary>
    public void Raise(int order)
    {
        raised = Owner.GetOrAddComponent<Canvas>();
        (raised.OverrideSorting, raised.SortingOrder) = (true, order);
    }

    /// <summary>Lets the figure go: it falls back onto its feet.</summary>
    public void Release()
    {
        if (!IsHeld)
            return;
        IsHeld = false;
        (height.Target, size.Target, lean.Target) = (0, 0, 0);
        squash.Speed -= 5;
        Play(Idle);
        Wake();
    }

    /// <summary>The figure struggles happily while it hangs in the air.</summary>
    public void Dangle() => Play("held");

    /// <summary>Lets the body come from another point of the board in an arc, and land with a thump.</summary>
    public void LeapFrom(Vector2 point, float seconds, float arc) => Come(point, seconds, arc, walks: false);

    /// <summary>Lets the body walk to its place from another point of the board.</summary>
    public void WalkFrom(Vector2 point, float longest = 0.7f)
    {
        float distance = Vector2.Distance(point, Place);
        if (distance > 8)
            Come(point, Math.Clamp(distance / WalkSpeed, 0.18f, longest), 0, walks: true);
    }

    /// <summary>Gives the figure another place. The body walks there from where it is seen now; one that is in the air lands there.</summary>
    public void StepTo(Vector2 place)
    {
        var seen = Seen;
        Transform.LocalPosition = new Vector3(place, 0);
        if (wayLength == 0 || isWalking)
            WalkFrom(seen);
        else if (1 - Easing.At(Ease.Out, wayTime / wayLength) is > 0 and var left)
            wayStart = (seen - place) / left;
    }

    /// <summary>Springs out of nothing, as the outcome of a merge does.</summary>
    public void Burst()
    {
        size.Value = -0.75f;
        size.Speed = 6;
        squash.Speed = 7;
        Wake();
        Cheer();
    }

    /// <summary>Answers a tap.</summary>
    public void Poke()
    {
        squash.Speed -= 8;
        height.Speed += 420;
        Wake();
        Cheer();
    }

    public void OnUpdate()
    {
        if (isResting || body is null)
            return;
        float time = Engine.Clock.DeltaTime;
        if (IsHeld && time > 0)
        {
            float x = Place.X;
            // Whoever is carried stays behind a little with the feet.
            lean.Target = Math.Clamp((x - lastX) / time * -0.022f, -MostLean, MostLean);
            lastX = x;
        }
        MoveOn(time);
        for (; time > 0; time -= LongestStep)
        {
            float step = MathF.Min(time, LongestStep);
            height.Move(step);
            size.Move(step);
            squash.Move(step);
            lean.Move(step);
        }
        if (height.Value < 0)
        {
            squash.Speed += height.Speed * 0.012f;
            (height.Value, height.Speed) = (0, 0);
        }
        Show();
        if (!IsHeld && wayLength == 0)
            Lower();
        isResting = !IsHeld && !IsCalling && wayLength == 0 && height.IsStill && size.IsStill && squash.IsStill && lean.IsStill;
    }

    protected override void OnCreated()
    {
        body = EXTool.GetReferceKey(Owner, "heroBody");
        lift = EXTool.GetReferceKey(body, "lift");
        shadow = EXTool.GetReferceKey(body, "Shadow");
        figure = EXTool.GetReferceKey<SkeletonGraphic>(body, "figure");
        Touch = EXTool.GetReferceKey<FigureTouch>(body, "touch");
        if (body is null)
            return;
        feet = body.Transform.AnchoredPosition;
        // What hangs above the figure goes with its body.
        foreach (string sign in (ReadOnlySpan<string>)["high", "compoundReward"])
            EXTool.GetReferceKey(Owner, sign)?.SetParent(lift ?? body, keepWorld: true);
    }

    // Whoever is hidden has arrived.
    protected override void OnDisabled()
    {
        (IsHeld, IsCalling, wayLength) = (false, false, 0);
        Lower();
        foreach (var spring in (Spring[])[height, size, squash, lean])
            spring.Rest();
        if (body is not null)
            Show();
    }

    private Vector2 Place => new(Transform.LocalPosition.X, Transform.LocalPosition.Y);

    private float Hop => IsCalling && !IsHeld ? MathF.Abs(MathF.Sin((float)(Engine.Clock.Time - callStart) * 8)) * 16 : 0;

    private void Come(Vector2 point, float seconds, float arc, bool walks)
    {
        (wayStart, wayTime, wayLength, wayHeight, isWalking) = (point - Place, 0, seconds, arc, walks);
        if (walks)
            Play("walk");
        // They walk to the right by nature.
        if (figure is not null)
            figure.Transform.LocalScale = new Vector3(walks && wayStart.X > 0 ? -1 : 1, 1, 1);
        Wake();
        Show();
    }

    private void MoveOn(float time)
    {
        if (wayLength == 0)
            return;
        wayTime += time;
        if (wayTime < wayLength)
            return;
        wayLength = 0;
        squash.Speed -= wayHeight > 0 ? 9 : 2;
        if (!isWalking)
            return;
        Play(Idle);
        if (figure is not null)
            figure.Transform.LocalScale = Vector3.One;
    }

    private void Show()
    {
        float above = height.Value + Hop;
        if (wayLength > 0)
            above += wayHeight * 4 * wayTime / wayLength * (1 - wayTime / wayLength);
        body!.Transform.AnchoredPosition = feet + GetWay();
        if (lift is null)
            return;
        lift.Transform.AnchoredPosition = new Vector2(0, above);
        lift.Transform.Rotation = lean.Value;
        float whole = MathF.Max(1 + size.Value, 0.05f);
        float stretch = Math.Clamp(squash.Value, -0.35f, 0.35f);
        lift.Transform.LocalScale = new Vector3(whole * (1 - stretch * 0.7f), whole * (1 + stretch), 1);
        if (shadow is not null)
            shadow.Transform.LocalScale = new Vector3(MathF.Max(whole - above / 260, 0.3f));
    }

    /// <summary>How far from its place the body is.</summary>
    private Vector2 GetWay()
    {
        if (wayLength == 0)
            return Vector2.Zero;
        float share = wayTime / wayLength;
        return wayStart * (1 - (isWalking ? share : Easing.At(Ease.Out, share)));
    }

    private void Lower()
    {
        if (raised is not null)
            raised.OverrideSorting = false;
        raised = null;
    }

    private void Wake() => isResting = false;

    private void Play(string clip) => figure?.Player?.SetAnimation(0, clip, loop: true);

    private void Cheer() => EXTool.SkeletonAnimationCut(figure, "win", Idle);
}
