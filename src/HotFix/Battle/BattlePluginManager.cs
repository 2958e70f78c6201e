namespace HotFix.Kestrav.Battle;

/// <summary>Bars and numbers above the heads of a battle's characters.</summary>
public sealed class BattlePluginManager : GameFrameworkModule, IUpdate
{
    public void OnUpdate() { }

    public override void OnClose() { }
}
