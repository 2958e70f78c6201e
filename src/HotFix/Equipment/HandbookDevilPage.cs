/*
 * Builds one album tab, with a section for each fighting kind and a group for each form, and
 * darkens the devils the player never had. OnEnter hands the rows to HandbookPages, which makes
 * the cards line by line as they scroll into sight and calls AddCard for each. Finished cards are
 * kept by row, so OnRefresh can redraw them from HandbookModel without building them again. The
 * milestone panel, where there is one, is updated on refresh and on reward events.
 */
namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>A tab of the album's devils. Those whom the player never had stand in the dark, rare ones first.</summary>
internal sealed class HandbookDevilPage : SubUIView
{
    private const int Kinds = 4;

    /// <summary>The colour of whom the player never had.</summary>
    internal static readonly Color Shadow = Color.Parse("#150C2B");

    private static readonly Color Dusk = Color.Parse("#6E6488");

    private readonly HandbookModel handbookModel = HotFixMode.GameModel.GetModel<HandbookModel>();
    private readonly int type;
    private readonly MilestonePanel? milestones;

    /// <summary>The cards that were made so far.</summary>
    private readonly Dictionary<CharacterConfig, SceneObject> cards = [];

    /// <param name="type">A fighting kind, or 0 for all.</param>
    public HandbookDevilPage(SceneObject page, int type)
    {
        sceneObject = page;
        this.type = type;
        // Without an "add" object the field stays null, and the later updates pass over it.
        if (Find("add") is { } panel)
            milestones = new MilestonePanel(panel, type);
    }

    public override void OnEnter(params object?[] param)
    {
        base.OnEnter(param);
        var pages = new HandbookPages(sceneObject);
        foreach (int kind in type == 0 ? Enumerable.Range(1, Kinds) : [type])
            AddKind(pages, kind);
        // Must follow the last AddKind, since it gives the scroll content the height summed up by
        // then. Cards are made over several frames, so the dictionary may still be incomplete when
        // OnEnter returns.
        pages.Open();
    }

    public override void OnRefresh(params object?[] param)
    {
        base.OnRefresh(param);
        // Another tab may have shown somebody meanwhile, or a new devil may have hatched.
        foreach (var (row, card) in cards)
            ShowCard(card, row);
        milestones?.UpdateReward();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is UINotifyEventArg { notifyEvnet: UINotifyEvent.HandbookReward })
            milestones?.UpdateReward();
    }

    private void AddKind(HandbookPages pages, int kind)
    {
        var head = pages.AddSection();
        EXTool.SetText(head, "titleText", HotFixMode.Localization.Get(FormattableString.Invariant($"Handbook_{kind + 3}")));
        EXTool.SetText(head, "titleNum", FormattableString.Invariant($"{handbookModel.Count(kind)}/{handbookModel.CountAll(kind)}"));
        EXTool.ShowDevilTypeIcon(EXTool.GetReferceKey<Image>(head, "typeIcon"), kind);
        // Forms run upwards by advance. GroupBy keeps the model's order inside each, so quality
        // and then ID still fall from card to card.
        foreach (var form in handbookModel.GetAllDevils(kind).GroupBy(static row => row.advance).OrderBy(static form => form.Key))
        {
            var ribbon = pages.AddGroup(form, AddCard);
            EXTool.SetText(ribbon, "typeText", HotFixMode.Localization.Get(FormattableString.Invariant($"Handbook_{form.Key + 9}")));
            EXTool.GetReferceKey<Image>(ribbon, "typeBg")!.Sprite = AtlasLoader.LoadSprite(AtlasLoader.HandbookAtlas, FormattableString.Invariant($"handbook_pic{form.Key + 1}"));
        }
    }

    private void AddCard(SceneObject card, CharacterConfig row)
    {
        // Add throws on a row that is already there, so this relies on each row getting one card.
        cards.Add(row, card);
        ShowCard(card, row);
    }

    /// <summary>
    /// Runs when a card is made and again at each refresh, so it sets both the known and the
    /// unknown look: a devil who hatched meanwhile loses shadow and mask.
    /// </summary>
    private void ShowCard(SceneObject card, CharacterConfig row)
    {
        bool isKnown = handbookModel.heroids.Contains(row.ID);
        EXTool.SetQualityBG2(row.quality, card.GetComponent<Image>());
        var rim = EXTool.GetReferceKey<Image>(card, "ItemFrame")!;
        rim.Owner.SetActive(row.advance == 1);
        rim.Color = isKnown ? Color.White : Dusk;
        EXTool.SetDevilFrame(rim, row.quality);
        var picture = EXTool.GetReferceKey<Image>(card, "ItemOutLine")!;
        picture.Sprite = AtlasLoader.LoadSprite(AtlasLoader.HandbookDevilAtlas, FormattableString.Invariant($"{row.ID}"));
        picture.Color = isKnown ? Color.White : Shadow;
        EXTool.ShowDevilTypeIcon(EXTool.GetReferceKey<Image>(card, "devilTypeIcon"), row.type);
        // With star 3 the children 0 to 2 get "star" and the rest "star_off".
        foreach (var (index, star) in EXTool.GetReferceKey(card, "stars")!.Children.Index())
            star.GetComponent<Image>()!.Sprite = AtlasLoader.LoadSprite(AtlasLoader.CommonAtlas, index < row.star ? "star" : "star_off");
        EXTool.SetText(card, "devilName", HotFixMode.Localization.Get(FormattableString.Invariant($"hero_{row.ID}")));
        EXTool.TrySetActive(EXTool.GetReferceKey(card, "unlockMask"), !isKnown);
        ShowNew(card, row.ID);
        OnClick(card, () => OnClickDevilDetail(card, row.ID, isKnown));
    }

    private void ShowNew(SceneObject card, int id) =>
        EXTool.TrySetActive(EXTool.GetReferceKey(card, "new"), handbookModel.newDevilGetList.Contains(id));

    private void OnClickDevilDetail(SceneObject card, int id, bool isKnown)
    {
        // Built from the id alone, so the details can open for a devil the player never had.
        var devil = new DevilData { item = new HeroItem { heroid = id } };
        devil.Init();
        HotFixMode.UI.Open<HandbookDevilDetailView>(devil, !isKnown);
        // SeeDevil takes the id off the model's new list, so the mark has to be read again
        // afterwards.
        handbookModel.SeeDevil(id);
        ShowNew(card, id);
    }
}
