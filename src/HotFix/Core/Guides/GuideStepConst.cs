namespace HotFix.Kestrav;

/// <summary>The keys that end a step of a guide. Whoever does the thing says so with <see cref="GuideManager.SendGuideStepEvent"/>.</summary>
public static class GuideStepConst
{
    // A tap
    /// <summary>A tap anywhere, also outside of what is lit.</summary>
    public const string CLICK_GUIDE = nameof(CLICK_GUIDE);
    /// <summary>A tap on what is lit, which is pressed with it.</summary>
    public const string CLICK_GUIDE_LIGHT = nameof(CLICK_GUIDE_LIGHT);

    // The merge board
    /// <summary>A devil was placed. The finger shows how.</summary>
    public const string BATTLE_POS1 = nameof(BATTLE_POS1);
    /// <summary>Two devils were merged. The finger shows how.</summary>
    public const string COMPOUND_DEVIL = nameof(COMPOUND_DEVIL);

    // The main screen
    public const string CLICK_NEWPLAYERTASK = nameof(CLICK_NEWPLAYERTASK);
    public const string CLICK_AUTO_COMPOUND = nameof(CLICK_AUTO_COMPOUND);
    public const string CLICK_GENERATE_ACCERATE = nameof(CLICK_GENERATE_ACCERATE);
    public const string CLICK_CALL_BTN = nameof(CLICK_CALL_BTN);
    public const string CLICK_MAINVIEW_ADV_BTN = nameof(CLICK_MAINVIEW_ADV_BTN);
    public const string CLICK_WORLD_MAP_BTN = nameof(CLICK_WORLD_MAP_BTN);
    public const string CLICK_ARTIFACT_BTN = nameof(CLICK_ARTIFACT_BTN);
    public const string CLICK_BATTLE_ACCERATE = nameof(CLICK_BATTLE_ACCERATE);
    public const string CLICK_AUTO_BATTLE = nameof(CLICK_AUTO_BATTLE);
    public const string CLICK_BATTLE_POS2 = nameof(CLICK_BATTLE_POS2);
    public const string CLICK_REBORN = nameof(CLICK_REBORN);
    public const string CLICK_REBORN_FUNCTION = nameof(CLICK_REBORN_FUNCTION);

    // Devils and contracts
    public const string OPEN_DEVIL_BTN = nameof(OPEN_DEVIL_BTN);
    public const string CLICK_DEVIL_DETAIL = nameof(CLICK_DEVIL_DETAIL);
    public const string CLICK_SOUL_UPGRADE = nameof(CLICK_SOUL_UPGRADE);
    public const string CLICK_GOLD_UPGRADE_FUNCTION = nameof(CLICK_GOLD_UPGRADE_FUNCTION);
    public const string CLICK_SOUL_UPGRADE_FUNCTION = nameof(CLICK_SOUL_UPGRADE_FUNCTION);
    public const string OPEN_CONTRACT_VIEW = nameof(OPEN_CONTRACT_VIEW);
    public const string CLICK_MAGIC_UPGRADE_FUNCTION = nameof(CLICK_MAGIC_UPGRADE_FUNCTION);

    // Artifacts
    public const string CLICK_ARTIFACT_SAVEDEPOT = nameof(CLICK_ARTIFACT_SAVEDEPOT);
    public const string CLICK_ARTIFACT_EQUIPPOT = nameof(CLICK_ARTIFACT_EQUIPPOT);
    public const string CLICK_ARTIFACT_DETAIL = nameof(CLICK_ARTIFACT_DETAIL);
    public const string CLICK_EQUIP_ARTIFACT = nameof(CLICK_EQUIP_ARTIFACT);
    public const string CLICK_ARTIFACT_DETAIL_WASH = nameof(CLICK_ARTIFACT_DETAIL_WASH);

    // The world map
    public const string CLICK_MAGIC_VALLY = nameof(CLICK_MAGIC_VALLY);
    public const string CLICK_CHAOS_CASTLE = nameof(CLICK_CHAOS_CASTLE);
    public const string CLICK_MAGIC_VALLY_CHALLENGE = nameof(CLICK_MAGIC_VALLY_CHALLENGE);
    public const string OPEN_CHAOS_LEVEL_ENTER = nameof(OPEN_CHAOS_LEVEL_ENTER);
    public const string CLICK_CHAOS_ROOM = nameof(CLICK_CHAOS_ROOM);
    public const string CLICK_CHAOS_CHALLENGE = nameof(CLICK_CHAOS_CHALLENGE);

    // Popups
    public const string OPEN_REWARD_POP_WIN = nameof(OPEN_REWARD_POP_WIN);
    public const string CLOSE_REWARD_POP_WIN = nameof(CLOSE_REWARD_POP_WIN);
    public const string OPEN_UNLOCK_REWARD_POP_WIN = nameof(OPEN_UNLOCK_REWARD_POP_WIN);
    public const string CLOSE_UNLOCK_REWARD_POP_WIN = nameof(CLOSE_UNLOCK_REWARD_POP_WIN);
    public const string EXIT_OK_DIALOG_VIEW = nameof(EXIT_OK_DIALOG_VIEW);
    public const string OPEN_EGG_REWARD_POP_WIN = nameof(OPEN_EGG_REWARD_POP_WIN);
    public const string CLOSE_EGG_REWARD_POP_WIN = nameof(CLOSE_EGG_REWARD_POP_WIN);
}
