using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>Sends each distinct error to the server once, one a frame, while a role is logged in. Takes errors from any thread.</summary>
public sealed class LogSubmitter
{
    private const int LongestText = 20480;
    private const string Address = "/gameconsole/main/api/clienterror";

    private readonly Lock gate = new();
    private readonly HashSet<string> logDic = [];
    private readonly Queue<string> logList = new();

    public void OnInit() => HotFixMode.HotFix.LogStack = EngineLogHandler;

    /// <summary>Starts at most one post.</summary>
    public void OnUpdate()
    {
        string? next;
        lock (gate)
        {
            if (!logList.TryDequeue(out next))
                return;
        }
        SubmitLog(next).Forget();
    }

    public void OnDestroy()
    {
        HotFixMode.HotFix.LogStack = null;
        lock (gate)
            logList.Clear();
    }

    internal void EngineLogHandler(string logString, string stackTrace, int type)
    {
        string text = logString.Length > LongestText ? logString[..LongestText] : logString;
        lock (gate)
        {
            if (logDic.Add(text))
                logList.Enqueue(text);
        }
    }

    private static async Task SubmitLog(string log)
    {
        var player = HotFixMode.GameModel.GetModel<PlayerModel>();
        if (player.roleId == 0)
            return;
        int serverId = HotFixMode.GameModel.GetModel<AccountModel>().serverId;
        string address = global::GameFramework.Kestrav.GlobalVariable.GetServerUrl(Address);
        Log.Info(address);
        // What comes of it stays unsaid: an error about an error would go the same way.
        await GameEngine.Current.Web.PostForm(address,
        [
            new("serverid", serverId.ToString(CultureInfo.InvariantCulture)),
            new("clientversion", GameMode.Instance.gameVersion),
            new("errtxt", log),
            new("roleid", player.roleId.ToString(CultureInfo.InvariantCulture)),
            new("rolename", player.roleName),
        ]);
    }
}
