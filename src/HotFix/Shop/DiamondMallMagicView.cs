/*
 * Adds one text to the base class's store page, a ratio taken from MallModel and divided by 100.
 * UpdateAddDesc rebuilds it on entering, on refresh and when a new player level is announced, each
 * time after the base class has done its part.
 */
namespace HotFix.Kestrav;

/// <summary>Magina for diamonds: the higher the player's level, the more of it.</summary>
public sealed class DiamondMallMagicView() : DiamondMallChildViewBase(storeId: 2)
{
    public override void OnEnter(params object?[] param)
    {
        base.OnEnter(param);
        UpdateAddDesc();
    }

    public override void OnRefresh(params object?[] param)
    {
        base.OnRefresh(param);
        UpdateAddDesc();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        base.HandleEventNotify(sender, arg);
        if (arg is UINotifyEventArg { notifyEvnet: UINotifyEventArg.UINotifyEvent.PlayerLevelChangeNotify })
            UpdateAddDesc();
    }

    private void UpdateAddDesc() => SetText("magicLevelAddDesc", EXTool.Format("Mall_Desc27", MallModel.GetMaginaRatio() / 100));
}
