using System.Numerics;

namespace GameFramework.Kestrav;

/// <summary>The launcher's screen: what its states show on it.</summary>
public static class LauncherPanel
{
    public const string LoginMusic = "denglu.mp3";

    private static SceneObject? Panel => EXTool.GetReferceKey(GameEngine.Current.Scene.Find("Battle"), "Launcher");

    /// <summary>Puts the living login background under the camera, behind the panel, unless it stands there: the one of the first frames, or later a new one.</summary>
    public static async Task ShowBackground(SceneObject? uiCamera)
    {
        if (GameMode.Instance.DynamicLoginBG.Exists())
            return;
        if (EXTool.GetReferceKey(GameEngine.Current.Scene.Find("Battle"), "LoginBackground") is { } present && present.Exists())
        {
            present.SetParent(uiCamera);
            GameMode.Instance.DynamicLoginBG = present;
            return;
        }
        var template = await GameMode.Resource.LoadAsset<SceneObject>("Assets/Game/Bundle/Template/UI/View/Login", "DynamicLoginBG" + TemplateFormat.Extension);
        if (template is null || GameMode.Instance.DynamicLoginBG.Exists())
            return;
        var background = template.Clone(uiCamera);
        background.Transform.LocalPosition = Vector3.Zero;
        GameMode.Instance.DynamicLoginBG = background;
    }

    /// <summary>Puts what an update has brought in the place of what came with the program: background, logo and music.</summary>
    public static async Task TakeFromCopy(SceneObject? uiCamera)
    {
        var old = GameMode.Instance.DynamicLoginBG;
        GameMode.Instance.DynamicLoginBG = null;
        EXTool.GetReferceKey(GameEngine.Current.Scene.Find("Battle"), "LoginBackground")?.DestroyNow();
        await ShowBackground(uiCamera);
        if (old.Exists())
            old.DestroyNow();
        await ShowLogo();
        GameMode.Audio.StopBakgroundMusic();
        GameMode.Audio.RemoveBackgroundMusic(LoginMusic);
        GameMode.Audio.PlayBackgroundMusic(LoginMusic);
    }

    /// <summary>Shows the logo in the player's language; without its picture the place stays empty.</summary>
    public static async Task ShowLogo()
    {
        if (GetWidget<Image>("logo") is not { } logo)
            return;
        string name = GameMode.Localization.Language switch
        {
            Language.Chinese => "logo_chs",
            Language.TraditionalChinese => "logo_cht",
            _ => "logo_en",
        };
        logo.Enabled = false;
        var texture = await GameMode.Resource.LoadAsset<Texture>("Assets/Game/Bundle/Texture/Logo", name + ".png");
        if (texture is null || !logo.Exists())
            return;
        logo.Texture = texture;
        logo.Enabled = true;
        logo.SetNativeSize();
        logo.Owner.SetActive(true);
    }

    public static void ShowVersion()
    {
        GetWidget<Text>("Text")?.Owner.SetActive(false);
        GetWidget<Text>("Text1")?.Owner.SetActive(false);
        if (GetWidget<Text>("Version") is { } version)
            version.Value = GameMode.Localization.Get("Launcher_14") + GameMode.Instance.gameVersion;
    }

    /// <summary>Runs a step of the start. When it fails, the log has it and the player reads why the game goes no further.</summary>
    public static async Task Run(Func<Task> step)
    {
        try
        {
            await step();
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception error)
        {
            Log.Exception(error);
            ShowProblem(DamagedFiles.Explain(GameMode.Localization.Language));
        }
    }

    /// <summary>Tells the player why the game doesn't start.</summary>
    private static void ShowProblem(string message)
    {
        if (GetWidget<Text>("Text") is not { } text)
            return;
        text.Value = message;
        text.Owner.SetActive(true);
    }

    private static T? GetWidget<T>(string key) where T : Component => EXTool.GetReferceKey(Panel, key)?.GetComponent<T>();
}
