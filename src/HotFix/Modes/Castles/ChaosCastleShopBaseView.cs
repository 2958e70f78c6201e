namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The window around the castles' shop. It ends with its page.</summary>
[UIView("ChaosCastle")]
public sealed class ChaosCastleShopBaseView : UIView, IUpdate
{
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly SceneObject top;
    private readonly SceneObject bottom;
    private CastleShopView? castleShopView;
    private CastleKeyPlugin? castleKeyPlugin;

    public ChaosCastleShopBaseView(SceneObject uiView) : base(uiView)
    {
        top = Find("top")!;
        bottom = Find("bottom")!;
        CastleRewards.Bind(EXTool.GetReferceKey(bottom, "icons"));
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        ShowCoins();
        castleKeyPlugin = new CastleKeyPlugin(EXTool.GetReferceKey(top, "key")!, CastleKeyPluginAdverDirection.Up);
        castleShopView = new CastleShopView(Find("center")!, ShopType.Castle);
        castleShopView.OnStart();
    }

    public override void OnExit()
    {
        base.OnExit();
        castleShopView?.OnExit();
        castleKeyPlugin?.OnExit();
    }

    public void OnUpdate()
    {
        castleShopView?.OnUpdate();
        castleKeyPlugin?.OnUpdate();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is UINotifyEventArg { notifyEvnet: UINotifyEvent.CoinChangeNotify })
            ShowCoins();
    }

    protected override void OnClickClose(SceneObject go)
    {
        base.OnClickClose(go);
        HotFixMode.UI.Open<ChaosCastleView>();
    }

    private void ShowCoins() => EXTool.SetText(bottom, "value", EXTool.GetBigLongNumber(playerModel.GetCoinNumber(CoinEnum.ChaosCoin)));
}
