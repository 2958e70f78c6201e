/*
 * Fills the popup anew on each OnEnter from the devil passed as first parameter, and derives the
 * coming fusion from his evolution plus one. Each fusion's entry is marked as reached or ahead,
 * with its talent's words. Unless the last evolution is reached, two cards follow: the devil as he
 * is, and a preview built only for display. A click on either card leaves this popup for the
 * handbook's detail view.
 */
namespace HotFix.Kestrav;

/// <summary>The three fusions of a devil's family, what each brings, and the form that is next.</summary>
[UIView("Devil")]
public sealed class HetiInfoPopupView : UIView
{
    private readonly SkillModel skillModel = HotFixMode.GameModel.GetModel<SkillModel>();

    /// <summary>
    /// Holds an empty devil until OnEnter replaces it. ShowFusion reads this field rather than a
    /// parameter, so it has to be set before the fusions are shown.
    /// </summary>
    private DevilData devilData = new();

    public HetiInfoPopupView(SceneObject sceneObject) : base(sceneObject) => OnClickBeside("blackmask");

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        devilData = (DevilData)parameters[0]!;
        int next = devilData.item.evolv + 1;
        Show("devilShow", next <= HeroAwakeConfig.LastEvolution);
        Show("title", next > HeroAwakeConfig.LastEvolution);
        for (int fusion = 1; fusion <= HeroAwakeConfig.LastEvolution; fusion++)
        {
            string name = FormattableString.Invariant($"{fusion}");
            // Only the coming fusion's cost is visible. At the last evolution no number equals
            // next, so all of them are hidden.
            EXTool.TrySetActive(EXTool.GetReferceKey(Find("consume"), name), fusion == next);
            ShowFusion(EXTool.GetReferceKey(Find("Content"), "item" + name), fusion);
        }
        if (next > HeroAwakeConfig.LastEvolution)
            return;
        // The first fusion still shows the family's first form, later ones the advanced form:
        // evolution 0 gives next 1 and initial_id, evolution 1 gives next 2 and advance_id.
        int heroId = next > 1 ? devilData.config.advance_id : devilData.config.initial_id;
        var form = new DevilData { item = new HeroItem { evolv = next, heroid = heroId } };
        form.Init();
        SetDevilItem(Find("item1"), devilData, AwakeTag(devilData.item.evolv, isNow: true));
        SetDevilItem(Find("item3"), form, AwakeTag(devilData.item.evolv + 1, isNow: false));
    }

    /// <summary>M stands for an awakening that is complete for now, X for the last one.</summary>
    private static (string Sprite, string Text)? AwakeTag(int evolution, bool isNow) => (evolution is 1 or HeroAwakeConfig.LastEvolution, isNow) switch
    {
        (true, true) => ("bg4", "<color=#FFD70D>X</color>"),
        (true, false) => ("bg4", "<color=#FFD70D>M</color>"),
        (false, true) => ("bg3", "<color=#ABBBF7>M</color>"),
        _ => null,
    };

    private void ShowFusion(SceneObject? entry, int fusion)
    {
        bool isAhead = devilData.item.evolv < fusion;
        if (entry?.GetComponent<Image>() is { } image)
            image.Sprite = AtlasLoader.LoadSprite(AtlasLoader.DevilAtlas, isAhead ? "devil_jihuo1" : "devil_jihuo2");
        EXTool.TrySetActive(EXTool.GetReferceKey(entry, "mask"), isAhead);
        EXTool.TrySetActive(EXTool.GetReferceKey(entry, "reached"), !isAhead);
        // Rows of both forms are searched, and the first with this evolution wins. Without a row,
        // or with another type or the description "0", the text is emptied.
        var talent = skillModel.GetFitConfig(devilData.config.initial_id, devilData.config.advance_id).Find(row => row.evolv == fusion);
        EXTool.SetText(entry, "effect", talent is { type: -1, desc: not "0" } ? GetWords(talent) : "");
    }

    private static string GetWords(DevilTalentConfig talent) => talent.Call == "0"
        ? HotFixMode.Localization.Get(talent.desc)
        : EXTool.Format(talent.desc, $"<color=#3AFA99>{HotFixMode.Localization.Get("text_call_" + talent.Call)}</color>");

    private void SetDevilItem(SceneObject? card, DevilData devil, (string Sprite, string Text)? tag)
    {
        // The handler captures this card's own devil, so the preview card opens the preview and
        // not devilData.
        OnClick(card, () => OnClickDevil(devil));
        EXTool.LoadSkeletonIcon(EXTool.GetReferceKey(card, "ItemIcon"), devil.config.path);
        EXTool.SetQualityBG2(devil.quality, card?.GetComponent<Image>());
        EXTool.SetDevilFrame(EXTool.GetReferceKey<Image>(card, "frame"), devil.quality);
        EXTool.TrySetActive(EXTool.GetReferceKey(card, "frame"), devil.advanced > 0);
        EXTool.TrySetActive(EXTool.GetReferceKey(card, "Itemawake"), tag is not null);
        // The pattern matches only a tag that isn't null, so an untagged card, such as the preview
        // of evolution 2, keeps its hidden label untouched.
        if (tag is var (sprite, text) && EXTool.GetReferceKey<Image>(card, "Itemawake") is { } image)
        {
            image.Sprite = AtlasLoader.LoadSprite(AtlasLoader.CommonAtlas, sprite);
            EXTool.SetText(card, "awakelv", text);
        }
    }

    /// <summary>Shows him as the handbook does.</summary>
    private void OnClickDevil(DevilData devil)
    {
        OnClickClose(sceneObject);
        HotFixMode.UI.Open<HandbookDevilDetailView>(devil, !HotFixMode.GameModel.GetModel<HandbookModel>().heroids.Contains(devil.id));
    }
}
