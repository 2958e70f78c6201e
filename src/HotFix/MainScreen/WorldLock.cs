namespace HotFix.Kestrav;

/// <summary>The world map's button wears a badge while one of its houses waits to be opened.</summary>
internal sealed class WorldLock(FunctionButton button) : FunctionLock(button)
{
    private static readonly (int Function, string Badge)[] Places =
        [(GameFunction.Valley, RedPointConst.Magic), (GameFunction.Castles, RedPointConst.ChaosCastle), (GameFunction.Arena, RedPointConst.Arena)];

    protected override void ShowOpen()
    {
        var badges = HotFixMode.UI.RedPoint;
        foreach (var (function, badge) in Places)
            if (EXTool.FunctionUnlockState(function) == FunctionUnlockEnum.FirstLock)
                badges.SetInvoke(badge, 1);
        badges.UpdateUIRedPoint(RedPointConst.World);
        base.ShowOpen();
    }
}
