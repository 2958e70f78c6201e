namespace HotFix.Kestrav;

/// <summary>An exchange that uses up other devils. Each step of it takes as many as the rule of the devil's present level says.</summary>
public abstract class MaterialView(SceneObject sceneObject, string name, string? readyText) : ExchangeView(sceneObject, name)
{
    private DevilCardCostData? cards;
    private List<DevilData>? costDevilList;

    protected DevilCardCostData devilCardCostData => cards ??= new DevilCardCostData(arrow, readyText);

    protected CardCostConfig? cardCostConfigData { get; private set; }

    /// <summary>What the player reads who chooses more than can be used.</summary>
    protected virtual string FullText => "Devil_Heti_title8";

    /// <summary>When one devil is all that it takes, another choice replaces him.</summary>
    protected virtual bool IsReplacing => false;

    /// <summary>Asked before the devils are gone.</summary>
    protected abstract string Question { get; }

    public override void OnUpdate() => Show("busy", devilModel.IsSpending || !CanPay || costDevilList is not { Count: > 0 });

    /// <summary>Shows what the chosen devils would bring.</summary>
    protected abstract void ShowPreview();

    protected abstract void Send(ulong[] guids);

    /// <summary>Shows who can be used up by a rule, for at most so many steps.</summary>
    /// <param name="emptyText">The text that names whom it takes when nobody fits.</param>
    protected void ShowMaterials(int cardCost, int steps, string emptyText = "Devil_Awake_tips1")
    {
        cardCostConfigData = devilModel.GetCardCostData(cardCost);
        devilModel.GetDevilListByCostHero(cardCostConfigData, devilData, ref costDevilList);
        devilCardCostData.list.RemoveAll(chosen => costDevilList?.Contains(chosen) != true);
        string wanted = NameWanted();
        ShowList(costDevilList?.Count ?? 0, InitScrollViewItem, EXTool.Format(emptyText, wanted));
        devilCardCostData.Init(cardCostConfigData?.hero_number ?? 0, steps, wanted);
    }

    protected override void OnClickConfirm()
    {
        // Devils who are promised already can't be chosen again.
        if (devilModel.IsSpending)
            return;
        if (!devilCardCostData.cardIsEnough)
            EXTool.TextTips(ChooseFirst);
        else if (!IsTooDear())
            HotFixMode.UI.Ask(Question, () => Send([.. devilCardCostData.list.Select(static devil => devil.guid)]));
    }

    /// <summary>Whom the rule wants: anybody, a fighting kind, a rarity, or another of the same.</summary>
    private string NameWanted() => cardCostConfigData?.cost_hero switch
    {
        1 => HotFixMode.Localization.Get(FormattableString.Invariant($"Handbook_{devilData.config.type + 3}")),
        2 => EXTool.Format("Exchange_Rarity", EXTool.GetHeroQualityText(devilData.quality)),
        3 when HotFixMode.GameModel.GetModel<PlayerModel>().GetTypeObjectConfigByID(devilData.config.initial_id) is { } item => EXTool.GetObjectName(item),
        _ => HotFixMode.Localization.Get("Exchange_Anybody"),
    };

    private void InitScrollViewItem(SceneObject cell, int index)
    {
        var devil = costDevilList![index];
        var card = EXTool.GetReferceKey(cell, "ItemFrameRoot");
        EXTool.ShowDevilItem(card, devil);
        ShowTick(index);
        bool isFighting = devil.IsBattle();
        bool isLocked = devil.item.islock == 1;
        EXTool.TrySetActive(EXTool.GetReferceKey(card, "mask"), isFighting || isLocked);
        EXTool.TrySetActive(EXTool.GetReferceKey(card, "fights"), isFighting);
        EXTool.TrySetActive(EXTool.GetReferceKey(card, "locked"), !isFighting);
        OnClick(cell, () =>
        {
            if (isFighting)
                EXTool.TextTips("Devil_Tips_1");
            else if (isLocked)
                EXTool.TextTips("Devil_Tips_2");
            else
                OnClickScrollViewItem(devil);
        });
    }

    private void OnClickScrollViewItem(DevilData devil)
    {
        var chosen = devilCardCostData;
        bool isSelect = !chosen.list.Contains(devil);
        if (isSelect && chosen.cardIsFull)
        {
            if (!IsReplacing || chosen.cardCostNumber != 1)
            {
                EXTool.TextTips(FullText);
                return;
            }
            Choose(chosen.list[0], isSelect: false);
        }
        Choose(devil, isSelect);
        ShowPreview();
    }

    private void Choose(DevilData devil, bool isSelect)
    {
        devilCardCostData.Handle(devil, isSelect);
        ShowTick(costDevilList!.IndexOf(devil));
    }

    private void ShowTick(int index) =>
        EXTool.TrySetActive(EXTool.GetReferceKey(scrollView.GetCell(index), "select"), devilCardCostData.list.Contains(costDevilList![index]));
}
