using System.Numerics;

namespace HotFix.Kestrav.Battle;

/// <summary>Somebody who comes into a battle.</summary>
/// <param name="Who">The row of the character.</param>
/// <param name="Place">Where he enters, on the battle's ground.</param>
public sealed record Arrival(int Who, CharacterType Type, Vector2 Place)
{
    /// <summary>What his place in the battle adds to each attribute slot.</summary>
    public double[]? Strength { get; init; }

    /// <summary>The record of the player's devil.</summary>
    public HeroItem? Hero { get; init; }

    /// <summary>Another player's devil.</summary>
    public DevilData? Devil { get; init; }

    public CharacterEnterEffectType Effect { get; init; }

    /// <summary>How he fared before; left out, he comes fresh.</summary>
    public Condition? Condition { get; init; }

    public int Side => Type == CharacterType.LocalHero ? 0 : 1;
}

/// <summary>How somebody is: shares of health and magic, and the seconds until his skill.</summary>
public sealed record Condition(float Health, float Magic, float SkillWait);
