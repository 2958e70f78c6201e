/*
 * Shows the level, the bonus and the next reward for one kind of the collection, and claims that
 * reward on a click. UpdateReward reads everything anew from HandbookModel, so the owner calls it
 * whenever the collection or the claims may have changed. A click only sends the request; the
 * panel moves on when the owner passes on the model's reward event.
 */
using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>How far a kind of the collection is, and the reward of its next milestone. It fills the template "UI/View/Handbook/Milestone".</summary>
internal sealed class MilestonePanel : Piece
{
    private readonly HandbookModel handbookModel = HotFixMode.GameModel.GetModel<HandbookModel>();
    private readonly int type;
    /// <summary>
    /// The highest level shown so far. It starts at 0, so a level claimed earlier also springs up
    /// at the first update.
    /// </summary>
    private int level;

    /// <param name="type">A fighting kind, or <see cref="HandbookModel.Artifacts"/>.</param>
    public MilestonePanel(SceneObject panel, int type)
    {
        (sceneObject, this.type) = (panel, type);
        OnClick("reward", OnClickGetReward);
        UpdateReward();
    }

    public void UpdateReward()
    {
        var next = handbookModel.GetNext(type);
        sceneObject.SetActive(next is not null);
        if (next is null)
            return;
        var now = handbookModel.GetNow(type);
        if (handbookModel.GetLevel(type) > level)
        {
            // The new level springs into sight.
            level = handbookModel.GetLevel(type);
            Show("level", false);
            Show("level", true);
        }
        SetText("levelText", EXTool.Format(FormattableString.Invariant($"Handbook_{type + 14}"), level));
        // Whole-number division drops the rest: 250 gives 2, and no claimed milestone gives 0.
        SetText("numText", EXTool.Format(next.description2, (now?.activation_value ?? 0) / 100));
        // GetNext falls back to the last milestone once all are claimed, and only then is it the
        // same row as GetNow.
        bool isOver = now == next;
        Show("MaxTips", isOver);
        Show("getDevilNum", !isOver);
        if (!isOver)
            ShowNext(next);
    }

    private void ShowNext(HandbookConfig next)
    {
        // Capped so that 37 of 30 reads 30/30 and fills the bar exactly; 12 of 30 fills 0.4.
        int count = Math.Min(handbookModel.Count(type), next.condition);
        Find<UISlicedFilledImage>("fillamount").fillAmount = count / (float)next.condition;
        SetText("getNum", FormattableString.Invariant($"{count}/{next.condition}"));
        SetText("getText", EXTool.Format(next.description1, next.condition));
        SetText("num", next.number.ToString(CultureInfo.InvariantCulture));
        EXTool.SetObjectIconTexture(Find<Image>("icon"), next.object_id);
        EXTool.SetQualityBG(next.object_id, Find<Image>("reward"));
        bool isClaimable = handbookModel.IsClaimable(next);
        Show("red", isClaimable);
        Show("UI_dailingqu", isClaimable);
    }

    private void OnClickGetReward()
    {
        // Looked up at the click, as the milestone may have changed since the last update. While a
        // claim is on its way, the model ignores another.
        if (handbookModel.GetNext(type) is { } next && handbookModel.IsClaimable(next))
            handbookModel.SendCollectReward((uint)next.identification, (uint)next.kind);
        else
            EXTool.TextTips("Handbook_26");
    }
}
