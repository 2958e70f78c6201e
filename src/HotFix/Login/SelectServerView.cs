/*
 * Lists the servers and hands the clicked one to the screen below. OnEnter requests the list, and
 * the answer fills serverList and roleList, from which FillRow draws a row by its index. The
 * separate row for the last server goes through the same FillRow and is named by its index too, so
 * OnClickRow serves both kinds.
 */
using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>Every server with the account's role on it. The choice goes back to the screen below as a notification.</summary>
[UIView("Login")]
public sealed class SelectServerView : UIView
{
    private static readonly Color LastServerColor = Color.Parse("#FFF389");

    private readonly AccountModel accountModel = HotFixMode.GameModel.GetModel<AccountModel>();
    private readonly SceneObject? Win;
    private readonly SceneObject? LastServerItem;
    private readonly UICircularScrollView? circularScrollView;
    /// <summary>
    /// A row's index is a position in this list, so the rows have to be shown anew whenever it is
    /// replaced.
    /// </summary>
    private List<ClientServerNode> serverList = [];
    private List<RoleNode> roleList = [];

    public SelectServerView(SceneObject sceneObject) : base(sceneObject)
    {
        Win = Find("Win");
        LastServerItem = Find("LastServerItem");
        circularScrollView = EXTool.GetReferceKey<UICircularScrollView>(sceneObject, "Scroll View");
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        EXTool.TrySetActive(Win, false);
        accountModel.SendServerList();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (!ViewNews.ServerList.TryRead(arg, out var answer))
            return;
        EXTool.TrySetActive(Win, true);
        // Both lists must be in place before ShowList and ShowLastServer, because FillRow reads
        // them.
        serverList = answer.SvrNodes;
        roleList = answer.RoleLists;
        circularScrollView?.Init(FillRow);
        circularScrollView?.ShowList(serverList.Count);
        ShowLastServer();
    }

    private void FillRow(SceneObject row, int index)
    {
        var server = serverList[index];
        EXTool.UpdateServerNodeView(row, server);
        EXTool.TrySetActive(EXTool.GetReferceKey(row, "BG2"), server.SvrID == accountModel.lastLoginSerID);
        ShowRole(row, server);
        // The listener sits on the background, a child of the row, which is why OnClickRow looks
        // at the parent's name. Assigning the handler, not adding it, keeps it single when a row
        // is filled again.
        if (EXTool.GetReferceKey(row, "BG") is { } background)
            UIEventListener.Get(background, "button.wav").onClick = OnClickRow;
    }

    private void ShowRole(SceneObject row, ClientServerNode server)
    {
        if (EXTool.GetReferceKey(row, "role") is not { } badge)
            return;
        var role = roleList.Find(role => role.SvrID == server.SvrID);
        // Set both ways, as a refilled row may still show the badge of another server.
        badge.SetActive(role is not null);
        if (role is null)
            return;
        EXTool.SetRoleHeadTexture(EXTool.GetReferceKey<Image>(badge, "icon"), (int)role.HeadId);
        EXTool.SetText(
            badge, "level", string.Format(CultureInfo.InvariantCulture, HotFixMode.Localization.Get("Server_ServerRoleLevel"), role.RoleLevel));
        EXTool.SetText(badge, "name", role.RoleName);
    }

    private void ShowLastServer()
    {
        if (LastServerItem is null)
            return;
        // An id of 0 means there is no last server. The row then gets a default text and skips
        // FillRow, which would attach the click handler.
        if (accountModel.lastLoginSerID == 0)
        {
            EXTool.SetText(LastServerItem, "ServerID", HotFixMode.Localization.Get("Server_DefaultDes"));
            if (EXTool.GetReferceKey<Text>(LastServerItem, "ServerID") is { } text)
                text.FontSize = 29;
            EXTool.TrySetActive(EXTool.GetReferceKey(LastServerItem, "role"), false);
            return;
        }
        int index = serverList.FindIndex(server => server.SvrID == accountModel.lastLoginSerID);
        // The last server may be missing from the list; the row is then left as it stands.
        if (index < 0)
            return;
        FillRow(LastServerItem, index);
        // If the last server has id 7 and stands at index 2, the row is named "2", and a click
        // leads back to serverList[2].
        LastServerItem.Name = index.ToString(CultureInfo.InvariantCulture);
        SetColor(LastServerItem, "ServerID", LastServerColor);
    }

    /// <summary>A row is named by the place of its server in the list.</summary>
    private void OnClickRow(SceneObject background)
    {
        // A missing parent gives null, which doesn't parse, and an index past the end of the
        // present list is ignored.
        if (!int.TryParse(background.Parent?.Name, out int index) || index >= serverList.Count)
            return;
        // EnterGameView takes the id from this event and shows that server.
        ViewNews.SelectServer.Raise(this, serverList[index]);
        HotFixMode.UI.RemoveUI(this, isDestroy: true);
    }

    private static void SetColor(SceneObject row, string key, Color color)
    {
        if (EXTool.GetReferceKey<Text>(row, key) is { } text)
            text.Color = color;
    }
}
