namespace HotFix.Kestrav;

/// <summary>The stage battle's results.</summary>
[GameModel]
public sealed class BattleModel : GameModel
{
    /// <summary>The best stage that the role has cleared.</summary>
    public int currentBestLevel;

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        currentBestLevel = 0;
    }
}
