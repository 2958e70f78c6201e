namespace HotFix.Kestrav;

/// <summary>The keys that start a guide. Whoever does the thing says so with <see cref="GuideManager.SendTirggerEvent"/>.</summary>
public static class GuideTriggerConst
{
    // The main screen
    /// <summary>The main screen stands, a stage begins, or another guide has ended.</summary>
    public const string GUIDE_TRIGGER = nameof(GUIDE_TRIGGER);
    /// <summary>The main screen stands for the first time since the login.</summary>
    public const string AFTER_CREATE_ROLE = nameof(AFTER_CREATE_ROLE);
    public const string TRIGGER_DEVIL_EGG_ADV = nameof(TRIGGER_DEVIL_EGG_ADV);
    public const string OPEN_SECOND_BATTLE_POS = nameof(OPEN_SECOND_BATTLE_POS);
    public const string CLICK_SECOND_BATTLE_POS = nameof(CLICK_SECOND_BATTLE_POS);
    public const string FIRST_COMPOUND_DEVIL = nameof(FIRST_COMPOUND_DEVIL);
    public const string FIRST_CALL_TIME_ZERO = nameof(FIRST_CALL_TIME_ZERO);
    public const string TRIGGER_MERGE_DEMON = nameof(TRIGGER_MERGE_DEMON);
    public const string RELEASE_SKILL = nameof(RELEASE_SKILL);

    // Panels and views
    public const string OPEN_CONTRACT_SKILL = nameof(OPEN_CONTRACT_SKILL);
    public const string OPEN_WORLD_MAP = nameof(OPEN_WORLD_MAP);
    public const string OPEN_CHOAS_CASTLE = nameof(OPEN_CHOAS_CASTLE);
    public const string OPEN_ARICRAFT = nameof(OPEN_ARICRAFT);
    public const string FIRST_CLICK_ARICRAFT_ENCHANT = nameof(FIRST_CLICK_ARICRAFT_ENCHANT);
    public const string OPEN_DEVIL_GROWTH = nameof(OPEN_DEVIL_GROWTH);
    public const string OPEN_REBIRTH = nameof(OPEN_REBIRTH);
    public const string CLOSE_REWARD_POP1 = nameof(CLOSE_REWARD_POP1);
    public const string CLOSE_REWARD_POP2 = nameof(CLOSE_REWARD_POP2);

    // Not raised yet
    public const string OPEN_GENERATE_ACCELERATE = nameof(OPEN_GENERATE_ACCELERATE);
    public const string FINISHED_NEWPLAYER_RELEASE_SKILL = nameof(FINISHED_NEWPLAYER_RELEASE_SKILL);
    public const string FINISHED_NEWPLAYER_FIFTH_STAGE = nameof(FINISHED_NEWPLAYER_FIFTH_STAGE);
    public const string TRIGGER_DEVIL_EGG_ADV_1 = nameof(TRIGGER_DEVIL_EGG_ADV_1);
}
