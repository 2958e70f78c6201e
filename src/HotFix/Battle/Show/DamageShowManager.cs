namespace HotFix.Kestrav.Battle;

public enum DamageShowType
{
    MyNormal = 0,
    MyCirt = 1,
    EnemyNormal = 2,
    EnemyCirt = 3,
    Heal = 4,
    Count = 5,
}

public sealed class DamageShowManager
{
    public void CreateDamageShow(Character owner, long damage, DamageShowType type) { }

    public void OnUpdate() { }

    public void OnDestroy() { }
}
