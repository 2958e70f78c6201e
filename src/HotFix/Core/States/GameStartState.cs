using HotFix.Kestrav.Battle;

namespace HotFix.Kestrav;

/// <summary>The game's one state: it loads what every screen is drawn with and opens the login screen.</summary>
[GameState(GameStateType.Start)]
public sealed class GameStartState : GameState
{
    private static readonly string[] SharedAtlases =
    [
        "Common", "Common2", "Devil", "GetWay", "Artifact", "Castle", "Contract", "Valley", "Shop", "Task", "localization",
        "Arena", "Handbook", "Handbook_devil",
    ];

    private LogSubmitter? logSumbiter;

    public override void OnEnter(params object[] parameters)
    {
        HotFixMode.Camera.CreateCamera(CameraType.Default);
        LauncherPanel.Run(LoadAtlas).Forget();
        LoadCameraShake().Forget();
        logSumbiter?.OnDestroy();
        if (!GameMode.Instance.SubmitLog)
            return;
        logSumbiter = new LogSubmitter();
        logSumbiter.OnInit();
    }

    public override void OnUpdate() => logSumbiter?.OnUpdate();

    private static async Task LoadAtlas()
    {
        // Read side by side, they are there in a few frames in place of a few each.
        await Task.WhenAll(SharedAtlases.Select(AtlasLoader.LoadAtlas));
        GameMode.Instance.gameQuitAllowed = true;
        await LoadLoginView();
    }

    private static async Task LoadLoginView()
    {
        EXTool.TrySetActive(EXTool.GetReferceKey(EXTool.GetBattleCollectorObj("Launcher"), "UpdateView"), false);
        if (GameMode.Instance.UseSDK)
            await HotFixMode.UI.Push<DirectLoginView>(UILayer.Low, allowMulti: false);
        else
            await HotFixMode.UI.Push<LoginView>(UILayer.Low, allowMulti: false);
        if (HotFixMode.UI.allUIView.Count == 0)
            throw new VarnokException("The login screen is missing or damaged");
        GameEngine.Current.IsLoading = false;
    }

    /// <summary>Gives the battle's camera the shakes that skills play by name. One that it has already stays.</summary>
    private static async Task LoadCameraShake()
    {
        var template = await HotFixMode.Resource.LoadAsset<SceneObject>(
            "Assets/Game/Bundle/Template/Effect/Camera", "CameraShake" + TemplateFormat.Extension);
        var shakes = template?.GetComponent<ClipAnimation>();
        var camera = EXTool.GetBattleCollectorObj("Camera")?.GetComponent<ClipAnimation>();
        if (shakes is null || camera is null)
            return;
        foreach (var clip in shakes.Clips)
            if (camera.GetClip(clip.Name) is null)
                camera.AddClip(clip);
    }
}
