namespace HotFix.Kestrav;

/// <summary>The player's mails.</summary>
[GameModel]
public sealed class InboxModel : GameModel
{
    public List<MailItem> mails = [];

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        mails.Clear();
    }
}
