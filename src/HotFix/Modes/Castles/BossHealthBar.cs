namespace HotFix.Kestrav;

using Battle;

/// <summary>The health of a room's master: it runs down to each new value in the time of the game, also in slow motion.</summary>
internal sealed class BossHealthBar(SceneObject owner)
{
    /// <summary>Full bars a second.</summary>
    private const float Speed = 2;

    private readonly UISlicedFilledImage bar = EXTool.GetReferceKey<UISlicedFilledImage>(owner, "hpfloor")!;
    private long most;
    private long health;
    private float shown = 1;

    public void Begin(Boss master)
    {
        (most, health, shown) = (master.m_MaxHp, master.hp, 1);
        Show(health);
    }

    public void Change(Boss master) => (most, health) = (master.m_MaxHp, Math.Max(0, master.hp));

    public void OnUpdate()
    {
        float target = most == 0 ? 1 : (float)health / most;
        if (shown == target)
            return;
        shown = Math.Max(target, shown - Speed * GameEngine.Current.Clock.DeltaTime);
        Show(shown == target ? health : shown * most);
    }

    private void Show(double amount)
    {
        bar.fillAmount = shown;
        EXTool.SetText(owner, "hpvalue", $"{EXTool.GetBigLongNumber(amount)}/{EXTool.GetBigLongNumber(most)}({EXTool.ToPercent(shown)})");
    }
}
