namespace HotFix.Kestrav;

/// <summary>Fuses a devil with others into the next form of his family.</summary>
[UIView("Devil")]
public sealed class DevilHetiView : MaterialView
{
    private long[] leftData = [];
    private int evolution;

    public DevilHetiView(SceneObject sceneObject) : base(sceneObject, "heti", readyText: null) =>
        OnClick("previewBtn", () => HotFixMode.UI.Open<HetiInfoPopupView>(devilData));

    protected override bool IsReplacing => true;

    protected override string Question
    {
        get
        {
            string question = HotFixMode.Localization.Get("Devil_Heti_title9");
            return devilCardCostData.list.Exists(devil => devil.item.evolv > evolution)
                ? question + "\n\n" + HotFixMode.Localization.Get("Devil_Heti_title9_2")
                : question;
        }
    }

    /// <summary>The new form comes with a notice that names nobody, so it counts only when this devil has risen.</summary>
    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        base.HandleEventNotify(sender, arg);
        if (arg is not UINotifyEventArg { notifyEvnet: UINotifyEventArg.UINotifyEvent.DevilItemUpdate } || devilData.item.evolv <= evolution)
            return;
        HotFixMode.UI.RemoveUI(this, isDestroy: true);
        HotFixMode.UI.Open<DevilHetiSuccessView>(devilData, leftData);
    }

    /// <summary>A devil's numbers, and last how far his skill can rise.</summary>
    internal static long[] ReadNumbers(DevilData devil) =>
    [
        .. DevilNumbers.Read(devil),
        HotFixMode.GameModel.GetModel<CharacterModel>().GetAwakeConfig(devil.item.evolv, devil.awakeLv)?.skillv_max ?? 0,
    ];

    /// <summary>Who a devil is after his next fusion: from the second one on, the advanced form of his family.</summary>
    internal static int GetNextHero(DevilData devil) => devil.item.evolv + 1 < 2 ? devil.config.ID : devil.config.advance_id;

    protected override void InitData()
    {
        evolution = devilData.item.evolv;
        leftData = ReadNumbers(devilData);
        ShowSide(left, devilData, "");
        DevilNumbers.Show(left, leftData, isGain: false);
        ShowMaterials(characterModel.GetAwakeConfig(evolution, devilData.awakeLv)?.card_cost ?? 0, 1, evolution > 1 ? "Devil_Heti_tips2" : "Devil_Heti_tips1");
        ShowPreview();
    }

    protected override void ShowPreview()
    {
        bool isReady = devilCardCostData.Steps > 0;
        var price = characterModel.GetAwakeConfig(evolution, devilData.awakeLv) ?? new HeroAwakeConfig();
        SetCurrency(0, price.magicka_cost == 0 ? 0 : (int)CoinEnum.Magina, isReady ? price.magicka_cost : 0);
        SetCurrency(1, price.object_cost == 0 ? 0 : price.object_id, isReady ? price.object_cost : 0);
        ShowOutcome(isReady);
        if (!isReady)
            return;
        var next = Preview(devilData, GetNextHero(devilData), evolution + 1, awakening: 0);
        ShowSide(right, next, "");
        DevilNumbers.Show(right, DevilNumbers.Read(next), isGain: true);
    }

    protected override void Send(ulong[] guids) => devilModel.SendDevilHeti(new Msg_HeroFuseReq { guid = devilData.guid, costguids = guids });
}
