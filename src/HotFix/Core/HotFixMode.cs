using System.Text.Json;
using System.Text.Json.Nodes;
using HotFix.Kestrav.Battle;

namespace HotFix.Kestrav;

/// <summary>
/// The entry object of the game logic. Its constructor starts everything; afterwards its static fields are how models, views
/// and battles reach the game logic's modules.
/// </summary>
public sealed class HotFixMode
{
    private const int DefaultFrameRate = 30;

    private bool isBackPressed;

    public HotFixMode() => LauncherPanel.Run(OnInit).Forget();

    public static GameStateManager State { get; private set; } = null!;

    public static EventManager Event { get; private set; } = null!;

    public static UIManager UI { get; private set; } = null!;

    public static DataTableManager DataTable { get; private set; } = null!;

    public static NetworkManager Network { get; private set; } = null!;

    public static PoolManager Pool { get; private set; } = null!;

    public static GameModelManager GameModel { get; private set; } = null!;

    public static CharacterManager Character { get; private set; } = null!;

    public static BattleManager Battle { get; private set; } = null!;

    public static StateMachineManager StateMachine { get; private set; } = null!;

    public static CameraManager Camera { get; private set; } = null!;

    public static BattlePluginManager BattlePlugin { get; private set; } = null!;

    public static AdsManager Ads { get; private set; } = null!;

    public static OfflineMaskManager OfflineMask { get; private set; } = null!;

    public static HotFixManager HotFix { get; private set; } = null!;

    public static ResourceManager Resource => GameMode.Resource;

    public static LocalizationManager Localization => GameMode.Localization;

    public static AudioManager Audio => GameMode.Audio;

    /// <summary>False until the start state has loaded what the quit dialog is drawn with.</summary>
    public bool gameQuitAllowed => GameMode.Instance.gameQuitAllowed;

    /// <summary>The whole start, from the first module to the login screen.</summary>
    private async Task OnInit()
    {
        CreateModules();
        HotFix.Close += OnClose;
        var types = HotFix.GetHotFixTypes.ToArray();
        await GameModel.LoadLocalConfig();
        GameModel.CreateContext(types);
        await GameModel.OnInitAllModel();
        LocalizationSprite.OnInit();
        await LocalizationSprite.ReLoadAtlas();
        Ads.OnInit();
        HookOntoHost();
        PBMessageTypeRegistry.Initlize();
        SetFrameRate();
        await PreLoadAsset();
        State.CreateContext(types);
        State.SetStateStart();
    }

    // The order of creation is the order in which modules are ticked and closed.
    private static void CreateModules()
    {
        State = GameFrameworkMode.GetModule<GameStateManager>();
        Event = GameFrameworkMode.GetModule<EventManager>();
        UI = GameFrameworkMode.GetModule<UIManager>();
        DataTable = GameFrameworkMode.GetModule<DataTableManager>();
        Network = GameFrameworkMode.GetModule<NetworkManager>();
        Pool = GameFrameworkMode.GetModule<PoolManager>();
        GameModel = GameFrameworkMode.GetModule<GameModelManager>();
        Character = GameFrameworkMode.GetModule<CharacterManager>();
        Battle = GameFrameworkMode.GetModule<BattleManager>();
        StateMachine = GameFrameworkMode.GetModule<StateMachineManager>();
        Camera = GameFrameworkMode.GetModule<CameraManager>();
        BattlePlugin = GameFrameworkMode.GetModule<BattlePluginManager>();
        Ads = GameFrameworkMode.GetModule<AdsManager>();
        OfflineMask = GameFrameworkMode.GetModule<OfflineMaskManager>();
        HotFix = GameMode.HotFix;
    }

    /// <summary>Leaves nothing of this run behind, whenever it ends.</summary>
    private void OnClose()
    {
        GameEngine.Current.BackPressed -= OnBackPressed;
        GameEngine.Current.StartedAgain -= TellOpen;
        Battle.DropItem.BringHome();
        GameFrameworkMode.ShutDown();
        GlobalVariable.isAutoSkill = false;
        AtlasLoader.Clear();
        GameModel = null!;
        UI = null!;
    }

    private void HookOntoHost()
    {
        HotFix.Update += OnUpdate;
        HotFix.FixedUpdate += GameFrameworkMode.FixedUpdate;
        HotFix.LateUpdate += GameFrameworkMode.LateUpdate;
        HotFix.OnApplicationFocusAction += GameFrameworkMode.OnApplicationFocus;
        HotFix.SdkEventNotifyAction += SdkEventNotify;
        GameEngine.Current.BackPressed += OnBackPressed;
        GameEngine.Current.StartedAgain += TellOpen;
    }

    private static void SetFrameRate()
    {
        var engine = GameEngine.Current;
        if (!engine.Settings.Has(GlobalVariable.saveFPSKey))
            engine.Settings.SetInt(GlobalVariable.saveFPSKey, DefaultFrameRate);
        engine.TargetFrameRate = engine.Settings.GetInt(GlobalVariable.saveFPSKey);
    }

    private static async Task PreLoadAsset()
    {
        await TryLoad("Texture/Icon/Object");
        var writing = await TryLoad("font");
        if (writing?.Load<TextAsset>("families.txt") is { } families)
            FontBook.Current = FontBook.Current.With(FontBook.Parse(families.Text));
        if (writing?.Load<TextAsset>("words.txt") is { } words)
            ChineseWords.Learn(words.Text);

        // The game can be played without icons and in the system's own letters.
        static async Task<AssetBundle?> TryLoad(string bundle)
        {
            try
            {
                return await Resource.LoadAssetBundle(bundle);
            }
            catch (VarnokException error)
            {
                Log.Error(error.Message);
                return null;
            }
        }
    }

    private void OnUpdate()
    {
        GameFrameworkMode.Update();
        if (!isBackPressed)
            return;
        isBackPressed = false;
        if (gameQuitAllowed && !EXTool.IsMasked && !UI.LeaveTopView() && UI.IsHome)
            AskToQuit();
    }

    private void OnBackPressed() => isBackPressed = true;

    /// <summary>The player has started the game a second time; this window came up instead.</summary>
    private static void TellOpen() => EXTool.TextTips("Game_OpenAlready");

    private static void AskToQuit()
    {
        UI.CloseDialog<DialogOKCancelView>();
        UI.Ask("QuitGame", GameEngine.Current.Quit, buttons: DialogOKCancelViewType.QuitGame);
    }

    /// <summary>Turns an event of the platform's SDK, a JSON text, into one of the game logic's. A text that is none is dropped.</summary>
    private void SdkEventNotify(string notify)
    {
        try
        {
            var message = JsonNode.Parse(notify) as JsonObject;
            string? name = (string?)message?["event"];
            // Only a whole name counts; the parser would take its number too.
            if (!Enum.TryParse(name, out SDKEventArg.SDKNotifyEvent kind) || kind.ToString() != name)
                throw new JsonException($"there is no event \"{name}\"");
            Event.Trigger(this, new SDKEventArg { notify = kind, param = [message] });
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            EXDebug.LogError("SdkEventNotify error:" + error.Message);
        }
    }
}
