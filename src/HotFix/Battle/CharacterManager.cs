namespace HotFix.Kestrav.Battle;

/// <summary>The characters of the running battle.</summary>
public sealed class CharacterManager : GameFrameworkModule, IUpdate
{
    public void OnUpdate() { }

    public override void OnClose() { }
}
