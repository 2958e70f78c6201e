using System.Globalization;
using LocalServer.Player;

namespace Bench.Balance;

using static Models;

/// <summary>Notes what the player sees for the first time, how long he waited for it, and where his currencies came from.</summary>
internal sealed class Diary(TextWriter log)
{
    private readonly HashSet<string> known = [];
    private readonly SortedDictionary<string, Dictionary<int, double>> income = new(StringComparer.Ordinal);
    private readonly SortedDictionary<string, int> refusals = new(StringComparer.Ordinal);
    private int lastNews;

    /// <summary>In words, what was new since somebody emptied it.</summary>
    public List<string> Fresh { get; } = [];

    /// <summary>Seconds played in all.</summary>
    public int Seconds { get; set; }

    /// <summary>What was new since <see cref="BeginVisit"/>.</summary>
    public int News { get; private set; }

    /// <summary>Seconds without anything new; the longest since <see cref="BeginVisit"/>.</summary>
    public int LongestWait { get; private set; }

    /// <summary>The team's greatest power since <see cref="BeginVisit"/>; a rebirth takes the part that gold has bought.</summary>
    public long BestPower { get; private set; }

    public static string Short(double value) =>
        value.ToString(Math.Abs(value) < 1e5 ? "0" : "0.00e0", CultureInfo.InvariantCulture);

    public void BeginVisit() => (News, LongestWait, BestPower) = (0, 0, 0);

    public void Write(string text) => log.WriteLine(FormattableString.Invariant($"minute {Seconds / 60.0,6:0.0}  stage {BestStage,4}  {text}"));

    /// <summary>Something that a player tells a friend about. Only the first time counts.</summary>
    public void Note(string what)
    {
        if (!known.Add(what))
            return;
        Write($"NEW {what}");
        Fresh.Add(InWords(what));
        LongestWait = Math.Max(LongestWait, Seconds - lastNews);
        lastNews = Seconds;
        News++;
    }

    public void LookForNews(Player me)
    {
        foreach (int function in Self.unlockDic.Keys.Where(IsOpen))
            Note($"function {function}");
        foreach (int place in Board.unlockPlaces)
            Note($"position {place}");
        foreach (int map in me.Server.Tables.Rows<LevelCombatConfig>().Where(static row => row.ID <= BestStage).Select(static row => row.mapId).Distinct())
            Note($"region {map}");
        if (IsOpen(GameFunction.Castles))
            foreach (var castle in me.Server.Tables.Rows<ChaosCastleConfig>().Where(static row => row.best_stage <= BestStage))
                Note($"castle of boss {castle.icon}");
        foreach (var row in Board.heroes.Values.Select(static hero => hero.Row()))
            Note($"{(row.IsMergeUnit ? "rascal" : "devil")} {row.initial_id}");
        // The handbook marks them as new; the colours of one are the same to it.
        foreach (int artifact in HotFixMode.GameModel.GetModel<HandbookModel>().shenqi)
            Note($"artifact {artifact}");
        LongestWait = Math.Max(LongestWait, Seconds - lastNews);
        BestPower = Math.Max(BestPower, Fighters.Sum(static devil => Devils.GetDevil(devil.guid)?.fightvalue ?? 0));
    }

    public void NoteIncome(string what, Dictionary<int, double> before, Dictionary<int, double> after)
    {
        if (!income.TryGetValue(what, out var sums))
            sums = income[what] = [];
        foreach (var (kind, amount) in after)
            if (amount > before.GetValueOrDefault(kind))
                sums[kind] = sums.GetValueOrDefault(kind) + amount - before.GetValueOrDefault(kind);
    }

    public void NoteRefusal(string what, MessageRetCode code) => refusals[$"{what}: {code}"] = refusals.GetValueOrDefault($"{what}: {code}") + 1;

    /// <summary>Sums up where each currency came from and where it went.</summary>
    public void Close(Wallet wallet)
    {
        foreach (var (what, sums) in income.Where(static source => source.Value.Count > 0))
            log.WriteLine($"from {what}: {List(sums)}");
        var rest = wallet.Earned.ToDictionary(static sum => sum.Key, sum => sum.Value - income.Values.Sum(sums => sums.GetValueOrDefault(sum.Key)));
        log.WriteLine($"from play itself: {List(rest)}");
        log.WriteLine($"spent: {List(wallet.Spent)}");
        log.WriteLine($"left: {List(wallet.Amounts)}");
        foreach (var (what, times) in refusals)
            log.WriteLine($"refused {times} times: {what}");
    }

    private static string InWords(string what)
    {
        string[] words = what.Split(' ');
        string? name = words[0] switch
        {
            "function" => "unlock_name",
            "devil" or "rascal" => "hero_",
            _ => null,
        };
        return name is null ? what : HotFixMode.Localization.Get(name + words[1]);
    }

    private static string List(Dictionary<int, double> sums) =>
        string.Join(", ", sums.Where(static sum => sum.Value > 0).OrderBy(static sum => sum.Key).Select(static sum => $"{(CoinEnum)sum.Key} {Short(sum.Value)}"));
}
