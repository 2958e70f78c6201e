namespace HotFix.Kestrav.Battle;

public enum CharacterMotionType
{
    None = 0,
    Idle = 1,
    Walk = 2,
    Attack = 3,
    Skill = 4,
    Die = 5,
    BeHit = 6,
    Win = 7,
}

public enum CharacterAIBehaviorType
{
    /// <summary>Walk towards the target.</summary>
    AITrack = 0,
    AIAttack = 1,
    AISkill = 2,
}

public enum CharacterAITrigger
{
    Distance = 0,
    Blood = 1,
}

/// <summary>How a character behaves in battle: the text that its row names by "battle_jason". Shared by all who behave alike.</summary>
public sealed class CharacterBattleConfig
{
    public List<CharacterMotionConfig> characterMotion = [];

    /// <summary>What it may do, the most wanted first.</summary>
    public List<CharacterAIBehaviorConfig> aiTriggerAiBehaviorConfig = [];
}

/// <summary>The clip that shows a motion.</summary>
public sealed class CharacterMotionConfig
{
    public CharacterMotionType characterMotionType = CharacterMotionType.Attack;
    public string motionClipName = "";
    public double moveSpeed;
}

public sealed class CharacterAIBehaviorConfig
{
    public CharacterAIBehaviorType type;

    /// <summary>The chance that it is done when its conditions hold, each time it comes up.</summary>
    public double percent;

    public List<string> param = [];
    public List<CharacterAITriggerConfig> triggerCondition = [];
}

public sealed class CharacterAITriggerConfig
{
    public CharacterAITrigger type;

    /// <summary>For a distance: the least and the most, in hundredths of a battlefield unit.</summary>
    public List<string> param = [];
}
