namespace HotFix.Kestrav;

/// <summary>Opens the popups that every feature shares: what was won, where to find more, what an item is.</summary>
public static partial class EXTool
{
    /// <summary>So many rewards are shown one by one at most, whatever number a server names.</summary>
    private const int MostCells = 100;

    private const int BoxKind = 1000;

    /// <summary>Whether an item is a box, which opens at once and shows what was in it. "Some artifact" is one, too.</summary>
    public static bool IsBox(int objectId) => objectId == ArtifactConfig.SomeArtifact || GetObjectConfig(objectId)?.kind == BoxKind;

    /// <summary>Shows what the player received. Boxes show what was in them, and new devils come out of what they came in.</summary>
    public static void PopRewardView(IEnumerable<ItemData> rewards, DevilSource source = DevilSource.Crate) =>
        RewardShow.Open(rewards.Select(static item => (item.ItemID, item.ItemNum)), source, exchanged: null);

    /// <summary>Shows what came out of a box of the exchange, once it has opened.</summary>
    public static void PopRewardView(IEnumerable<ItemData> rewards, ExchangeOfficeConfig? box) =>
        RewardShow.Open(rewards.Select(static item => (item.ItemID, item.ItemNum)), DevilSource.Crate, box);

    public static void PopRewardView(IEnumerable<Msg_Reward> rewards) =>
        RewardShow.Open(rewards.Select(static item => (item.objectid, item.objectnum)), DevilSource.Crate, exchanged: null);

    /// <summary>Shows what a task pays.</summary>
    public static void PopRewardView(IEnumerable<ItemData> rewards, uint taskId)
    {
        if (rewards.Any(static item => HotFixMode.GameModel.GetModel<CharacterModel>().CheckIsDevil(item.ItemID)))
        {
            PopRewardView(rewards);
            return;
        }
        List<ObjectItem> items = [.. rewards.Where(static item => GetObjectConfig(item.ItemID) is not null).Select(static item => new ObjectItem { objectId = item.ItemID, count = item.ItemNum })];
        var task = taskId == 0 ? null : HotFixMode.GameModel.GetModel<TaskModel>().GetTaskConfig((int)taskId);
        HotFixMode.UI.OpenInTurn<TaskRewardView>(items, task);
    }

    /// <summary>Shows where to find a currency when the player has less than needed, and tells whether it did.</summary>
    public static bool OpenGetWayView(int id, double need)
    {
        if (need < 1)
            return false;
        double held = HotFixMode.GameModel.GetModel<PlayerModel>().GetCoinNumber(id);
        if (held < 0 || need <= held)
            return false;
        HotFixMode.UI.Open<GetWayView>(id, need, true);
        return true;
    }

    /// <summary>Explains an item.</summary>
    /// <param name="isCurrencyShowView">Offers the way to more of it.</param>
    public static void PushItemExplainView(int objId, bool isCurrencyShowView)
    {
        if (GetObjectConfig(objId) is { } item)
            HotFixMode.UI.Open<ItemExplainView>(item, isCurrencyShowView);
    }

    /// <summary>Adds a reward to a list. Artifacts have a cell each; those that are too many share the last one.</summary>
    internal static void AddReward(List<ObjectItem> list, ObjectItem entry)
    {
        if (!IsArtifact(entry.objectId))
        {
            list.Add(entry);
            return;
        }
        int single = (int)Math.Clamp(entry.count, 0, Math.Max(0, MostCells - list.Count));
        for (int i = 0; i < single; i++)
            list.Add(new ObjectItem { objectId = entry.objectId, count = 1 });
        if (entry.count > single)
            list.Add(new ObjectItem { objectId = entry.objectId, count = entry.count - single });
    }
}
