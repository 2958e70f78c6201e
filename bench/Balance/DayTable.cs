/*
 * Gathers the figures of one day and turns them into a row of a Markdown table. Add must run after
 * each visit, while the diary still holds that visit's numbers. Describe runs after the last visit
 * and reads stage, level, purse and artifacts from the role as it is then.
 */
using LocalServer.Equipment;
using LocalServer.Player;
using LocalServer.Roles;

namespace Bench.Balance;

/// <summary>The row of a day: how far the player has come, what he has left, and how much there was to see.</summary>
internal sealed class DayTable(int day)
{
    /// <summary>
    /// The order is part of the table: the first five fill a column each, the other four share one,
    /// and Head names them in the same order.
    /// </summary>
    private static readonly CoinEnum[] Currencies =
    [
        CoinEnum.Gold, CoinEnum.Soul, CoinEnum.Magina, CoinEnum.Diamond, CoinEnum.CompoundAnima, CoinEnum.AwakeningStone,
        CoinEnum.HighLevelAwakeningStone, CoinEnum.EnergyStone, CoinEnum.ArtifactStrenStone,
    ];

    private readonly List<int> news = [];
    private int longestWait;
    private double power;

    public static string Head { get; } = string.Join('\n',
        "| day | best stage | rebirths | level | power | gold | souls | magina | diamonds | merge anima " +
            "| awakening, great, energy, strengthening stones | artifacts | new in each visit | longest wait, minutes |",
        "|--|--|--|--|--|--|--|--|--|--|--|--|--|--|");

    /// <summary>Adds the visit that has just ended.</summary>
    public void Add(Diary diary)
    {
        news.Add(diary.News);
        // The longest single wait of the day counts, not the sum: visits with 300 and 500 seconds
        // give 500, which Describe shows as 8 whole minutes.
        longestWait = Math.Max(longestWait, diary.LongestWait);
        power = Math.Max(power, diary.BestPower);
    }

    public string Describe(Role role)
    {
        var profile = role.Get<Profile>();
        string[] has = [.. Currencies.Select(kind => Diary.Short(role.Get<Wallet>().Has((EItemType)kind)))];
        object[] cells =
        [
            day, profile.BestStage, profile.Rebirths, profile.Level, Diary.Short(power), .. has[..5], string.Join(", ", has[5..]),
            role.Get<Armoury>().Artifacts.Count, string.Join(", ", news), longestWait / 60,
        ];
        return $"| {string.Join(" | ", cells)} |";
    }
}
