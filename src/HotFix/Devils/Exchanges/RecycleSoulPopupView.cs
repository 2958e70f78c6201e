using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>Asks before a devil forgets his soul levels, and tells the price and what comes back.</summary>
[UIView("Devil")]
public sealed class RecycleSoulPopupView : UIView
{
    private const int freeLevel = 2;

    private readonly DevilModel devilModel = HotFixMode.GameModel.GetModel<DevilModel>();

    private DevilData devilData = new();

    public RecycleSoulPopupView(SceneObject sceneObject) : base(sceneObject) => OnClick("recyclebtn", () => devilModel.SendDevilRecycleSoul(devilData.guid));

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        devilData = (DevilData)parameters[0]!;
        int price = GrowthFormulas.RecyclePrice(devilData.soulLv);
        Show("diamond", price > 0);
        SetText("currercynum", price == 0 ? HotFixMode.Localization.Get("Devil_Recycle_Soul_Free") : price.ToString(CultureInfo.InvariantCulture));
        SetText("tips2", EXTool.Format("Devil_Recycle_Soul_tips2", EXTool.GetBigLongNumber(devilModel.GetGrowthCost(0, devilData.soulLv, GrowthFormulas.Soul))));
        SetText("tips3", EXTool.Format("Devil_Recycle_Soul_tips3", freeLevel));
    }

    /// <summary>The answer may have been lost, but not the souls: then only the roster tells that he has forgotten.</summary>
    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        var news = (arg as UINotifyEventArg)?.notifyEvnet;
        if (news != UINotifyEvent.DevilRecycleSoul && (news != UINotifyEvent.UpdateHeroList || devilData.soulLv > 0))
            return;
        EXTool.TextTips("Devil_Awake_Title19");
        OnClickClose(sceneObject);
    }
}
