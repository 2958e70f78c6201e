using System.Reflection;

namespace GameFramework.Kestrav;

/// <summary>
/// The framework's own stack of full-screen views, of which the top one is at work. Each transition is told on the event bus.
/// The game logic's screens have a manager of their own.
/// </summary>
public sealed class UIManager : GameFrameworkModule
{
    private readonly EventManager events = GameFrameworkMode.GetModule<EventManager>();
    private readonly ResourceManager resources = GameFrameworkMode.GetModule<ResourceManager>();
    private readonly Stack<AssetConfig> stack = new();
    private readonly Dictionary<AssetConfig, UIView> views = [];
    private readonly Dictionary<Type, AssetConfig> templates = [];
    private readonly UIEnterEventArgs entered = new();
    private readonly UIExitEventArgs exited = new();
    private readonly UIPauseEventArgs paused = new();
    private readonly UIResumeEventArgs resumed = new();

    /// <summary>Where a view's template lies; the object itself is the identity of an open view.</summary>
    public sealed class AssetConfig(string assetBundleName, string assetPath)
    {
        public string AssetBundleName { get; } = assetBundleName;

        public string AssetPath { get; } = assetPath;
    }

    /// <summary>Opens a view on top. One that is on top already stays as it is unless several are allowed.</summary>
    public async Task Push<T>(bool allowMulti, params object[] parameters) where T : UIView
    {
        var config = CheckAssetPath(typeof(T));
        if (config is null)
            return;
        if (stack.TryPeek(out var top))
        {
            if (top == config && !allowMulti)
                return;
            if (await GetUiView(top) is { } covered)
            {
                paused.UIView = covered;
                events.Trigger(this, paused);
                covered.OnPause();
            }
        }
        if (allowMulti)
            config = new AssetConfig(config.AssetBundleName, config.AssetPath);
        stack.Push(config);
        if (await GetUiView(config) is not { } view)
            return;
        view.OnEnter(parameters);
        view.Owner.SetParent(GameEngine.Current.Scene.Find("UICamera"));
        entered.UIView = view;
        events.Trigger(this, entered);
    }

    /// <summary>Closes the top view, for good or for use again, and wakes the one below.</summary>
    public void Pop(bool isDestory)
    {
        if (stack.TryPop(out var config) && views.TryGetValue(config, out var view))
        {
            exited.UIView = view;
            events.Trigger(this, exited);
            view.OnExit();
            if (isDestory)
            {
                views.Remove(config);
                view.OnDestroy();
                view.Owner.DestroyNow();
            }
            else
            {
                view.Owner.SetActive(false);
            }
        }
        if (!stack.TryPeek(out var top) || !views.TryGetValue(top, out var uncovered))
            return;
        uncovered.OnResume();
        resumed.UIView = uncovered;
        events.Trigger(this, resumed);
    }

    /// <summary>The bundle and path of a view class, or null when it doesn't name them.</summary>
    public AssetConfig? CheckAssetPath(Type t)
    {
        if (templates.TryGetValue(t, out var config))
            return config;
        var mark = t.GetCustomAttribute<UIViewAttribute>(inherit: false);
        if (mark is null || mark.AssetBundleName.Length == 0 || mark.ViewPath.Length == 0)
            return null;
        return templates[t] = new AssetConfig(mark.AssetBundleName, mark.ViewPath);
    }

    public override void OnClose()
    {
        stack.Clear();
        templates.Clear();
        foreach (var view in views.Values)
            view.Owner.DestroyNow();
        views.Clear();
    }

    private async Task<UIView?> GetUiView(AssetConfig assetConfig)
    {
        if (views.TryGetValue(assetConfig, out var kept))
        {
            kept.Owner.SetActive(true);
            return kept;
        }
        var template = await resources.LoadAsset<SceneObject>(assetConfig.AssetBundleName, assetConfig.AssetPath)
            ?? throw new VarnokException($"uiview path not found:{assetConfig.AssetBundleName}:{assetConfig.AssetPath}");
        if (template.Clone(null).GetComponent<UIView>() is not { } view)
            return null;
        return views[assetConfig] = view;
    }
}
