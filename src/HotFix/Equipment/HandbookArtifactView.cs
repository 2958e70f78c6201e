/*
 * Builds the album's artifact page from the groups in the handbook model. OnEnter adds a section
 * for each battle position, AddPosition a ribbon with cards for each config row, and ShowCard
 * fills a card and ties its touch to the detail window. Found artifacts are known by install_id in
 * shenqi, new ones by the same id in newArtifactGetList. The milestone panel is made in the
 * constructor and updated when a HandbookReward event arrives.
 */
namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The album's artifacts by battle position, first those that act on all positions, with their milestones.</summary>
internal sealed class HandbookArtifactView : SubUIView
{
    private readonly HandbookModel handbookModel = HotFixMode.GameModel.GetModel<HandbookModel>();
    private readonly ArtifactModel artifactModel = HotFixMode.GameModel.GetModel<ArtifactModel>();
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly MilestonePanel milestones;

    public HandbookArtifactView(SceneObject page)
    {
        // Assigned before Find is called, as the search runs in this view's scene object.
        sceneObject = page;
        milestones = new MilestonePanel(Find("add")!, HandbookModel.Artifacts);
    }

    public override void OnEnter(params object?[] param)
    {
        base.OnEnter(param);
        var pages = new HandbookPages(sceneObject);
        foreach (var position in handbookModel.artiDic)
            AddPosition(pages, position);
        pages.Open();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is UINotifyEventArg { notifyEvnet: UINotifyEvent.HandbookReward })
            milestones.UpdateReward();
    }

    private void AddPosition(HandbookPages pages, IGrouping<int, HandbookEquipConfig> position)
    {
        var head = pages.AddSection();
        EXTool.SetText(head, "titleText", position.Key == 0 ? HotFixMode.Localization.Get("Handbook_23") : EXTool.Format("Handbook_24", position.Key, position.Key));
        // Ids without a config row come back as null and OfType drops them, so three ids with one
        // unknown give two cards. A group left empty keeps its array, which holds the order that
        // Zip relies on below.
        ArtifactConfig[][] groups = [.. position.Select(group => group.equip.Select(artifactModel.artifactDic.GetValueOrDefault).OfType<ArtifactConfig>().ToArray())];
        // The first number adds up found artifacts over the groups: 2 in one and 1 in another give
        // 3. The total is counted by HandbookModel and not from these arrays.
        EXTool.SetText(head, "titleNum", FormattableString.Invariant($"{groups.Sum(group => group.Count(IsKnown))}/{HandbookModel.CountArtifacts(position)}"));
        string place = position.Key == 0 ? HotFixMode.Localization.Get("Handbook_29") : EXTool.Format("Handbook_30", position.Key);
        foreach (var (row, artifacts) in position.Zip(groups))
        {
            var ribbon = pages.AddGroup(artifacts, ShowCard);
            EXTool.SetText(ribbon, "typeText", EXTool.Format("Handbook_Group", HotFixMode.Localization.Get(row.name), place));
            // An empty group still has its titled ribbon, but no artifact from which to take a
            // grade.
            if (artifacts is not [var first, ..])
                continue;
            EXTool.ShowArtifactGrade(EXTool.GetReferceKey<Image>(ribbon, "grade"), first);
            // The first artifact stands for its whole group. Only qualities 0 and 1 replace the
            // ribbon's background; others keep the sprite it has.
            if (first.quality is 0 or 1)
                EXTool.GetReferceKey<Image>(ribbon, "typeBg")!.Sprite = AtlasLoader.LoadSprite(AtlasLoader.HandbookAtlas, first.quality == 1 ? "handbook_pic5" : "handbook_pic6");
        }
    }

    private bool IsKnown(ArtifactConfig row) => handbookModel.shenqi.Contains(row.install_id);

    private void ShowCard(SceneObject card, ArtifactConfig row)
    {
        bool isKnown = IsKnown(row);
        // Without an item config, icon and name are left alone, while frame, grade, mask and touch
        // are still set.
        if (playerModel.GetTypeObjectConfigByID(row.ID) is { } item)
        {
            var icon = EXTool.GetReferceKey<Image>(card, "icon")!;
            icon.Color = isKnown ? Color.White : HandbookDevilPage.Shadow;
            // The load is not awaited, so the rest of the card is filled without waiting for the
            // picture.
            EXTool.SetObjectIconTexture(icon, item.icon).Forget();
            EXTool.SetText(card, "name", HotFixMode.Localization.Get(item.name));
        }
        // The frame tells only whether the artifact belongs to a suit: suit 0 gives 0, any other
        // suit gives 1.
        EXTool.SetQualityBG2(row.suit == 0 ? 0 : 1, card.GetComponent<Image>());
        EXTool.ShowArtifactGrade(EXTool.GetReferceKey<Image>(card, "grade"), row);
        EXTool.TrySetActive(EXTool.GetReferceKey(card, "unlockMask"), !isKnown);
        ShowNew(card, row);
        OnClick(card, () => OnClickArtifact(card, row));
    }

    /// <summary>
    /// Called when the card is filled and again after a touch, so the badge can change without
    /// rebuilding the page.
    /// </summary>
    private void ShowNew(SceneObject card, ArtifactConfig row) =>
        EXTool.TrySetActive(EXTool.GetReferceKey(card, "new"), handbookModel.newArtifactGetList.Contains(row.install_id));

    private void OnClickArtifact(SceneObject card, ArtifactConfig row)
    {
        HotFixMode.UI.Open<HandbookArtifactDetailView>(artifactModel.MakeNew(row.ID));
        // Must come before ShowNew, which reads the list of new artifacts again. It takes
        // install_id, while MakeNew above takes the config ID.
        handbookModel.SeeArtifact(row.install_id);
        ShowNew(card, row);
    }
}
