using System.Reflection;

namespace GameFramework.Kestrav;

/// <summary>
/// The entry object of the program: it makes the framework's modules, keeps them for everybody, starts the launcher and passes
/// frames, focus, platform events and the end on. There is one.
/// </summary>
public sealed class GameMode : Component, IUpdate, IFixedUpdate, ILateUpdate
{
    /// <summary>
    /// What an installed program calls itself. Raise it above the newest update pack before you hand out another program:
    /// packs up to this version are not for it.
    /// </summary>
    private const string ProgramVersion = "1.0.001";

    private static readonly string[] LauncherPanels = ["BattleCut", "ScreenCut", "Mask", "Launcher", "HealthNotice"];

    public static GameMode Instance { get; private set; } = null!;

    public static EventManager Event { get; private set; } = null!;

    public static GameStateManager State { get; private set; } = null!;

    public static NodeManager Node { get; private set; } = null!;

    public static ResourceManager Resource { get; private set; } = null!;

    public static UIManager UI { get; private set; } = null!;

    public static WebRequestManager WebRequest { get; private set; } = null!;

    public static AudioManager Audio { get; private set; } = null!;

    public static LocalizationManager Localization { get; private set; } = null!;

    public static SettingManager Setting { get; private set; } = null!;

    public static SystemManager System { get; private set; } = null!;

    public static HotFixManager HotFix { get; private set; } = null!;

    public static PoolManager Pool { get; private set; } = null!;

    /// <summary>The code module that holds the launcher's states.</summary>
    public static Assembly Assembly { get; private set; } = typeof(GameMode).Assembly;

    public ResourceUpdateType ResUpdateType = ResourceUpdateType.Editor;
    public PathType LocalPathType = PathType.ReadOnly;
    public string ResUpdatePath = "";
    public bool DebugEnable = true;
    public bool ConnectOuterServer;
    public bool ConnectOtherServer;
    public string otherServerIp = "";
    public bool CloseGuide;
    public bool UnlockAllFunctions;
    public bool PrintErrorLog;
    public bool UseSDK;
    public bool SubmitLog;
    public int Channel = 1;
    public bool ShowHealthNotice;
    public bool UseGM;

    /// <summary>The version of what runs: the program's own, and in update mode that of its newest pack.</summary>
    public string gameVersion = "";

    /// <summary>The public key that the game logic must be signed for.</summary>
    public string ModuleKey = "";

    /// <summary>The version that the program was installed with.</summary>
    public string InstalledVersion { get; private set; } = "";

    /// <summary>The player's own copy of the bundles, which the update check makes and changes.</summary>
    public BundleCopy Copy { get; private set; } = null!;

    /// <summary>Set by the game logic once the back key may quit.</summary>
    public bool gameQuitAllowed;

    /// <summary>Why the game's own server can't run, if it has ended with a reason.</summary>
    public Func<OwnServerFault> AskOwnServer { get; set; } = static () => OwnServerFault.None;

    /// <summary>The living background that the launcher makes and the login screens use on.</summary>
    public SceneObject? DynamicLoginBG { get; set; }

    /// <summary>Takes over the switches of the program's settings.</summary>
    public void Apply(ProgramSettings settings)
    {
        ResUpdateType = settings.ResUpdateType;
        LocalPathType = settings.LocalPathType;
        ResUpdatePath = settings.ResUpdatePath;
        DebugEnable = settings.DebugEnable;
        ConnectOuterServer = settings.ConnectOuterServer;
        ConnectOtherServer = settings.ConnectOtherServer;
        otherServerIp = settings.OtherServerIp;
        CloseGuide = settings.CloseGuide;
        UnlockAllFunctions = settings.UnlockAllFunctions;
        PrintErrorLog = settings.PrintErrorLog;
        UseSDK = settings.UseSDK;
        SubmitLog = settings.SubmitLog;
        Channel = settings.Channel;
        ShowHealthNotice = settings.ShowHealthNotice;
        UseGM = settings.UseGM;
        ModuleKey = settings.ModuleKey;
        GlobalVariable.Reset(settings);
    }

    /// <summary>Takes an event of the platform's SDK, one JSON text.</summary>
    public void SDKEventNotify(string notify) => HotFix?.SDKEventNotify(notify);

