/*
 * Lets the player pick an heir from the devils that the model allows, previews him with the
 * giver's awakening and sends the request once it is confirmed. InitData runs on opening and again
 * after each roster update, so the choice in heir is checked against the new list. ShowHeir
 * redraws the right side and both prices whenever that choice may have changed.
 */
namespace HotFix.Kestrav;

/// <summary>Hands a devil's awakening over to another one, who may be fighting.</summary>
[UIView("Devil")]
public sealed class DevilInheritView : ExchangeView
{
    private List<DevilData>? costDevilList;

    /// <summary>Who takes over, or null.</summary>
    private DevilData? heir;

    public DevilInheritView(SceneObject sceneObject) : base(sceneObject, "inherit") => OnClick("awakebtn", OnClickAwake);

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        base.HandleEventNotify(sender, arg);
        // A result other than 0 leaves the window open with its choice.
        if (!ViewNews.DevilInherit.TryRead(arg, out var answer) || answer.result != 0)
            return;
        HotFixMode.UI.RemoveUI(this, isDestroy: true);
        HotFixMode.UI.RemoveUI<DevilAwakeView>(isDestroy: true);
    }

    protected override void InitData()
    {
        Show("awakebtn", devilData.awakeLv < HeroAwakeConfig.LastAwakening);
        ShowSide(left, devilData, devilData.awakeLv == 0 ? "" : FormattableString.Invariant($"+{devilData.awakeLv}"));
        devilModel.GetInheritTagetList(devilData, ref costDevilList);
        // Must come before the list and the right side are drawn, as both read heir; an heir no
        // longer on offer could otherwise still be confirmed.
        if (heir is not null && !costDevilList!.Contains(heir))
            heir = null;
        ShowList(costDevilList!.Count, InitScrollViewItem);
        ShowHeir();
    }

    protected override void OnClickConfirm()
    {
        if (heir is not { } chosen)
            EXTool.TextTips(ChooseFirst);
        else if (!IsTooDear())
        {
            HotFixMode.UI.Ask(chosen.advanced == devilData.advanced ? "Devil_Awake_Title13" : "Devil_Awake_Title14",
                () => devilModel.SendDevilInherit(new Msg_HeroInheritReq { guid1 = devilData.guid, guid2 = chosen.guid }));
        }
    }

    private void ShowHeir()
    {
        ShowOutcome(heir is not null);
        EXTool.TrySetActive(EXTool.GetReferceKey(arrow, "normalarrow"), heir is not null);
        EXTool.TrySetActive(EXTool.GetReferceKey(arrow, "greyarrow"), heir is null);
        var row = characterModel.GetAwakeConfig(devilData.item.evolv, devilData.awakeLv);
        // The price grows with the awakenings gained: from 5 to an heir with 2, three times
        // DiamondsToInherit. Without an heir the need is 0, so the button is not grey and a click
        // can tell the player to choose.
        SetCurrency(0, (int)CoinEnum.Diamond, heir is null ? 0 : (devilData.awakeLv - heir.awakeLv) * HeroAwakeConfig.DiamondsToInherit);
        SetCurrency(1, row?.inherit_object_id ?? 0, heir is null ? 0 : row?.inherit_object_cost ?? 0);
        // The heir keeps his own hero id and fusion stage; the awakening alone is the giver's.
        if (heir is not null)
            ShowSide(right, Preview(heir, heir.id, heir.item.evolv, devilData.awakeLv), FormattableString.Invariant($"{DevilNumbers.Green}+{devilData.awakeLv}</color>"));
    }

    private void InitScrollViewItem(SceneObject cell, int index)
    {
        var devil = costDevilList![index];
        EXTool.ShowDevilItem(EXTool.GetReferceKey(cell, "ItemFrameRoot"), devil);
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "select"), devil == heir);
        OnClick(cell, () =>
        {
            // A second click on the heir releases him. The whole list is redrawn, so that the mark
            // of the one chosen before goes too.
            heir = devil == heir ? null : devil;
            scrollView.UpdateList();
            ShowHeir();
        });
    }

    private void OnClickAwake()
    {
        HotFixMode.UI.RemoveUI(this, isDestroy: true);
        HotFixMode.UI.Open<DevilAwakeView>(devilData);
    }
}
