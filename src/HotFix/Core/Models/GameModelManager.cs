using System.Globalization;
using System.Reflection;

namespace HotFix.Kestrav;

/// <summary>Every model of the game, made and told of everything in alphabetical order of their classes.</summary>
public sealed class GameModelManager : GameFrameworkModule, IUpdate, IOnApplicationFocus
{
    private readonly Dictionary<Type, GameModel> models = [];
    private readonly List<GameModel> order = [];
    private readonly List<IUpdate> updates = [];
    private readonly List<IOnApplicationFocus> focusListeners = [];

    /// <summary>The model of that class, or null when it is none.</summary>
    public T GetModel<T>() where T : GameModel => (T)models.GetValueOrDefault(typeof(T))!;

    /// <summary>Loads the bundle that holds every data table, so that the models can take theirs at once.</summary>
    public async Task LoadLocalConfig() => await HotFixMode.Resource.LoadAssetBundle("datatable/config");

    public void CreateContext(Type[] types)
    {
        var marked = types.Where(static t => !t.IsAbstract && t.GetCustomAttribute<GameModelAttribute>(inherit: false) is not null);
        foreach (var type in marked.OrderBy(static t => t.Name, StringComparer.Ordinal))
        {
            if (Activator.CreateInstance(type, nonPublic: true) is not GameModel model)
                continue;
            models.Add(type, model);
            order.Add(model);
            if (model is IUpdate update)
                updates.Add(update);
            if (model is IOnApplicationFocus focus)
                focusListeners.Add(focus);
        }
    }

    /// <summary>Initialises one model after the other behind the launcher's progress bar. Without the bar it goes on all the same.</summary>
    public async Task OnInitAllModel()
    {
        var launcher = EXTool.GetBattleCollectorObj("Launcher");
        EXTool.TrySetActive(EXTool.GetReferceKey(launcher, "Progress"), true);
        EXTool.SetText(launcher, "ProgressText", HotFixMode.Localization.Get("Launcher_6"));
        for (int i = 0; i < order.Count; i++)
        {
            order[i].OnInit();
            await GameEngine.Current.Scheduler.Delay(1);
            ShowProgress(launcher, i / (float)order.Count);
        }
        ShowProgress(launcher, 1);
    }

    public bool IsLoadCompleted() => order.Count > 0 && order.TrueForAll(static m => m.isLoadCompleted);

    public void OnRoleLogin() => Each(static m => m.OnRoleLogin());

    /// <summary>Lets every model forget its role, ends the battle and closes every view.</summary>
    public void OnRoleLogout()
    {
        // One model's failure must not leave another with the state of a role that is gone.
        Each(static m => m.OnRoleLogout());
        ClearScreens();
        HotFixMode.UI.ClearRedSystem();
    }

    public void OnReborn() => Each(static m => m.OnReborn());

    /// <summary>Ends the battle and closes every view and dialog.</summary>
    public static void ClearScreens()
    {
        EXTool.TrySetActive(EXTool.GetBattleCollectorObj("map"), false);
        HotFixMode.Battle.DestroyCurrentBattle();
        HotFixMode.UI.PopAll(isDestory: true, isExcludeMainView: false, isExcludeGuideView: false);
        HotFixMode.UI.CloseAllDialog();
    }

    /// <summary>Calls every model, one after the other; one that fails doesn't keep it from the next.</summary>
    public void Each(Action<GameModel> call)
    {
        foreach (var model in order.ToArray())
            Guard.Run(model, call);
    }

    public void ReconnectServer() =>
        HotFixMode.Network.ConnectServer(global::GameFramework.Kestrav.GlobalVariable.ServerIp, global::GameFramework.Kestrav.GlobalVariable.loginPort, null);

    public void OnUpdate()
    {
        for (int i = 0; i < updates.Count; i++)
            updates[i].OnUpdate();
    }

    public void OnApplicationFocus(bool focus)
    {
        for (int i = 0; i < focusListeners.Count; i++)
            focusListeners[i].OnApplicationFocus(focus);
    }

    public override void OnClose()
    {
        updates.Clear();
        focusListeners.Clear();
        Each(static m => m.OnClose());
    }

    private static void ShowProgress(SceneObject? launcher, float part)
    {
        if (EXTool.GetReferceKey(launcher, "ProgressFilled")?.GetComponent<UISlicedFilledImage>() is { } bar)
            bar.fillAmount = part;
        EXTool.SetText(launcher, "ProgressPercent", ((int)MathF.Round(part * 100)).ToString(CultureInfo.InvariantCulture) + "%");
    }
}
