namespace GameFramework.Kestrav;

/// <summary>The process-wide settings that launcher and game logic share.</summary>
public static class GlobalVariable
{
    public const string Version_Save_Key = "Version_Save_Key";
    public const string Is_Move_Res = "Is_Move_Res";

    private static string? serverIp;
    private static bool isSpedUp;

    /// <summary>The public game server.</summary>
    public static string outerServerIp = "127.0.0.1";

    /// <summary>The server that is used when the entry object's switches name no other.</summary>
    public static string interServerIp = "127.0.0.1";

    /// <summary>The port of the login server.</summary>
    public static int loginPort = 9001;

    /// <summary>The port of the update check and of every other HTTP address of the server.</summary>
    public static int httpPort = 8085;

    /// <summary>What an account logs in with that was given no password of its own.</summary>
    public static string defaultPwd = "";

    /// <summary>The game's page in the store, its page elsewhere, and the invitation to its players' group chat; empty for none.</summary>
    public static string storeUrl = "";
    public static string pageUrl = "";
    public static string groupChatUrl = "";

    /// <summary>A platform SDK is active, by its own word.</summary>
    public static bool useSDK;

    /// <summary>The battle speed-up is on.</summary>
    public static bool isOpenTimeScale
    {
        get => isSpedUp;
        set
        {
            isSpedUp = value;
            GameEngine.Current.Clock.BattleSpeed = timeScale;
        }
    }

    /// <summary>The server's host address: the SDK's answer, else what the switches choose; kept once it is known.</summary>
    public static string ServerIp
    {
        get
        {
            if (!string.IsNullOrEmpty(serverIp))
                return serverIp;
            var mode = GameMode.Instance;
            serverIp = Platform.Dispatch(Platform.SdkFuncID.GetServerIp)
                ?? (mode.ConnectOtherServer ? mode.otherServerIp : mode.ConnectOuterServer ? outerServerIp : interServerIp);
            return serverIp;
        }
    }

    /// <summary>How fast battles run while the speed-up is on.</summary>
    public static float m_timeScale { get; private set; } = 1;

    /// <summary>The battle speed: 1 while the speed-up is off, whatever was set.</summary>
    public static float timeScale
    {
        get => isOpenTimeScale ? m_timeScale : 1;
        set
        {
            m_timeScale = value;
            GameEngine.Current.Clock.BattleSpeed = timeScale;
        }
    }

    /// <summary>This frame's time on the battle's clock.</summary>
    public static float battleDeltaTime => GameEngine.Current.Clock.BattleDeltaTime;

    /// <summary>An HTTP address on the server.</summary>
    public static string GetServerUrl(string path) => $"http://{ServerIp}:{httpPort}{path}";

    /// <summary>Opens a page in the player's browser; false when there is no address.</summary>
    public static bool OpenLink(string address)
    {
        if (address.Length > 0)
            GameEngine.Current.OpenLink(address);
        return address.Length > 0;
    }

    /// <summary>Puts everything back to its start value, for the next run in the same process.</summary>
    public static void Reset(ProgramSettings settings)
    {
        serverIp = null;
        m_timeScale = 1;
        useSDK = isOpenTimeScale = false;
        outerServerIp = settings.OuterServerIp;
        interServerIp = settings.InterServerIp;
        loginPort = settings.LoginPort;
        httpPort = settings.HttpPort;
        defaultPwd = settings.DefaultPassword;
        storeUrl = settings.StoreUrl;
        pageUrl = settings.PageUrl;
        groupChatUrl = settings.GroupChatUrl;
    }
}
