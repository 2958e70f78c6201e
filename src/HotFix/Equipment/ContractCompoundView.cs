namespace HotFix.Kestrav;

/// <summary>The page with the research room's shop, which opens with the page.</summary>
public sealed class ContractCompoundView : SubUIView, IUpdate
{
    private ContractShopView contractShopView = null!;

    public override void OnEnter(params object?[] param)
    {
        base.OnEnter();
        contractShopView = new ContractShopView(sceneObject, ShopType.Contract);
        contractShopView.OnStart();
    }

    public void OnUpdate() => contractShopView.OnUpdate();

    public override void OnDestroy()
    {
        contractShopView.OnExit();
        base.OnDestroy();
    }
}
