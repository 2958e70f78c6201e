namespace HotFix.Kestrav;

/// <summary>
/// The numbers that the rules of the game use: the rows of <c>a_type_game_default</c>, one for each name here. The table's remarks say
/// in which unit each is written.
/// </summary>
public static class GameParameter
{
    // What contracts change.
    public const int BoardPlaces = 1;
    public const int SummonEnergy = 2;
    public const int SummonInterval = 3;
    public const int BattleSpeed = 6;
    public const int BetterSummon = 12;
    public const int MergeSkipsGrade = 13;
    public const int MoreAnima = 14;
    public const int MoreExperience = 15;
    public const int MoreWhileAway = 21;
    public const int FullerChests = 22;
    public const int MoreGold = 31;
    public const int MoreSouls = 32;
    public const int MoreRebirthSouls = 33;

    // Players and devils.
    public const int FasterSummons = 4;
    public const int GrowthStandard = 11;
    public const int RebirthStage = 48;
    public const int MagicRecovery = 78;
    public const int AdviceTime = 88;
    public const int MergesUntilGuide = 90;
    public const int HeadStage = 91;
    public const int LetterPause = 94;
    public const int LongestLetter = 95;
    public const int SkillAwakening = 96;
    public const int FusionStage = 97;
    public const int FirstDevil = 98;
    public const int StartDiamonds = 99;
    public const int FirstPurchaseWorth = 104;
    public const int ChecksUntilRating = 123;

    // Arena, valley and castles.
    public const int ValleyTime = 7;
    public const int CastleKeys = 49;
    public const int ValleyKeys = 51;
    public const int OpponentPrice = 79;

    // The device.
    public const int LowFrameRate = 201;
    public const int UsualFrameRate = 202;
    public const int HighFrameRate = 203;
    public const int ShortIdleTime = 210;
    public const int LongIdleTime = 211;

    // Artifacts.
    public const int WornArtifacts = 8;
    public const int StarShare = 53;
    public const int StrengthenStones = 55;
    public const int StrengthenMagina = 56;
    public const int RepairAnima = 57;
    public const int RepairDiamonds = 58;
    public const int WashMagina = 939;
    public const int WashDiamonds = 940;
    public const int WashGrades = 941;
    public const int WashMaginaForLocked = 942;
    public const int WashDiamondsForLocked = 943;

    // What a devil's levels cost.
    public const int GoldLevelStart = 910;
    public const int GoldLevelSlope = 911;
    public const int GoldLevelGrowth = 912;
    public const int GoldLevelExponent = 913;
    public const int GoldLevelDivisor = 914;
    public const int SoulLevelStart = 915;
    public const int SoulLevelSlope = 916;
    public const int SoulLevelGrowth = 917;
    public const int SoulLevelExponent = 918;
    public const int SoulLevelDivisor = 919;

    // What stages pay.
    public const int MonsterGoldStart = 920;
    public const int MonsterGoldSlope = 921;
    public const int MonsterGoldGrowth = 922;
    public const int MonsterGoldExponent = 923;
    public const int MonsterGoldDivisor = 924;
    public const int StageSoulsStart = 925;
    public const int StageSoulsSlope = 926;
    public const int StageSoulsGrowth = 927;
    public const int StageSoulsExponent = 928;
    public const int StageSoulsDivisor = 929;

    // Player levels beyond their table.
    public const int ExperienceStart = 930;
    public const int ExperienceSlope = 931;
    public const int ExperienceGrowth = 932;
    public const int ExperienceExponent = 933;
    public const int ExperienceDivisor = 934;
    public const int ExperienceForLevel = 935;
    public const int ExperienceScale = 936;

    // The weights of the combat power.
    public const int PowerScale = 951;
    public const int PowerOfBody = 952;
    public const int PowerOfHealth = 953;
    public const int PowerOfCriticals = 954;
    public const int PowerOfShares = 955;
    public const int PowerOfExtras = 956;
    public const int PowerOfInterval = 957;
    public const int PowerOffset = 958;
    public const int PowerOfLevelsStart = 959;
    public const int PowerOfLevels = 960;
    public const int PowerOfSquares = 961;
    public const int PowerOfLimit = 962;

    // Guilds.
    public const int GuildFounding = 1010;

    // What only the server reckons with.
    public const int LongestAbsence = 1001;
    public const int AbsenceForEnemy = 1002;
    public const int AbsenceForStage = 1003;
    public const int StageChestChance = 1004;
    public const int ChestDiamondsChance = 1005;
    public const int EggChance = 1006;
    public const int EggPause = 1007;
    public const int SoulsForHourAway = 1008;
    public const int StagesForJump = 1009;
}
