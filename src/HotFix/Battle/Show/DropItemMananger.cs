using System.Numerics;

namespace HotFix.Kestrav.Battle;

public enum DropItemAniType
{
    Gold = 1,
    LingHun = 2,
    MoNeng = 3,
    ZhuanShi = 4,
}

public enum DropOriType
{
    None = 0,
    Monster = 1,
    Boss = 2,
    Box = 3,
}

public sealed class DropItemMananger
{
    public void AddDropAnimation(DropItemAniType type, Vector3 pos, double number, DropOriType oriType) => HotFixMode.Event.Trigger(this, new UINotifyEventArg
    {
        notifyEvnet = UINotifyEventArg.UINotifyEvent.ShowDropItem, param = [type, pos, number, oriType],
    });

    public void OnUpdate() { }
}
