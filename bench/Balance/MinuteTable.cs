using LocalServer.Progress;

namespace Bench.Balance;

using static Models;

/// <summary>
/// A long visit minute by minute, for the first hours of a game: how far the player is, and what he sees for the first time. It ends
/// with what he would complain about: where he stood still, where nothing was new, and how alike his devils were.
/// </summary>
internal sealed class MinuteTable(Diary diary)
{
    private const int Patience = 4 * 60;
    private const int FirstDevils = 30;

    private readonly List<string> complaints = [];
    private readonly HashSet<ulong> known = [];
    private readonly HashSet<uint> steps = [];
    private readonly List<int> devils = [];
    private int bestOfLife;
    private int standsSince;
    private int record;
    private int recordSince;
    private int longestWithoutRecord;
    private int away;
    private int lastNews;

    public static string Head { get; } = "| minute | stage | best | power | devils, kinds | new |\n|--|--|--|--|--|--|";

    /// <summary>Looks at the game after each second. A finished first step counts as news here, since it brings something.</summary>
    public void Look(Player me)
    {
        foreach (var devil in Board.heroes.Values.Where(devil => Characters.CheckIsDevil(devil.heroid) && known.Add(devil.guid)))
            devils.Add(devil.Row().initial_id);
        var tasks = me.Server.Part<Tasks>();
        foreach (uint step in me.See(role => role.Get<TaskBook>().Tasks
            .Where(task => task.Status == (int)ETaskStatus.ETS_COMMIT && tasks.KindOf(task) == TaskKind.Novice).Select(static task => task.TaskID).ToArray()))
            if (steps.Add(step))
                diary.Fresh.Add($"first step {steps.Count}");

        // Castles, arena and valley are no standing still.
        if (me.SecondsAway > away)
            (away, standsSince, recordSince) = (me.SecondsAway, standsSince + 1, recordSince + 1);
        if (Self.currentLevel > bestOfLife || Self.currentLevel < bestOfLife / 2)
        {
            Complain(standsSince, $"stood still at stage {bestOfLife}");
            (bestOfLife, standsSince) = (Self.currentLevel, diary.Seconds);
        }
        if (BestStage > record)
        {
            longestWithoutRecord = Math.Max(longestWithoutRecord, diary.Seconds - recordSince);
            (record, recordSince) = (BestStage, diary.Seconds);
        }
        if (diary.Fresh.Count > 0 && diary.Seconds > lastNews)
        {
            Complain(lastNews, "nothing new");
            lastNews = diary.Seconds;
        }
        if (diary.Seconds % 60 != 0)
            return;
        Console.WriteLine($"| {diary.Seconds / 60} | {Self.currentLevel} | {BestStage} | {Diary.Short(diary.BestPower)} | {devils.Count}, {devils.Distinct().Count()} | {string.Join(", ", diary.Fresh)} |");
        diary.Fresh.Clear();
    }

    public void Close()
    {
        Complain(standsSince, $"stood still at stage {bestOfLife}");
        Complain(lastNews, "nothing new");
        Console.WriteLine($"\nFirst {FirstDevils} devils: {devils.Take(FirstDevils).Distinct().Count()} kinds.\nLongest way to a new best stage: {Math.Max(longestWithoutRecord, diary.Seconds - recordSince) / 60} minutes.\nLonger than {Patience / 60} minutes:");
        complaints.ForEach(Console.WriteLine);
    }

    private void Complain(int since, string what)
    {
        if (diary.Seconds - since > Patience)
            complaints.Add(FormattableString.Invariant($"- {what} from minute {since / 60.0:0.0} to {diary.Seconds / 60.0:0.0}"));
    }
}
