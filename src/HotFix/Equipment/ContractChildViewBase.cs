using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>A page of contracts: what each changes, and what its next level costs.</summary>
/// <param name="classes">Which contracts the page offers.</param>
public abstract class ContractChildViewBase(int classes) : SubUIView
{
    private const string SignSound = "levelup.wav";

    private readonly ContractModel contractModel = HotFixMode.GameModel.GetModel<ContractModel>();

    private List<ContractConfig>? list;

    /// <summary>Those that are shown. One that builds on another comes when that one has been signed often enough.</summary>
    private List<ContractConfig> contracts = [];

    private UICircularScrollView scrollView = null!;

    /// <summary>The contract that was signed last; 0 for none since the page was opened.</summary>
    private int signed;

    public override void OnEnter(params object?[] param)
    {
        base.OnEnter();
        contractModel.GetContractConfigList(classes, ref list);
        scrollView = Find<UICircularScrollView>("Scroll View");
        scrollView.Init(InitScrollViewItem);
        ShowList();
        OnMoney(scrollView.UpdateList, coin => contracts.Exists(contract => contract.consume_type == (int)coin));
    }

    public override void OnRefresh(params object?[] param)
    {
        base.OnRefresh();
        ShowList();
    }

    public override void OnExit()
    {
        signed = 0;
        Show("UI_jinbishengji", false);
        base.OnExit();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            case UINotifyEvent.ContractUpgrad when ViewNews.ContractUpgrad.TryRead(news, out var answer):
                signed = (int)answer.skillid;
                ShowList();
                ShowCoins();
                break;
            case UINotifyEvent.ContractUpgrad or UINotifyEvent.UpdateLevel or UINotifyEvent.UpdateBestLevel or UINotifyEvent.PlayerLevelChangeNotify:
                ShowList();
                break;
        }
    }

    private void ShowList()
    {
        int before = contracts.Count;
        contracts = list!.FindAll(contractModel.IsKnown);
        if (contracts.Count == before)
        {
            scrollView.UpdateList();
            return;
        }
        // Somebody new must not throw the player back to the first one.
        var scroll = scrollView.Owner.GetComponent<ScrollView>()!;
        var place = scroll.ContentPosition;
        scrollView.ShowList(contracts.Count, Expansion: true);
        scroll.ContentPosition = place;
    }

    /// <summary>Coins burst from the contract that was just signed. They fly beyond the list, which would cut them off.</summary>
    private void ShowCoins()
    {
        if (EXTool.GetReferceKey(scrollView.GetCell(contracts.FindIndex(contract => contract.ID == signed)), "icon") is not { } icon)
            return;
        var coins = Find("UI_jinbishengji")!;
        coins.SetActive(false);
        coins.Transform.Position = icon.Transform.Position;
        coins.SetActive(true);
    }

    private void InitScrollViewItem(SceneObject cell, int index)
    {
        var contract = contracts[index];
        int level = contractModel.GetLevel(contract.ID);
        bool isJustSigned = contract.ID == signed;
        string levelText = level.ToString(CultureInfo.InvariantCulture);
        if (isJustSigned)
            levelText = $"<color=#13D97E>{levelText}</color>";
        EXTool.SetText(cell, "name", FormattableString.Invariant($"{contractModel.GetName(contract)}  Lv.{levelText}/{contract.max_level}"));
        EXTool.SetText(cell, "level", GetValueText(contract, level));
        if (EXTool.GetReferceKey<Image>(cell, "icon") is { } icon)
            icon.Sprite = AtlasLoader.LoadSprite(AtlasLoader.ContractAtlas, contract.icon.ToString(CultureInfo.InvariantCulture));
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "signed"), isJustSigned);
        ShowOffer(cell, contract, level);
    }

    private string GetValueText(ContractConfig contract, int level)
    {
        int value = contractModel.GetFinalRevenueValue(contract.kind);
        string text = contractModel.GetValueWithUnitByKind(value, contract.kind);
        return level >= contract.max_level
            ? text
            : text + " → " + contractModel.GetValueWithUnitByKind(value + ContractFormulas.GetStep(contract, level), contract.kind);
    }

    /// <summary>The price of the next level, or why there is none.</summary>
    private void ShowOffer(SceneObject cell, ContractConfig contract, int level)
    {
        bool isFull = level >= contract.max_level;
        string? missing = isFull ? null : contractModel.FindMissing(contract);
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "MaxTip"), isFull);
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "LockTip"), missing is not null);
        EXTool.SetText(cell, "LockText", missing ?? "");
        var button = EXTool.GetReferceKey(cell, "UpgradButton");
        EXTool.TrySetActive(button, !isFull && missing is null);
        if (isFull || missing is not null)
            return;
        int price = contractModel.GetCurrentConsumeValue(contract, level);
        CostButton.ShowExact(button, contract.consume_type, price);
        OnClick(button, () => OnClickContractUpgrad(contract, price), SignSound);
    }

    private void OnClickContractUpgrad(ContractConfig contract, int price)
    {
        // The guide ends here also for whoever can't pay, or it would hold him for ever.
        GuideManager.SendGuideStepEvent(GuideStepConst.CLICK_MAGIC_UPGRADE_FUNCTION);
        if (!EXTool.OpenGetWayView(contract.consume_type, price))
            contractModel.SendContractUpgrad(contract.ID);
    }
}
