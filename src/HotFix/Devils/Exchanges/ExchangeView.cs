namespace HotFix.Kestrav;

/// <summary>
/// The window of every exchange: a devil as he is on the left, as he will be on the right, and below them those who pay for it and the
/// price. It is opened with the devil.
/// </summary>
public abstract class ExchangeView : UIView, IUpdate
{
    protected const string ChooseFirst = "Devil_Skill_Select_material_devil";

    private readonly SceneObject bottom;
    private readonly (int Id, double Need)[] prices = new (int, double)[2];

    /// <param name="name">The first part of the keys of its panels.</param>
    protected ExchangeView(SceneObject sceneObject, string name) : base(sceneObject)
    {
        (left, right, arrow, bottom) = (Find(name + "left")!, Find(name + "right")!, Find(name + "arrow")!, Find(name + "bottom")!);
        scrollView = EXTool.GetReferceKey<UICircularScrollView>(bottom, "Scroll View")!;
        OnClick("btn", OnClickConfirm);
    }

    protected DevilModel devilModel { get; } = HotFixMode.GameModel.GetModel<DevilModel>();

    protected CharacterModel characterModel { get; } = HotFixMode.GameModel.GetModel<CharacterModel>();

    protected DevilData devilData { get; private set; } = new();

    protected SceneObject left { get; }

    protected SceneObject right { get; }

    protected SceneObject arrow { get; }

    protected UICircularScrollView scrollView { get; }

    /// <summary>There is nobody left here, or nothing left for him.</summary>
    protected virtual bool IsOver => devilModel.GetDevil(devilData.guid) is null;

    /// <summary>The button is grey while it would only say no.</summary>
    public virtual void OnUpdate() => Show("busy", !CanPay);

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        devilData = (DevilData)parameters[0]!;
        InitData();
        // The button's sign stands right before its words, however long they are.
        if (Find("btntxt") is { } words)
            words.Transform.SetSize(MathF.Min(EXTool.GetTextLen(words), words.Transform.Width), words.Transform.Height);
    }

    /// <summary>The answer to an exchange may have been lost, but not the exchange: then somebody who is shown here has changed, or is gone.</summary>
    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg { notifyEvnet: UINotifyEventArg.UINotifyEvent.UpdateHeroList })
            return;
        if (IsOver)
            HotFixMode.UI.RemoveUI(this, isDestroy: true);
        else
            InitData();
    }

    protected abstract void InitData();

    protected abstract void OnClickConfirm();

    /// <summary>Shows the devils to choose from, or why there are none.</summary>
    protected void ShowList(int count, Action<SceneObject, int> fill, string? emptyText = null)
    {
        scrollView.Init(fill);
        scrollView.ShowList(count);
        var note = EXTool.GetReferceKey(bottom, "tips");
        EXTool.TrySetActive(note, count == 0);
        if (emptyText is not null)
            EXTool.SetText(note, "text", emptyText);
    }

    /// <summary>Shows one of the two prices; without a currency there is none.</summary>
    protected void SetCurrency(int index, int id, double need)
    {
        prices[index] = (id, need);
        var widget = EXTool.GetReferceKey(bottom, index == 0 ? "currency1" : "currency2");
        EXTool.TrySetActive(widget, id != 0);
        if (id == 0)
            return;
        EXTool.SetObjectIconTexture(EXTool.GetReferceKey<Image>(widget, "icon"), id);
        EXTool.ShowPrice(EXTool.GetReferceKey<Text>(widget, "num"), HotFixMode.GameModel.GetModel<PlayerModel>().GetCoinNumber(id), need);
    }

    /// <summary>Whether the player has enough of everything.</summary>
    protected bool CanPay => prices.All(static price => price.Id == 0 || HotFixMode.GameModel.GetModel<PlayerModel>().GetCoinNumber(price.Id) >= price.Need);

    /// <summary>Whether something is too dear; then the player sees where to find more of it.</summary>
    protected bool IsTooDear() => prices.Any(static price => EXTool.OpenGetWayView(price.Id, price.Need));

    /// <summary>A devil on one side, with what follows his name.</summary>
    protected static void ShowSide(SceneObject side, DevilData devil, string suffix)
    {
        EXTool.ShowDevilItem(EXTool.GetReferceKey(side, "ItemFrameRoot"), devil);
        EXTool.SetText(side, "name", devil.name + suffix);
    }

    /// <summary>Shows the right side, or asks who it will be.</summary>
    protected void ShowOutcome(bool isKnown)
    {
        EXTool.TrySetActive(EXTool.GetReferceKey(right, "shown"), isKnown);
        EXTool.TrySetActive(EXTool.GetReferceKey(right, "notips"), !isKnown);
    }

    /// <summary>The devil as he would be with other awakenings, after another fusion, or in another's place.</summary>
    protected static DevilData Preview(DevilData devil, int heroId, int evolution, int awakening)
    {
        var from = devil.item;
        var preview = new DevilData
        {
            item = new HeroItem
            {
                heroid = heroId, evolv = evolution, awakelv = awakening, pos = from.pos, goldlv = from.goldlv, soullv = from.soullv,
                skilllv = from.skilllv, islock = from.islock,
            },
        };
        preview.CopyAllAttributes(devil);
        preview.Init();
        return preview;
    }
}
