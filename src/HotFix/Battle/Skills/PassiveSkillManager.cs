namespace HotFix.Kestrav.Battle;

/// <summary>The passive skills of the devils that stand in front.</summary>
public sealed class PassiveSkillManager
{
    public void Init() { }

    public void OnDestroy() { }

    /// <summary>Takes back what an opponent's devil brought.</summary>
    public void RemoveEnemyPassiveSkill(DevilData devil) { }
}
