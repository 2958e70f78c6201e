namespace GameFramework.Kestrav;

/// <summary>Loads the game logic, checks that it is the maker's own, and hands over to it. The launcher stays in this state.</summary>
[GameState]
public sealed class LoadHotfixState : LauncherState
{
    private const string Bundle = "Assets/Game/Bundle/HotFix";
    private const string Module = "HotFix.dll.bytes";

    public override void OnEnter(params object[] parameters) =>
        LauncherPanel.Run(GameMode.Instance.ResUpdateType == ResourceUpdateType.Update ? LoadOrRepair : Load).Forget();

    /// <summary>In the player's copy of the bundles the module may be damaged; what came with the program can replace it.</summary>
    private async Task LoadOrRepair()
    {
        try
        {
            await Load();
        }
        catch (VarnokException error)
        {
            Log.Exception(error);
            if (!await new UpdatePanel(Launcher!).AskForRepair())
            {
                GameEngine.Current.Quit();
                return;
            }
            GameMode.Instance.DeleteOldPackageData(isExitGame: false);
            ChangeState<CheckResourceState>();
        }
    }

    private static async Task Load()
    {
        var module = await GameMode.Resource.LoadAsset<TextAsset>(Bundle, Module)
            ?? throw new VarnokException($"{Module} is missing in the bundle {Bundle}");
        var signature = await GameMode.Resource.LoadAsset<TextAsset>(Bundle, "HotFix.dll.sig.bytes");
        if (signature is null || !ModuleSignature.Verify(module.Bytes, signature.Bytes, GameMode.Instance.ModuleKey))
            throw new VarnokException($"{Module} in the bundle {Bundle} isn't signed by the maker of this game; it was not started");
        var symbols = await GameMode.Resource.LoadAsset<TextAsset>(Bundle, "HotFix.pdb.bytes");
        GameMode.HotFix.LoadHotfixAssembly(module.Bytes, symbols?.Bytes);
    }
}
