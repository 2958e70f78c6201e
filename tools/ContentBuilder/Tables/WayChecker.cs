using HotFix.Kestrav;
using static HotFix.Kestrav.JumpFunction;

namespace ContentBuilder.Tables;

/// <summary>
/// Compares "where to find it" with what is paid there: nobody shall be sent to a place that doesn't have the thing.
/// </summary>
internal sealed class WayChecker(IReadOnlyDictionary<string, TableLines> tables)
{
    private const string Ways = "a_type_object_getway.txt";
    private const string Drops = "c_type_drop_show.txt";

    public IEnumerable<ContentProblem> Check()
    {
        if (!tables.TryGetValue(Ways, out var ways))
            yield break;
        var paid = Enum.GetValues<JumpTarget>().ToDictionary(static target => target, GetPaid);
        foreach (var row in ways.Rows)
        {
            int item = row.NumbersAt(0).First();
            foreach (var target in row.NumbersAt(1).Select(static number => (JumpTarget)number).Where(target => !paid[target].Contains(item)))
                yield return new ContentProblem(ways.Source.Path, row.Number, $"{target} doesn't pay {item}; it is paid by {string.Join(", ", paid.Where(place => place.Value.Contains(item)).Select(static place => $"{(int)place.Key} {place.Key}"))}");
        }
    }

    /// <summary>What a player can get at a place: what its tables list, and what its rules give.</summary>
    private HashSet<int> GetPaid(JumpTarget place) => place switch
    {
        JumpTarget.TaskView => [.. Read("a_type_mission.txt", "object_id"), .. Read("a_type_mission_active.txt", "object_id"), .. ReadBoxes("a_type_mission_active.txt")],
        JumpTarget.MainView => [(int)CoinEnum.Gold, (int)CoinEnum.Magina, (int)CoinEnum.Diamond],
        // The way back to the board, where merges pay it.
        JumpTarget.None1 => [(int)CoinEnum.CompoundAnima],
        JumpTarget.DevilDecomView => [.. Read("a_type_hero_resolve.txt", "object_id"), .. Read("a_type_hero_resolve.txt", "reward_id")],
        JumpTarget.GuildView => [.. Enumerable.Range(1, 4).SelectMany(i => Read("a_type_guild_box.txt", $"object_{i}"))],
        JumpTarget.RebornView => [(int)CoinEnum.Soul],
        JumpTarget.ContractShopView => ReadSold("s_type_store.txt", "shop", 1),
        // The valley pays magina for damage; its keys come back by themselves or are sold there, as those of castles and arena.
        JumpTarget.MagicVallyView => [(int)CoinEnum.Magina, 502, .. ReadRanking(10)],
        JumpTarget.ChaosCastleView => [10, 503, .. Read("a_type_instance_castle_apartment.txt", "object_id")],
        JumpTarget.ArenaView =>
        [
            504, .. Read("a_type_pk_arena_level.txt", "fight_object_id1"), .. Read("a_type_pk_arena_level.txt", "fight_object_id2"),
            .. Enumerable.Range(1, 4).SelectMany(ReadRanking),
        ],
        JumpTarget.TurntableView => [.. Read("a_type_dial.txt", "object_id"), .. Read("a_type_dial_total.txt", "object_id")],
        JumpTarget.ArtifactSaveDepotView => [12, .. Read("a_type_equip.txt", "resolve_materials")],
        JumpTarget.ChaosCastleShopBaseView => ReadSold("s_type_store.txt", "shop", 2),
        JumpTarget.SigninView => [.. Read("a_type_sign.txt", "object_id"), .. ReadBoxes("a_type_sign.txt")],
        JumpTarget.DiamondMallPropsView => ReadSold("s_type_mall.txt", "store", 1),
        JumpTarget.DiamondMallMagicView => ReadSold("s_type_mall.txt", "store", 2),
        _ => [],
    };

    private HashSet<int> Read(string table, string column) => tables.TryGetValue(table, out var lines) ? lines.NumbersIn(column) : [];

    /// <summary>What lies in the boxes that a table pays.</summary>
    private HashSet<int> ReadBoxes(string table)
    {
        var boxes = Read(table, "box_id");
        return ReadWhere(Drops, "drop_id", boxes.Contains, "object_id");
    }

    private HashSet<int> ReadSold(string table, string column, int shop) => ReadWhere(table, column, number => number == shop, "object");

    private HashSet<int> ReadRanking(int type) =>
        [.. Enumerable.Range(1, 3).SelectMany(i => ReadWhere("a_type_ranking.txt", "type", number => number == type, $"settlement_object_id{i}"))];

    private HashSet<int> ReadWhere(string table, string column, Func<int, bool> isMeant, string wanted)
    {
        if (!tables.TryGetValue(table, out var lines))
            return [];
        int condition = lines.Header.ToList().IndexOf(column), value = lines.Header.ToList().IndexOf(wanted);
        return [.. lines.Rows.Where(row => row.NumbersAt(condition).Any(isMeant)).SelectMany(row => row.NumbersAt(value))];
    }
}
