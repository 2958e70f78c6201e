namespace HotFix.Kestrav;

/// <summary>The mall's button wears the badge of its shops as soon as it is open.</summary>
internal sealed class MallLock(FunctionButton button) : FunctionLock(button)
{
    protected override void ShowOpen()
    {
        HotFixMode.UI.RedPoint.UpdateUIRedPoint(RedPointConst.Mall);
        base.ShowOpen();
    }
}
