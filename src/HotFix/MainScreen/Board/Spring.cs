namespace HotFix.Kestrav;

/// <summary>A value that swings around its target until it is still.</summary>
internal sealed class Spring(float stiffness, float damping)
{
    public float Value;
    public float Speed;
    public float Target;

    public bool IsStill => MathF.Abs(Speed) < 0.02f && MathF.Abs(Value - Target) < 0.002f;

    public void Move(float seconds)
    {
        Speed += ((Target - Value) * stiffness - Speed * damping) * seconds;
        Value += Speed * seconds;
    }

    public void Rest() => (Value, Speed, Target) = (0, 0, 0);
}
