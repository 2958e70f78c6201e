using System.Text.Json.Nodes;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>A screen on which an account logs in: by a password, or signed in by the platform's SDK. It then finds a server by itself.</summary>
public abstract class AccountEntryView(SceneObject sceneObject) : EntryView(sceneObject)
{
    private const int IdleServer = 1;
    private const int CrowdedServer = 2;

    protected static string defaultPwd => global::GameFramework.Kestrav.GlobalVariable.defaultPwd;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        HotFixMode.Event.AddListener<SDKEventArg>(OnSdkEvent);
    }

    public override void OnExit()
    {
        base.OnExit();
        HotFixMode.Event.RemoveListener<SDKEventArg>(OnSdkEvent);
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        base.HandleEventNotify(sender, arg);
        switch ((arg as UINotifyEventArg)?.notifyEvnet)
        {
            case UINotifyEvent.LoginSuccess:
                currentSerId = accountModel.lastLoginSerID;
                accountModel.SendServerList();
                break;
            case UINotifyEvent.ServerList:
                ChooseServer();
                break;
        }
    }

    /// <summary>Gives the player another try. Type 1: the login failed; 2: there is no server to play on.</summary>
    public virtual void Recover(int type)
    {
        if (!GlobalVariable.useSDK)
            return;
        if (type == 2)
        {
            HotFixMode.UI.Tell("Launcher_18", GameEngine.Current.Quit);
            return;
        }
        HotFixMode.UI.Ask("Launcher_19", static () => LoginBySdk().Forget(), GameEngine.Current.Quit);
    }

    protected static async Task LoginBySdk()
    {
        await LoadAnime.Show(LoadAnime.Account);
        Platform.Dispatch(Platform.SdkFuncID.Login);
    }

    /// <summary>The account's last server, or any as long as none is full or closed.</summary>
    private void ChooseServer()
    {
        if (currentSerId != 0)
        {
            SelectServer().Forget();
            return;
        }
        var servers = accountModel.serverList;
        servers.Sort(static (a, b) => b.SvrFlag - a.SvrFlag);
        if (servers is [{ SvrFlag: IdleServer or CrowdedServer }, ..])
        {
            SelectServer().Forget();
            return;
        }
        HotFixMode.UI.RemoveUI<LoadAnime>(isDestroy: true);
        EXTool.TextTips(servers.Count == 0 ? "Login_1" : "Login_5");
        Recover(servers.Count == 0 ? 1 : 2);
    }

    private void OnSdkEvent(object? sender, IEventArgs? arg)
    {
        if (arg is not SDKEventArg { notify: SDKEventArg.SDKNotifyEvent.SDKLoginSuccess, param: [JsonObject message, ..] })
            return;
        accountModel.LoginAccount(message["param0"]?.ToString() ?? "", defaultPwd);
    }
}
