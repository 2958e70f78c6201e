namespace HotFix.Kestrav.Battle;

/// <summary>Keeps an eye on the nearest opponent.</summary>
public sealed class CharacterAi(Character owner)
{
    private const float SecondsBetweenLooks = 0.2f;

    private float targetUpdateTime = 1;

    public Character? Target { get; private set; }

    public void ChangeTarget(Character? target) => Target = target;

    /// <summary>Looks for another target when the present one has fallen, and now and then anyway.</summary>
    public void OnUpdate()
    {
        float frame = GameEngine.Current.Clock.DeltaTime;
        if (Target is { isDie: false } && targetUpdateTime <= SecondsBetweenLooks)
        {
            targetUpdateTime += frame;
            return;
        }
        Target = HotFixMode.Character.GetClosestCharacter(owner, float.MaxValue, owner.enemyStandPoint);
        targetUpdateTime = frame;
    }
}
