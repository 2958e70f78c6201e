/*
 * Wraps the devils it is given in entries that carry a choice mark, shows them in a scroll list
 * and hands the chosen ones to DevilDecomOKCancelView. The choices live in devilDataList and the
 * cells merely mirror them, so a cell can be redrawn from its entry at any time. Opening and
 * refreshing build new entries, which start unchosen, while a notice that devils are gone removes
 * theirs and keeps the other choices.
 */
namespace HotFix.Kestrav;

/// <summary>The panel in which the player says who may go. It is shown with the devils whom nobody would miss.</summary>
public sealed class DevilDecomView : SubUIView
{
    private const float OfferSeconds = 3;

    /// <summary>What takes an offer for all of a kind back, by its button.</summary>
    private readonly Dictionary<SceneObject, Tween> offers = [];

    private UICircularScrollView circularScrollView = null!;
    private List<DevilDecomItem> devilDataList = [];

    public override void OnEnter(params object?[] param)
    {
        base.OnEnter(param);
        circularScrollView = Find<UICircularScrollView>("Scroll View");
        OnClick("ConfirmBtn", OnClickConfirm);
        InitDevilDataList((List<DevilData>)param[0]!);
    }

    public override void OnRefresh(params object?[] param)
    {
        base.OnRefresh(param);
        InitDevilDataList((List<DevilData>)param[0]!);
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        var roster = HotFixMode.GameModel.GetModel<DevilModel>();
        Predicate<DevilDecomItem>? isGone = null;
        if (ViewNews.DecomposeDevilSuccess.TryRead(arg, out var gone))
            isGone = entry => gone.Contains(entry.Devil.guid);
        // After a broken line only the roster tells.
        else if (arg is UINotifyEventArg { notifyEvnet: UINotifyEventArg.UINotifyEvent.UpdateHeroList })
            isGone = entry => roster.GetDevil(entry.Devil.guid) is null;
        // RemoveAll also tells how many went, so a notice that concerns nobody in this list causes
        // no redraw.
        if (isGone is not null && devilDataList.RemoveAll(isGone) > 0)
            UpdateView();
    }

    private void InitDevilDataList(List<DevilData> devils)
    {
        devilDataList = devils.ConvertAll(static devil => new DevilDecomItem(devil));
        UpdateView();
    }

    private void UpdateView()
    {
        circularScrollView.Init(InitScrollViewItem);
        circularScrollView.ShowList(devilDataList.Count, Expansion: true);
        Show("tips", devilDataList.Count == 0);
        ShowConfirm();
    }

    private void ShowConfirm() => ButtonFace.Show(Find("ConfirmBtn"), "red", devilDataList.Exists(static entry => entry.Choose));

    private void InitScrollViewItem(SceneObject cell, int index)
    {
        var entry = devilDataList[index];
        EXTool.SetText(cell, "ItemName", entry.Devil.name ?? "");
        EXTool.SetText(cell, "FightNumber", HotFixMode.Localization.Get("Devil_Growth_Fight") + ":" + EXTool.GetBigLongNumber(entry.Devil.fightvalue));
        EXTool.SetText(cell, "ItemGrade", EXTool.GetHeroQualityText(entry.Devil.quality));
        EXTool.ShowDevilItem(EXTool.GetReferceKey(cell, "ItemFrameRoot"), entry.Devil);
        // A redrawn cell starts without offers, whatever an earlier click left showing. A tween
        // still running can merely hide the button again, and the next offer on that button stops
        // it first.
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "ChooseSame"), false);
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "CancelSame"), false);
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "ChooseMark"), entry.Choose);
        // The handlers hold the entry and not the index, because indices shift when devils are
        // removed.
        OnClick(EXTool.GetReferceKey(cell, "ChooseBG"), () => OnClickChoose(cell, entry));
        OnClick(EXTool.GetReferceKey(cell, "ChooseSame"), () => ChooseAlike(entry.Devil.id, choose: true));
        OnClick(EXTool.GetReferceKey(cell, "CancelSame"), () => ChooseAlike(entry.Devil.id, choose: false));
    }

    /// <summary>Chooses a devil, or no longer, and offers for a moment to do the same with all of his kind.</summary>
    private void OnClickChoose(SceneObject cell, DevilDecomItem entry)
    {
        entry.Choose = !entry.Choose;
        ShowConfirm();
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "ChooseMark"), entry.Choose);
        // The offer follows the new state: a devil just chosen shows "ChooseSame" and hides
        // "CancelSame", one just released the reverse.
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, entry.Choose ? "CancelSame" : "ChooseSame"), false);
        if (EXTool.GetReferceKey(cell, entry.Choose ? "ChooseSame" : "CancelSame") is not { } offer)
            return;
        offer.SetActive(true);
        // Without this stop the earlier tween would cut the new offer short: shown at 0 and again
        // at 2 seconds, it would vanish at 3 instead of 5.
        if (offers.TryGetValue(offer, out var earlier))
            earlier.Stop();
        offers[offer] = offer.Sequence().Wait(OfferSeconds).Call(() => offer.SetActive(false)).InRealTime();
    }

    /// <summary>
    /// Goes by hero id, not guid, so it reaches all copies of a hero, the clicked one included. The
    /// entry is changed first and then the mark in the cell of the same index.
    /// </summary>
    private void ChooseAlike(int heroId, bool choose)
    {
        for (int i = 0; i < devilDataList.Count; i++)
        {
            if (devilDataList[i].Devil.id != heroId)
                continue;
            devilDataList[i].Choose = choose;
            EXTool.TrySetActive(EXTool.GetReferceKey(circularScrollView.GetCell(i), "ChooseMark"), choose);
        }
        ShowConfirm();
    }

    /// <summary>
    /// Nothing chosen gives a hint; while the model is spending, the click does nothing. The list
    /// handed on is a new one, so later removals here do not change it.
    /// </summary>
    private void OnClickConfirm()
    {
        var chosen = devilDataList.FindAll(static entry => entry.Choose).ConvertAll(static entry => entry.Devil);
        if (chosen.Count == 0)
            EXTool.TextTips("Devil_Decom_4");
        else if (!HotFixMode.GameModel.GetModel<DevilModel>().IsSpending)
            HotFixMode.UI.Open<DevilDecomOKCancelView>(chosen);
    }

    /// <summary>
    /// Has to stay a class: the click handlers and devilDataList share one object, so a choice made
    /// through either is seen by both.
    /// </summary>
    private sealed class DevilDecomItem(DevilData devil)
    {
        public DevilData Devil { get; } = devil;

        public bool Choose { get; set; }
    }
}