    /// <summary>Throws away copied and downloaded bundles, so that the next start begins with the installed ones.</summary>
    public void DeleteOldPackageData(bool isExitGame)
    {
        Copy.Delete();
        gameVersion = InstalledVersion;
        if (isExitGame)
            Engine.Quit();
    }

    public void OnUpdate() => GameFrameworkMode.Update();

    public void OnFixedUpdate() => GameFrameworkMode.FixedUpdate();

    public void OnLateUpdate() => GameFrameworkMode.LateUpdate();

    protected override void OnCreated()
    {
        Instance = this;
        Copy = new BundleCopy(Engine.Folders, Engine.Settings);
        Engine.FocusChanged += OnFocusChanged;
    }

    protected override void OnStart()
    {
        Engine.IsLoading = true;
        CreateModules();
        CreateHelpers();
        Setting.SetDebuger(Owner.GetComponentInChildren<PerformanceMonitor>()?.Owner);
        Setting.DebugEnable = DebugEnable;
        TrimCamera(Engine.Scene.Find("UICamera"));
        AskPlatform();
        EXTool.GetReferceKey(Engine.Scene.Find("Battle"), "LoginView")?.SetActive(UseSDK);
        State.CreateContext(Assembly);
        StartLauncher().Forget();
    }

    protected override void OnDestroyed()
    {
        Engine.FocusChanged -= OnFocusChanged;
        GameFrameworkMode.ShutDown();
        Platform.Reset();
        Copy.Dispose();
    }

    private async Task StartLauncher()
    {
        await Engine.Scheduler.EndOfFrame();
        State.SetStateStart();
        if (PrintErrorLog)
            Owner.GetOrAddComponent<ErrorLogOnGUI>();
    }

    private void CreateModules()
    {
        Event = GameFrameworkMode.GetModule<EventManager>();
        State = GameFrameworkMode.GetModule<GameStateManager>();
        Node = GameFrameworkMode.GetModule<NodeManager>();
        Resource = GameFrameworkMode.GetModule<ResourceManager>();
        UI = GameFrameworkMode.GetModule<UIManager>();
        WebRequest = GameFrameworkMode.GetModule<WebRequestManager>();
        Audio = GameFrameworkMode.GetModule<AudioManager>();
        Localization = GameFrameworkMode.GetModule<LocalizationManager>();
        Setting = GameFrameworkMode.GetModule<SettingManager>();
        System = GameFrameworkMode.GetModule<SystemManager>();
        HotFix = GameFrameworkMode.GetModule<HotFixManager>();
        Pool = GameFrameworkMode.GetModule<PoolManager>();

        Resource.ResUpdateType = ResUpdateType;
        Resource.ResUpdatePath = ResUpdatePath;
        Resource.LocalPathType = LocalPathType;
    }

    private void CreateHelpers()
    {
        Resource.SetTemplatePoolHelper(new SceneObject(nameof(ITemplatePoolHelper), Owner).AddComponent<TemplatePoolHelper>());
        var player = new SceneObject("AudioSourcePlayer", Owner);
        Audio.SetDefaultAudioSource(
            player, player.AddComponent<AudioSource>(), player.AddComponent<AudioSource>(), player.AddComponent<AudioSource>());
        WebRequest.SetWebRequestHelper(new SceneObject("IWebRequestHelper", Owner).AddComponent<WebRquestComponentHelper>());
        WebRequest.SetWebDownloadHelper(new SceneObject("IWebDownloadComponentHelper", Owner).AddComponent<WebDownloadComponentHelper>());
    }

    /// <summary>Only the launcher's own panels stay under the camera.</summary>
    private static void TrimCamera(SceneObject? camera)
    {
        if (!camera.Exists())
            return;
        foreach (var child in camera.Children.ToArray())
            if (!LauncherPanels.Contains(child.Name))
                child.DestroyNow();
    }

    private void AskPlatform()
    {
        InstalledVersion = gameVersion = ProgramVersion;
        if (!UseSDK)
            return;
        Platform.Init();
        GlobalVariable.useSDK = EXTool.ToBool(Platform.Dispatch(Platform.SdkFuncID.UseSDK));
        if (int.TryParse(Platform.Dispatch(Platform.SdkFuncID.GetGameChannel), out int channel))
            Channel = channel;
        InstalledVersion = gameVersion = Platform.Dispatch(Platform.SdkFuncID.GetVersionName) ?? gameVersion;
    }

    private void OnFocusChanged(bool focus) => HotFix?.OnApplicationFocus(focus);
}
