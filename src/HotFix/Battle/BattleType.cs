namespace HotFix.Kestrav.Battle;

public enum BattleType
{
    None = 0,

    /// <summary>Stage after stage, behind the main screen.</summary>
    Normal = 1,
    Arena = 2,
    MagicVally = 3,
    ChaosCastle = 4,
}
