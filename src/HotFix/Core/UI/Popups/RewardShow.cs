namespace HotFix.Kestrav;

/// <summary>What a new devil came in.</summary>
public enum DevilSource
{
    Crate = 0,
    Book = 1,
    Letter = 2,
    Wheel = 3,
}

/// <summary>
/// Shows what the player received, one thing after another: ten devils at once lie face down, a new devil has his own entrance, and
/// everything else follows in its window.
/// </summary>
internal static class RewardShow
{
    /// <summary>So many cards are dealt.</summary>
    public const int Ten = 10;

    /// <param name="exchanged">The box of the exchange that they came out of.</param>
    public static void Open(IEnumerable<(int Id, int Count)> rewards, DevilSource source, ExchangeOfficeConfig? exchanged)
    {
        var player = HotFixMode.GameModel.GetModel<PlayerModel>();
        List<ObjectItem> shown = [];
        List<ObjectItem> boxes = [];
        bool isAds = false;
        foreach (var (id, count) in rewards)
        {
            if (player.GetTypeObjectConfigByID(id) is not { } item)
                continue;
            var entry = new ObjectItem { objectId = id, count = count };
            EXTool.AddReward(shown, entry);
            isAds |= item.kind is 300 or 301;
            if (EXTool.IsBox(id))
                boxes.Add(entry);
        }
        foreach (var box in boxes)
            Unpack(box, shown);
        bool isPresented = PresentDevils(shown, exchanged?.type == ExchangeOfficeConfig.SummonBooks ? DevilSource.Book : source);
        // What has let a devil out is open already.
        if (isPresented)
            (exchanged, boxes) = (null, boxes.FindAll(shown.Contains));
        if (shown.Count > 0 || !isPresented)
            HotFixMode.UI.OpenInTurn<RewardPopView>(shown, isAds, boxes, exchanged);
    }

    /// <summary>The player has looked at a reward.</summary>
    public static void TellClosed()
    {
        JumpFunction.SendViewEvent(UINotifyEventArg.UINotifyEvent.RewardPopClose);
        GuideManager.SendGuideStepEvent(GuideStepConst.CLOSE_REWARD_POP_WIN);
        HotFixMode.GameModel.GetModel<PlayerModel>().isEgg = false;
    }

    /// <summary>Puts what was in a box in its place, once the server has told it.</summary>
    public static void Unpack(ObjectItem box, List<ObjectItem> shown)
    {
        var notices = HotFixMode.GameModel.GetModel<PlayerModel>().acklist;
        if (notices?.Find(notice => notice.itemid == box.objectId && notice.num == box.count) is not { } contents)
            return;
        notices.Remove(contents);
        shown.Remove(box);
        foreach (var reward in contents.rewards)
            EXTool.AddReward(shown, new ObjectItem { objectId = reward.ItemID, count = reward.ItemNum });
    }

    /// <summary>Lets devils come who deserve more than a line in a list, and takes them out of it. False when there are none.</summary>
    private static bool PresentDevils(List<ObjectItem> shown, DevilSource source)
    {
        var (characters, book) = (HotFixMode.GameModel.GetModel<CharacterModel>(), HotFixMode.GameModel.GetModel<HandbookModel>());
        var devils = shown.FindAll(entry => characters.CheckIsDevil(entry.objectId));
        List<CharacterConfig> came;
        if (devils.Sum(static entry => Math.Clamp(entry.count, 0, Ten)) >= Ten)
        {
            // Of more than ten the best are dealt.
            came = [.. devils.SelectMany(static entry => Enumerable.Repeat(entry.objectId, (int)Math.Clamp(entry.count, 0, Ten)))
                .Select(id => characters.GetCharcterConfig(id)!).OrderByDescending(static devil => devil.quality).Take(Ten).Reverse()];
            HotFixMode.UI.OpenInTurn<TenDevilsView>(came, came.Select(devil => book.IsNewcomer(devil.ID)).ToArray());
        }
        else
        {
            came = [.. devils.Where(entry => entry.count > 0 && book.IsNewcomer(entry.objectId)).Select(entry => characters.GetCharcterConfig(entry.objectId)!).DistinctBy(static devil => devil.ID)];
            foreach (var devil in came)
                HotFixMode.UI.OpenInTurn<NewDevilView>(devil, source);
        }
        foreach (var devil in came)
        {
            var entry = shown.Find(entry => entry.objectId == devil.ID && entry.count > 0)!;
            if (--entry.count == 0)
                shown.Remove(entry);
        }
        return came.Count > 0;
    }
}
