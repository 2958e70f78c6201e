/*
 * Frames the castles' shop page and the key display: OnEnter builds both on parts of this window,
 * which then hands its updates and its exit on to them, and closing it opens the lobby of the
 * castles.
 */
namespace HotFix.Kestrav;

/// <summary>The window around the castles' shop. It ends with its page.</summary>
[UIView("ChaosCastle")]
public sealed class ChaosCastleShopBaseView : UIView, IUpdate
{
    private readonly SceneObject top;
    private readonly SceneObject bottom;
    private CastleShopView? castleShopView;
    private CastleKeyPlugin? castleKeyPlugin;

    public ChaosCastleShopBaseView(SceneObject uiView) : base(uiView)
    {
        top = Find("top")!;
        bottom = Find("bottom")!;
        ShowAmount(EXTool.GetReferceKey<Text>(bottom, "value"), CoinEnum.ChaosCoin);
        CastleRewards.Bind(EXTool.GetReferceKey(bottom, "icons"));
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        castleKeyPlugin = new CastleKeyPlugin(EXTool.GetReferceKey(top, "key")!, CastleKeyPluginAdverDirection.Up);
        // Made anew at each entry and null before the first, hence the ?. in OnUpdate and OnExit.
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

    protected override void OnClickClose(SceneObject go)
    {
        base.OnClickClose(go);
        // Opened only after the base has dealt with the close.
        HotFixMode.UI.Open<ChaosCastleView>();
    }
}
