/*
 * Fills the collision scene and the result scene from a devil who has already risen, so item.evolv
 * is the stage he has reached. Stages 1 and 3 show a talent panel, stage 2 compares the old skill
 * with the new one. InitWin leaves the talent panel and its words in curZoarium and resultStr, and
 * ShowGains animates them, so both must be set before Begin starts the play.
 */
namespace HotFix.Kestrav;

/// <summary>
/// Two become one: the old form and the shadow of the new one run into each other, then the new one stands there with what he has gained.
/// It is opened with the devil and his numbers of before.
/// </summary>
[UIView("Devil")]
public sealed class DevilHetiSuccessView(SceneObject sceneObject) : GainView(sceneObject)
{
    private const float playTime = 2.9f;
    /// <summary>
    /// The stage at which the hero becomes the advanced form of his family, hence the one with a
    /// skill comparison and its own collision effect.
    /// </summary>
    private const int Advanced = 2;

    private readonly CharacterModel characterModel = HotFixMode.GameModel.GetModel<CharacterModel>();
    private readonly SkillModel skillModel = HotFixMode.GameModel.GetModel<SkillModel>();

    private DevilData devil = new();

    /// <summary>The panel of the talent that this fusion has brought, and its words; null when it brought a new skill.</summary>
    private SceneObject? curZoarium;
    private string resultStr = "";

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        devil = (DevilData)parameters[0]!;
        InitCollision();
        InitWin((long[])parameters[1]!);
        Begin("outcome", playTime);
    }

    protected override void OnClickClose(SceneObject go)
    {
        base.OnClickClose(go);
        ViewNews.DevilHetiResult.Raise(this, devil.guid);
    }

    /// <summary>The talent is told letter by letter, then its sign lights up.</summary>
    protected override void ShowGains()
    {
        base.ShowGains();
        // At stage 2 no talent panel was chosen, so what the base shows is all.
        if (curZoarium is null)
            return;
        Get("item")?.SetActive(true);
        var show = sceneObject.Sequence();
        if (EXTool.GetReferceKey<Text>(curZoarium, "effect") is { } words)
            show.Append(words.Type(resultStr, 1));
        // CallAt and Insert use fixed points in the sequence, so the sign comes at 1 and the two
        // effects at 1.5 and 2 even when the panel has no "effect" text.
        show.CallAt(1, () => Get("awake")?.SetActive(true));
        if (EXTool.GetReferceKey<CanvasGroup>(curZoarium, "awake") is { } sign)
            show.Insert(1, sign.FadeTo(1, 1));
        show.CallAt(1.5f, () => Get("UI_Merge_1")?.SetActive(true)).CallAt(2, () => Get("UI_Merge_2")?.SetActive(true));

        SceneObject? Get(string key) => EXTool.GetReferceKey(curZoarium, key);
    }

    private void InitCollision()
    {
        var collision = Find("Collision");
        // Works back from the stage reached: before stages 1 and 2 he still had the initial form,
        // before stage 3 already the advanced one. Without a row for it, both sides show the
        // present form.
        var old = characterModel.GetCharcterConfig(devil.item.evolv < 3 ? devil.config.initial_id : devil.config.advance_id) ?? devil.config;
        EXTool.LoadSkeletonIcon(EXTool.GetReferceKey(EXTool.GetReferceKey(collision, "left"), "model"), old.path);
        EXTool.LoadSkeletonIcon(EXTool.GetReferceKey(EXTool.GetReferceKey(collision, "right"), "model"), devil.config.path);
        Show("UI_Effect_Collision", devil.item.evolv != Advanced);
        Show("UI_Effect_Collision_2", devil.item.evolv == Advanced);
    }

    private void InitWin(long[] before)
    {
        var win = Find("Win");
        if (EXTool.GetReferceKey<Image>(win, "bg1") is { } banner)
            banner.Sprite = LocalizationSprite.LoadSprite("heti");
        var info = EXTool.GetReferceKey(win, "devilinfo");
        EXTool.ShowDevilTypeIcon(EXTool.GetReferceKey<Image>(info, "icon"), devil.deveilType);
        EXTool.SetText(info, "name", devil.name ?? "");
        var figure = EXTool.GetReferceKey(win, "devilmodel");
        EXTool.LoadSkeletonIcon(EXTool.GetReferceKey(figure, "model"), devil.config.path);
        EXTool.SetDevilQuality(EXTool.GetReferceKey<Image>(figure, "grade"), devil.quality);
        EXTool.ShowStars(EXTool.GetReferceKey(win, "devilstar"), devil.config.star);

        // Hides the panel of the other stage as well; at stage 2 both are hidden and curZoarium
        // stays null.
        foreach (int evolution in (int[])[1, 3])
        {
            var panel = EXTool.GetReferceKey(win, FormattableString.Invariant($"zoarium{evolution}"));
            EXTool.TrySetActive(panel, devil.item.evolv == evolution);
            if (devil.item.evolv == evolution)
                ShowTalent(panel!, before);
        }
        var skills = EXTool.GetReferceKey(win, "devilskill");
        EXTool.TrySetActive(skills, devil.item.evolv == Advanced);
        if (devil.item.evolv != Advanced)
            return;
        // Both sides use the devil's present skill level, so what differs comes from the skill and
        // not from its level. A skill without a config leaves its side unwritten.
        ShowDevilSkill(EXTool.GetReferceKey(skills, "left"), characterModel.GetCharcterConfig(devil.config.initial_id)?.skillID ?? 0, showFrame: false);
        ShowDevilSkill(EXTool.GetReferceKey(skills, "right"), devil.config.skillID, showFrame: true);
    }

    /// <summary>
    /// Expects the numbers of before in the layout of DevilHetiView.ReadNumbers, where the skill
    /// cap comes last.
    /// </summary>
    private void ShowTalent(SceneObject panel, long[] before)
    {
        curZoarium = panel;
        // Looked up by the initial form's id, which also fits a devil who has become the advanced
        // form by stage 3. Without a row the words stay empty.
        if (skillModel.devilFitList.Find(row => row.evolv == devil.item.evolv && row.heroid == devil.config.initial_id) is { } talent)
            resultStr = EXTool.Format(talent.desc, $"<color=#3AFA99>{HotFixMode.Localization.Get("text_call_" + talent.Call)}</color>");
        var lines = EXTool.GetReferceKey(panel, "attr")!;
        long[] now = DevilHetiView.ReadNumbers(devil);
        WriteNumbers(lines, before, now);
        // The cap is written apart from the other numbers, as DevilNumbers has no line for it. A
        // cap of 10 before and 15 now hands 5 to Gain.
        Write(EXTool.GetReferceKey(lines, "skillmax"), "value", HotFixMode.Localization.Get("Exchange_SkillMax") + EXTool.GetBigLongNumber(now[^1]), Gain(now[^1] - before[^1]));
    }

    private void ShowDevilSkill(SceneObject? go, int skillid, bool showFrame)
    {
        if (skillModel.GetSkillConfigData(skillid) is { } skill)
            SkillPanel.ShowWords(go, "name", "desc", skill, devil.skillLevel, showFrame);
    }
}
