namespace HotFix.Kestrav.Battle;

public enum BattlePluginType
{
    None = 0,
    Hp = 1,
    Complex = 2,
}

/// <summary>Bars above the heads of a battle's characters.</summary>
public sealed class BattlePluginManager : GameFrameworkModule, IUpdate
{
    public Task CreateBattlePlugin(Character ch, BattlePluginType type, bool initStates) => Task.CompletedTask;

    public void OnUpdate() { }

    public override void OnClose() { }
}
