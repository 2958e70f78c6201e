/*
 * Gives code a name for each numeric id in the unlock table, where UnlockConfig holds the
 * conditions of the row with the same id and its RequiredRows attribute ties that table to these
 * constants. The numbers must therefore agree with the table: changing one points its name at
 * another row's conditions. As constants they are compiled into the code that uses them, so a
 * changed number reaches other assemblies only when they are rebuilt.
 */
namespace HotFix.Kestrav;

/// <summary>The functions of the game that open one after another: the rows of <c>a_type_unlock</c>, one for each name here.</summary>
public static class GameFunction
{
    public const int LuckyWheel = 1;
    public const int Tasks = 2;
    public const int DailyTasks = 3;
    public const int WeeklyTasks = 4;
    public const int Achievements = 5;
    public const int CircleTasks = 6;
    /// <summary>
    /// The ids have gaps, here from 6 to 8, so they serve neither as array indexes nor as a range
    /// to loop over.
    /// </summary>
    public const int SignIn = 8;
    public const int Rebirth = 9;
    public const int AutomaticSkills = 10;
    public const int FasterBattles = 11;
    public const int AutomaticMerging = 12;
    public const int FasterSummons = 13;
    public const int TidyUp = 14;
    public const int Chat = 15;
    public const int Research = 28;
    public const int DiamondContracts = 29;
    public const int ContractShop = 30;
    public const int Artifacts = 31;
    public const int World = 36;
    public const int Valley = 37;
    public const int Castles = 38;
    public const int Arena = 40;
    public const int Guild = 43;
    public const int Mall = 44;
    public const int Profile = 46;
    public const int FirstSteps = 47;
    public const int Mail = 48;
    public const int Settings = 50;
    public const int DevilGrowth = 51;
    public const int MergeBoard = 53;
    public const int Events = 54;
    public const int SoulPower = 55;
    public const int Menu = 56;
    public const int DefeatAdvice = 57;
    public const int PlaceChoice = 58;
    public const int FollowUs = 61;
    public const int Invite = 62;
    public const int Rating = 63;
    public const int GiftCodes = 64;
    public const int AccountBinding = 65;
}
