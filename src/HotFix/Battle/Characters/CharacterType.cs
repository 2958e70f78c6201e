namespace HotFix.Kestrav.Battle;

public enum CharacterType
{
    /// <summary>A devil of the player.</summary>
    LocalHero = 0,
    Monster = 1,
    Boss = 2,

    /// <summary>A devil of another player.</summary>
    Enemy = 3,
}

/// <summary>What is shown where a character appears.</summary>
public enum CharacterEnterEffectType
{
    None = 0,
    MyHero = 1,
    Support = 2,
}

public enum CharacterStateEnum
{
    None = 0,

    /// <summary>Nothing hurts the character.</summary>
    Unmatched = 1,
}

/// <summary>Values that no attribute slot holds, in units of 1/10000.</summary>
public sealed class CharacterSpecialAttribute
{
    public int attackDoubleTargetProba;
    public int attackDoubleTimesProba;

    /// <summary>Weakens the next hit that the character takes, and that one only.</summary>
    public int firstBehitReduceDamage;

    /// <summary>Strengthens the next hit that the character deals, and that one only.</summary>
    public int firstAttackImproveDamage;
}
