/*
 * Lets a player who is already in the game move to another server. OnEnter sets up the scroll view
 * and asks for the list, the answer replaces serverList, and FillRow draws its rows. A click
 * closes the view and asks for confirmation, and only then is the change requested.
 */
using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>Every server, for a player who wants to move to another while playing.</summary>
[UIView("Login")]
public sealed class SwitchSelectView : UIView
{
    private static readonly Color CurrentServerColor = Color.Parse("#FFF389");
    private static readonly Color OtherServerColor = Color.Parse("#A1BDDB");

    private readonly AccountModel accountModel = HotFixMode.GameModel.GetModel<AccountModel>();
    private readonly UICircularScrollView? circularScrollView;
    private List<ClientServerNode> serverList = [];

    public SwitchSelectView(SceneObject sceneObject) : base(sceneObject) => circularScrollView = EXTool.GetReferceKey<UICircularScrollView>(sceneObject, "Scroll View");

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        // FillRow is registered before the request, so it is in place when the answer calls
        // ShowList.
        circularScrollView?.Init(FillRow);
        accountModel.SendReServerList();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (!ViewNews.ServerList.TryRead(arg, out var answer))
            return;
        serverList = answer.SvrNodes;
        circularScrollView?.ShowList(serverList.Count);
    }

    private void FillRow(SceneObject row, int index)
    {
        var server = serverList[index];
        // Compares with the server being played on, not with the last login as SelectServerView
        // does.
        bool isCurrent = server.SvrID == accountModel.serverId;
        EXTool.UpdateServerNodeView(row, server);
        EXTool.TrySetActive(EXTool.GetReferceKey(row, "selectBG"), isCurrent);
        SetColor(row, "ServerName", isCurrent ? CurrentServerColor : OtherServerColor);
        if (isCurrent)
            SetColor(row, "ServerID", CurrentServerColor);
        UIEventListener.Get(row, "button.wav").onClick = OnClickRow;
    }

    private void OnClickRow(SceneObject row)
    {
        // NumberStyles.None accepts digits alone, so "3" passes while "-1" and " 3" are refused;
        // the second test covers the upper end.
        if (!int.TryParse(row.Name, NumberStyles.None, CultureInfo.InvariantCulture, out int index) || index >= serverList.Count)
            return;
        // The id is taken now because Change runs later, when this view is gone.
        int chosen = serverList[index].SvrID;
        HotFixMode.UI.RemoveUI(this, isDestroy: true);
        HotFixMode.UI.Ask("Setting_Hint_ChangeServers", Change);

        void Change()
        {
            // Choosing the current server brings a hint and sends nothing.
            if (chosen == accountModel.serverId)
                EXTool.TextTips("Setting_3");
            else
                accountModel.SendReSelectedServerList(chosen);
        }
    }

    private static void SetColor(SceneObject row, string key, Color color)
    {
        if (EXTool.GetReferceKey<Text>(row, key) is { } text)
            text.Color = color;
    }
}
