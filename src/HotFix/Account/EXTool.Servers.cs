using System.Globalization;
using HotFix.Kestrav.PBMessage;

namespace HotFix.Kestrav;

/// <summary>The row of a server in every list.</summary>
public static partial class EXTool
{
    /// <summary>By a server's flag: its icon, its word and its colour. Every flag from 4 on means what 0 does.</summary>
    private static readonly (string Icon, string Key, Color Color)[] ServerStates =
    [
        ("3", "Server_Maintenance", Color.Parse("#898989")),
        ("0", "Server_Idle", Color.Parse("#3E8D66")),
        ("1", "Server_Crowd", Color.Parse("#FB8A37")),
        ("2", "Server_Full", Color.Parse("#C92E2E")),
    ];

    /// <summary>Writes a server's name, number and load into its row. An unknown load shows no icon.</summary>
    public static void UpdateServerNodeView(SceneObject? go, ClientServerNode? data)
    {
        if (go == null || data == null) return;
        SetText(go, "ServerID", HotFixMode.Localization.Get("Server_ServerName") + data.SvrID.ToString(CultureInfo.InvariantCulture));
        SetText(go, "SvrName", data.SvrName);
        foreach (var (icon, _, _) in ServerStates) TrySetActive(GetReferceKey(go, icon), false);
        TrySetActive(GetReferceKey(go, "NewTag"), data.CornerMark is 1 or 2);
        if (data.SvrFlag is < 0 or > 6) return;

        var state = ServerStates[data.SvrFlag > 3 ? 0 : data.SvrFlag];
        TrySetActive(GetReferceKey(go, state.Icon), true);
        SetText(go, "ServerName", HotFixMode.Localization.Get(state.Key));
        SetServerColor(go, "ServerName", state.Color);
        SetServerColor(go, "ServerID", state.Color);
    }

    public static void SetServerColor(SceneObject go, string key, Color color)
    {
        if (GetReferceKey<Text>(go, key) is { } text) text.Color = color;
    }
}
