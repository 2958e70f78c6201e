namespace LocalServer;

/// <summary>What a task counts. The values stand in the column "cond_type" of the task table.</summary>
public enum TaskCondition
{
    Summon = 1,
    Merge = 2,

    /// <summary>The best stage reached; the progress is the stage.</summary>
    ReachStage = 3,

    /// <summary>Merges that give the grade of the first parameter or a better one.</summary>
    MergeUpToGrade = 4,

    /// <summary>Battle positions that hold somebody at the same time.</summary>
    FillBattlePositions = 5,
    RaiseGoldLevel = 6,

    /// <summary>Different devils owned.</summary>
    OwnDevils = 7,
    Rebirth = 8,
    RaiseSoulLevel = 9,
    RaiseContract = 10,
    SpinWheel = 11,
    SignIn = 12,

    /// <summary>Skills released by hand.</summary>
    CastSkill = 13,
    UseBattleSpeedUp = 14,
    UseAutomaticMerging = 15,
    AwakenDevil = 16,
    RaiseSkill = 17,
    FightInValley = 18,
    WinCastleRoom = 19,
    FightInArena = 20,

    /// <summary>Artifacts worn at the same time.</summary>
    WearArtifacts = 21,
    StrengthenArtifact = 22,
    TakeArtifactApart = 23,
    TakeDevilApart = 24,
    Exchange = 25,
    SignInAtGuild = 26,
    Chat = 27,
    ClaimDailyTask = 29,
    WatchVideo = 30,

    /// <summary>The highest gold level of any devil.</summary>
    ReachGoldLevel = 32,
    OpenStageChest = 33,
    WinStage = 35,
    WashArtifact = 36,
    HatchDevil = 38,
}
