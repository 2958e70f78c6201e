using System.Globalization;

namespace HotFix.Kestrav;

using static ExchangeOfficeConfig;

/// <summary>
/// Knows for which boxes of the exchange the player has saved enough, so that badges can say so. Whoever has been to the mall has seen
/// it: for a day nothing new is said.
/// </summary>
public sealed class MallRed
{
    private const string DateForm = "yyyy-MM-dd HH:mm:ss";

    /// <summary>The currencies with the group of boxes that they pay.</summary>
    private static readonly Dictionary<CoinEnum, int> Groups = new()
    {
        [CoinEnum.HonorScore] = Honour,
        [CoinEnum.SummonBook] = SummonBooks, [CoinEnum.GodSummonBook] = SummonBooks,
        [CoinEnum.FiveStarDevilSoul] = DevilSouls, [CoinEnum.SixStarDevilSoul] = DevilSouls,
        [CoinEnum.BlueShenqiChip] = ArtifactShards, [CoinEnum.PurpleShenqiChip] = ArtifactShards, [CoinEnum.RedShenqiChip] = ArtifactShards,
        [CoinEnum.GoldenShenqiChip] = ArtifactShards, [CoinEnum.SuitShenqiChip] = ArtifactShards, [CoinEnum.ColorShenqiChip] = ArtifactShards,
    };

    /// <summary>The currencies of which the player has more than some box costs.</summary>
    private readonly HashSet<CoinEnum> money = [];

    /// <summary>Summon books that are enough.</summary>
    public int call => Count(SummonBooks);

    public int honour => Count(Honour);

    public int soul => Count(DevilSouls);

    /// <summary>Kinds of artifact shards that are enough.</summary>
    public int debris => Count(ArtifactShards);

    private static MallModel Mall => HotFixMode.GameModel.GetModel<MallModel>();

    private static PlayerModel Player => HotFixMode.GameModel.GetModel<PlayerModel>();

    private static string Key => GlobalVariable.roleId + "ExchangeRed";

    private static DateTime Now => EXTool.GetServerNowTime(Player.ServerNowTime);

    /// <summary>The player has been to the mall within the last day.</summary>
    public static bool GetShow() =>
        DateTime.TryParseExact(GameEngine.Current.Settings.GetString(Key), DateForm, CultureInfo.InvariantCulture, DateTimeStyles.None, out var seen)
        && (Now - seen).Duration() < TimeSpan.FromDays(1);

    /// <summary>A currency has a new amount.</summary>
    public void CurrencyEnough(CoinEnum coin, double count)
    {
        if (!Groups.TryGetValue(coin, out int group) || GetShow())
            return;
        if (Mall.exchangeOfficeConfigDic.GetValueOrDefault(group, []).Exists(box => box.cost_type == (int)coin && count > box.cost_number))
            money.Add(coin);
        else
            money.Remove(coin);
    }

    /// <summary>Begins with what a role has.</summary>
    public void CountAll()
    {
        money.Clear();
        foreach (var coin in Groups.Keys)
            CurrencyEnough(coin, Player.GetCoinNumber(coin));
    }

    /// <summary>The player leaves the mall: the badges stay as they are until the next change, then they are quiet for a day.</summary>
    public void Close()
    {
        if (GetShow())
            return;
        Mall.HandleMallRed2();
        money.Clear();
        GameEngine.Current.Settings.SetString(Key, Now.ToString(DateForm, CultureInfo.InvariantCulture));
    }

    public void Forget() => money.Clear();

    private int Count(int group) => money.Count(coin => Groups[coin] == group);
}
