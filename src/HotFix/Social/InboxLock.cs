namespace HotFix.Kestrav;

/// <summary>The inbox's button is there only while there are letters.</summary>
internal sealed class InboxLock(FunctionButton button) : FunctionLock(button)
{
    protected override bool HasContent => HotFixMode.GameModel.GetModel<InboxModel>().mails.Count > 0;
}
