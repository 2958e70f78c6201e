namespace HotFix.Kestrav.PBMessage;

// Meanings of numbers that messages carry as plain integers. Some have no use in the client and are kept for the servers.

/// <summary>How the connection stands. The network module hands it on as the local message MSG_NETWORK_STATUS_NTY.</summary>
public enum EConnectStatus
{
    ECS_SUCCESSED = 0, ECS_FAILURE = 1, ESC_DISCONNECT = 2, ECS_RECON_FAIL = 3,

    // A heartbeat goes out while the one before is still unanswered, or after it was answered.
    ECS_WEAKLY_CONNECTED = 10, ECS_STRONGLY_CONNECTED = 11,
}

/// <summary>Ranges of object ids and the timed game modes 501 to 506.</summary>
public enum EItemType
{
    EIT_NONE = 0, EIT_MONEY_GOLD = 1, EIT_MONEY_SOUL = 2, EIT_MONEY_MAGICKA = 3, EIT_MONEY_DIAMOND = 4, EIT_MONEY_END = 99,
    EIT_EQUIP = 100, EIT_EQUIP_END = 149, EIT_HALO = 150, EIT_HALO_END = 199, EIT_BADGE = 200, EIT_BADGE_END = 299,
    EIT_HERO = 300, EIT_HERO_END = 500, EIT_WXTZ_TIME = 501, EIT_MAGIC_TIME = 502, EIT_CASTLE_TIME = 503,
    EIT_ARENA_TIME = 504, EIT_TTS_TIME = 505, EIT_TS_TIME = 506, EIT_PRIAVE = 900, EIT_PRIAVE_END = 999,
    EIT_BOXRAND = 1000, EIT_BOXRAND_END = 1049, EIT_BOXSELECT = 1050, EIT_BOXSELECT_END = 1099,
}

public enum ETaskStatus { ETS_INIT = 0, ETS_ACCEPT = 1, ETS_FINISH = 2, ETS_COMMIT = 3 }

/// <summary>Achievements are "success", circle tasks "cyclic", novice tasks "newer".</summary>
public enum ETaskType { ETT_DEFAULT = 0, ETT_SUCCESS = 1, ETT_DAILY = 2, ETT_WEEKLY = 3, ETT_CYCLIC = 4, ETT_NEWER = 5 }

public enum EChatChannel { CHL_NONE = 0, CHL_WORLD = 1, CHL_PRIVATE = 2, CHL_GUILD = 3, CHL_ROLLTIP = 4, CHL_POP = 5 }
public enum EMailType { EMT_BEGIN = 0, EMT_CUSTOM = 1, EMT_ARENA = 2, EMT_PRIV = 3 }
public enum EMailStatus { EMS_NEWMAIL = 0, EMS_RECEIVED = 1 }
public enum EGuildPos { EGP_MEMBER = 0, EGP_LEADER = 1, EGP_VICELEADER = 2, EGP_ELITE = 3 }

/// <summary>A line of a guild's record; the four POS values are changes of position.</summary>
public enum EGuildRecord
{
    EGR_NONE = 0, EGR_ADD = 1, EGR_QUIT = 2, EGR_KICK = 3,
    EGR_POS1 = 4, EGR_POS2 = 5, EGR_POS3 = 6, EGR_POS4 = 7, EGR_CREATE = 8,
}

/// <summary>Kinds of timed activities, the activityid of their messages.</summary>
public enum EActinvtyID
{
    EAI_BEGIN = 0, EAI_LOGIN_SUM = 1, EAI_CHARGE_SUM = 2, EAI_CHARGE_CONTINUE = 3, EAI_EXPEND_SUM = 4,
    EAI_SPRINT_POEWER = 5, EAI_SPRINT_STAGE = 6, EAI_CHARGE_FUND = 7, EAI_INVITE_REWARD = 8,
}

public enum EFunctionType { FUNC_BEGIN_ID = 0, FUNC_END_ID = 150 }

public enum EObjectType
{
    OT_NONE = 0, OT_PLAYER = 1, OT_NPC = 2, OT_MONSTER = 3, OT_PET = 4,
    OT_MOUNT = 5, OT_MACHINE = 6, OT_PARTNER = 7, OT_SUMMON = 8,
}

public enum EBagType
{
    EBT_NONE = 0, EBT_ITEM = 1, EBT_GEM = 2, EBT_FASHION = 3, EBT_CHIP = 4, EBT_RUNE = 5, EBT_TASK = 6, EBT_SOUL = 7, EBT_CARD = 8,
}

public enum EAttrID
{
    EA_HP = 0, EA_MP = 1, EA_HP_MAX = 2, EA_MP_MAX = 3, EA_SPEED = 4, EA_ATTACK = 5, EA_ELEMENT = 6, EA_MAGIC_DEF = 7,
    EA_PHYSIC_DEF = 8, EA_HIT_RATE = 9, EA_DODGE = 10, EA_MORE_HURT = 11, EA_LESS_HURT = 12, EA_CRIT_HIT = 13,
    EA_CRIT_DEF = 14, EA_CRIT_HURT = 15, EA_ATTR_NUM = 16,
}
