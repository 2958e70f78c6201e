/*
 * Names nodes of the tree that RedPointSystem builds from its file, so that features and views
 * needn't spell out paths. A path is split at its dots: the first part picks the root, and
 * FindChild then goes down one part at a time, comparing whole paths. Counts are set at leaves and
 * summed upwards, so where a path stands decides which badges light up with it. Each string has to
 * equal a key in the file to the letter; otherwise the lookup gives null and the call does nothing
 * but log.
 */
namespace HotFix.Kestrav;

/// <summary>The paths of the badge tree that code speaks of.</summary>
public static class RedPointConst
{
    /// <summary>
    /// The root, and the only path here without a dot. Its count is the sum of its direct children.
    /// </summary>
    public const string Main = "Main";
    public const string Task = "Main.Task";
    /// <summary>
    /// From "Main" the search tries "Main.Task", then "Main.Task.Daily". With 2 waiting at Finished
    /// and 1 at Box below it, this node counts 3; SetInvoke on a node that has children is refused.
    /// </summary>
    public const string TaskDaily = "Main.Task.Daily";
    public const string TaskDailyFinished = "Main.Task.Daily.Finished";
    public const string TaskDailyBox = "Main.Task.Daily.Box";
    public const string TaskWeekly = "Main.Task.Weekly";
    public const string TaskWeeklyFinished = "Main.Task.Weekly.Finished";
    public const string TaskWeeklyBox = "Main.Task.Weekly.Box";
    /// <summary>
    /// Hangs directly below Task, without a node in between as Daily, Weekly and Circle have.
    /// </summary>
    public const string TaskAchieveFinished = "Main.Task.AchieveFinished";
    public const string TaskCircle = "Main.Task.Circle";
    public const string TaskCircleFinished = "Main.Task.Circle.Finished";
    public const string TaskCircleEnter = "Main.Task.Circle.Enter";

    public const string Turntable = "Main.Turntable";
    public const string NoviceTask = "Main.NoviceTask";
    public const string NoviceTaskDevil = "Main.NoviceTask.Devil";
    public const string NoviceTaskTab1 = "Main.NoviceTask.Tab1";
    public const string NoviceTaskTab2 = "Main.NoviceTask.Tab2";
    public const string NoviceTaskTab3 = "Main.NoviceTask.Tab3";
    public const string NoviceTaskTab4 = "Main.NoviceTask.Tab4";

    public const string World = "Main.World";
    public const string WorldMap = "Main.World.Map";
    public const string Magic = "Main.World.Magic";
    /// <summary>
    /// The last part is spelled differently from the constant's name; the string is what the lookup
    /// uses.
    /// </summary>
    public const string ChaosCastle = "Main.World.ChasoCastle";
    public const string Arena = "Main.World.Arena";
    /// <summary>
    /// Lies below Map, so its count goes up through WorldMap and World and leaves Magic untouched.
    /// </summary>
    public const string WorldMapMagicVallyRankReward = "Main.World.Map.MagicVallyRankReward";

    public const string Gift = "Main.Gift";
    public const string Information = "Main.Information";
    public const string Sign = "Main.Sign";

    public const string Activities = "Main.Activities";
    /// <summary>
    /// These parts count from 0, while the tabs of NoviceTask count from 1.
    /// </summary>
    public const string ActivitiesTab0 = "Main.Activities.0red";
    public const string ActivitiesTab1 = "Main.Activities.1red";
    public const string ActivitiesTab2 = "Main.Activities.2red";
    public const string ActivitiesTab3 = "Main.Activities.3red";
    public const string ActivitiesTab4 = "Main.Activities.4red";
    public const string ActivitiesTab5 = "Main.Activities.5red";
    public const string ActivitiesTab6 = "Main.Activities.6red";
    public const string ActivitiesTab7 = "Main.Activities.7red";

    public const string Mall = "Main.Mall";
    /// <summary>
    /// Sums the four nodes below it and passes the result on to Mall.
    /// </summary>
    public const string ExchangeMall = "Main.Mall.ExchangeMall";
    public const string HonorScore = "Main.Mall.ExchangeMall.HonorScore";
    public const string CallBook = "Main.Mall.ExchangeMall.CallBook";
    public const string Aritifact = "Main.Mall.ExchangeMall.AritifactScore";
    public const string Essence = "Main.Mall.ExchangeMall.EssenceScore";

    public const string Guild = "Main.Guild";
    /// <summary>
    /// The lookup minds upper and lower case: "Main.Guild.InfoPutIn" would not find a node keyed
    /// like this one.
    /// </summary>
    public const string InfoPutIn = "Main.Guild.infoputin";
    public const string InfoSign = "Main.Guild.infosign";
    public const string MemberSign = "Main.Guild.membersign";
    public const string RankingSign = "Main.Guild.rankingsign";
    public const string ContentSign = "Main.Guild.contentsign";

    public const string Shrink = "Main.Shrink";
    public const string ShrinkHandbook = "Main.Shrink.Handbook";
    public const string HandbookTop1RedPoint = "Main.Shrink.Handbook.Top1RedPoint";
    public const string HandbookTop2RedPoint = "Main.Shrink.Handbook.Top2RedPoint";
    public const string HandbookDevilViewBtn1RedPoint = "Main.Shrink.Handbook.Top1RedPoint.Btn1RedPoint";
    public const string HandbookDevilViewBtn2RedPoint = "Main.Shrink.Handbook.Top1RedPoint.Btn2RedPoint";
    public const string HandbookDevilViewBtn3RedPoint = "Main.Shrink.Handbook.Top1RedPoint.Btn3RedPoint";
    public const string HandbookDevilViewBtn4RedPoint = "Main.Shrink.Handbook.Top1RedPoint.Btn4RedPoint";
    /// <summary>
    /// Sits below Btn1RedPoint, which makes that button an inner node. Going from 0 to 1 here
    /// raises Btn1RedPoint, Top1RedPoint, Handbook, Shrink and Main by one each.
    /// </summary>
    public const string HandbookDevilViewReward1Point = "Main.Shrink.Handbook.Top1RedPoint.Btn1RedPoint.Reward1Point";
    public const string HandbookDevilViewReward2Point = "Main.Shrink.Handbook.Top1RedPoint.Btn2RedPoint.Reward2Point";
    public const string HandbookDevilViewReward3Point = "Main.Shrink.Handbook.Top1RedPoint.Btn3RedPoint.Reward3Point";
    public const string HandbookDevilViewReward4Point = "Main.Shrink.Handbook.Top1RedPoint.Btn4RedPoint.Reward4Point";
    public const string HandbookArtifactViewRed = "Main.Shrink.Handbook.Top2RedPoint.ArtifactRed";
}
