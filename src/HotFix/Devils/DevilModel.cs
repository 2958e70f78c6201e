namespace HotFix.Kestrav;

/// <summary>The player's devils.</summary>
[GameModel]
public sealed class DevilModel : GameModel
{
    public List<DevilData> devilList = [];

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        devilList.Clear();
    }

    public DevilData? GetDevil(ulong guid) => devilList.Find(devil => devil.guid == guid);
}
