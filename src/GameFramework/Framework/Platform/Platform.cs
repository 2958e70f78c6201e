namespace GameFramework.Kestrav;

/// <summary>The bridge to the platform's SDK. Before <see cref="Init"/> every request is answered with null.</summary>
public static class Platform
{
    private static IPlatformSdk? anob;

    /// <summary>The functions an SDK may offer; the member's name is what is sent.</summary>
    public enum SdkFuncID
    {
        Login = 1,
        GetServerIp = 2,
        UseSDK = 3,
        WatchRewardVideo = 4,
        Logout = 5,
        Charge = 6,
        SubscribeCharge = 7,
        EnterGame = 8,
        LevelUp = 9,
        EnterInstanceDungeon = 10,
        CreateRole = 11,
        ShareAppToFaceBook = 12,
        OpenAccountCenter = 13,
        OpenFAQ = 14,
        GetGameChannel = 15,
        GetVersionName = 16,
        GetInvitedCount = 17,
        IsTouristLogin = 18,
    }

    /// <summary>Makes the SDK that <see cref="Init"/> takes. The desktop's answers nothing.</summary>
    public static Func<IPlatformSdk> CreateSdk { get; set; } = static () => new NoPlatformSdk();

    public static void Init() => anob ??= CreateSdk();

    /// <summary>Forgets the SDK, so that the next run of the game in this program starts without one.</summary>
    public static void Reset() => anob = null;

    public static string? Dispatch(SdkFuncID em, params string[] pas) => Dispatch(em.ToString(), pas);

    /// <summary>Sends a request and waits for its text answer; null without an SDK.</summary>
    public static string? Dispatch(string id, params string[] pas) => anob?.Dispatch(id, pas);
}
