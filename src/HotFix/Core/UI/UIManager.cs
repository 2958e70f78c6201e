namespace HotFix.Kestrav;

/// <summary>
/// Opens and closes every view: stacked ones with <see cref="Push{T}"/> and <see cref="RemoveUI{T}"/>, dialogs with
/// <see cref="PushDialog"/>. A closed view is kept and entered again unless it is to be destroyed.
/// </summary>
public sealed partial class UIManager : GameFrameworkModule, IUpdate
{
    private readonly SceneObject uiCamera;
    private readonly List<AssetConfig> stack = [];
    private readonly Dictionary<AssetConfig, UIView> views = [];
    private readonly Dictionary<AssetConfig, Task<UIView?>> loading = [];
    private readonly Dictionary<Type, AssetConfig> templates = [];
    private readonly Dictionary<Type, UIView> openViews = [];
    private readonly List<IUpdate> updates = [];
    private readonly Dictionary<AssetConfig, int> latestPush = [];
    private int pushes;

    public UIManager()
    {
        uiCamera = GameEngine.Current.Scene.Find("UICamera") ?? throw new VarnokException("The scene has no UICamera");
        RedPoint.InitRedPointTreeNode().Forget();
    }

    /// <summary>The notification badges.</summary>
    public RedPointSystem RedPoint { get; } = new();

    /// <summary>The place for banners over the fight.</summary>
    public Sky Sky { get; } = new();

    /// <summary>The open stacked views by class.</summary>
    public IReadOnlyDictionary<Type, UIView> allUIView => openViews;

    /// <summary>
    /// Opens the view of that class above the others of its layer and enters it with the parameters. A class that is open or on
    /// its way already stays as it is. Completes when the view is entered or the push has come to nothing.
    /// </summary>
    public async Task Push<T>(UILayer layer, bool allowMulti, params object?[] parameters) where T : UIView
    {
        var config = GetTemplate(typeof(T));
        if (config is null)
            return;
        if (allowMulti)
            config = new AssetConfig(config.AssetBundleName, config.AssetPath);
        if (stack.Contains(config))
            return;
        stack.Add(config);
        int own = latestPush[config] = ++pushes;

        var view = await GetOrLoad<T>(config);
        if (view is null)
        {
            stack.Remove(config);
            return;
        }
        if (!stack.Contains(config) || latestPush[config] != own)
        {
            // It was closed again while it loaded; a later push opens it with its own parameters.
            view.sceneObject.SetActive(false);
            return;
        }
        view.sceneObject.SetActive(true);
        SetUILayer(view, layer);
        view.sceneObject.SetParent(uiCamera);
        AddUpdate(view);
        view.type = typeof(T);
        openViews.TryAdd(typeof(T), view);
        view.OnEnter(parameters);
        Log.Info($"{typeof(T).Name} is open");
    }

    /// <summary>Opens a view where most stand: on the low layer, once. Nobody waits for it.</summary>
    public void Open<T>(params object?[] parameters) where T : UIView => Push<T>(UILayer.Low, allowMulti: false, parameters).Forget();

    public void RemoveUI<T>(bool isDestroy) where T : UIView => RemoveUI(typeof(T), isDestroy);

    public void RemoveUI(UIView view, bool isDestroy) => RemoveUI(view.type ?? view.GetType(), isDestroy);

    /// <summary>Closes every stacked view from the top down. What lies over the whole game, such as the news of a broken line, stays with the main screen.</summary>
    public void PopAll(bool isDestory, bool isExcludeMainView, bool isExcludeGuideView)
    {
        waiting.Clear();
        // Leaving a view may close others, so each is looked up again.
        foreach (var config in Enumerable.Reverse(stack).ToArray())
        {
            if (!stack.Contains(config))
                continue;
            if (!views.TryGetValue(config, out var view))
            {
                // One that still loads must not open over what follows.
                if (!isExcludeMainView && !isExcludeGuideView)
                    stack.Remove(config);
                continue;
            }
            if (isExcludeMainView && (view.type == typeof(MainView) || view.layer == UILayer.High) || isExcludeGuideView && view.type == typeof(GuideView))
                continue;
            Close(config, view, isDestory);
        }
    }

    /// <summary>The open view of that class, stacked or dialog; null when there is none.</summary>
    public T? GetUIView<T>() where T : UIView =>
        (openViews.GetValueOrDefault(typeof(T)) ?? dialogs.GetValueOrDefault(typeof(T))) as T;

    /// <summary>The open view or dialog whose object carries that name.</summary>
    public UIView? GetUIView(string name) =>
        openViews.Values.Concat(dialogs.Values).FirstOrDefault(view =>
            view.sceneObject.Exists() && EXTool.GetTemplateName(view.sceneObject) == name);

    /// <summary>Nothing lies over the fight of the main screen, or is about to.</summary>
    public bool IsFightSeen
    {
        get
        {
            // Asked several times a frame, so nothing is allocated here.
            foreach (var config in stack)
            {
                bool isSeen = views.GetValueOrDefault(config) switch
                {
                    MainView main => !main.IsSkyCovered,
                    GuideView or FightValChangeView => true,
                    null => config == GetTemplate(typeof(FightValChangeView)),
                    _ => false,
                };
                if (!isSeen)
                    return false;
            }
            return true;
        }
    }

    /// <summary>The window that lies on top, without its shade; null when only screens are open.</summary>
    public SceneObject? FindWindow() => openViews.Values.Concat(dialogs.Values)
        .Where(static view => !view.isClose && view is not MainView && view.sceneObject.Exists())
        .OrderByDescending(static view => view.depth)
        .Select(static view => EXTool.GetReferceKey(view.sceneObject, "Win")).FirstOrDefault(static window => window is { ActiveInHierarchy: true });

    /// <summary>True when the main screen is the only stacked view.</summary>
    public bool isMainView() => stack.Count == 1 && views.GetValueOrDefault(stack[0]) is MainView;

    /// <summary>Closes the window on top as its own button would, or the main screen's open page; false when nothing is open that the player may leave.</summary>
    public bool LeaveTopView() => WayOut.TryTake(uiCamera) || ((isMainView() || IsHome) && GetUIView<MainView>()?.LeavePanel() == true);

    public void RegesiterComponentUpdate(UIComponent component) => AddUpdate(component);

    public void UnRegesiterComponentUpdate(UIComponent component)
    {
        if (component is IUpdate update)
            updates.Remove(update);
    }

    /// <summary>The player sees a screen that he only leaves with the game, and nothing lies over it.</summary>
    public bool IsHome => openViews.Values.Any(static view => view.IsHome);

    public void ClearRedSystem() => RedPoint.Clear();

    public void OnUpdate()
    {
        for (int i = 0; i < updates.Count; i++)
            updates[i].OnUpdate();
    }

    public override void OnClose()
    {
        stack.Clear();
        foreach (var view in views.Values)
            view.sceneObject.DestroyNow();
        views.Clear();
        openViews.Clear();
        dialogs.Clear();
        updates.Clear();
    }

    private void RemoveUI(Type type, bool isDestroy)
    {
        var config = GetTemplate(type);
        if (config is null || !stack.Contains(config))
            return;
        if (views.TryGetValue(config, out var view))
            Close(config, view, isDestroy);
        else
            stack.Remove(config);
    }

    private void Close(AssetConfig config, UIView view, bool isDestroy)
    {
        stack.Remove(config);
        RemoveUpdate(view);
        if (view.type is not null && openViews.GetValueOrDefault(view.type) == view)
            openViews.Remove(view.type);
        view.OnExit();
        if (isDestroy)
            Destroy(config, view);
        else
            view.sceneObject.SetActive(false);
        OpenNext(config).Forget();
    }

    private void Destroy(AssetConfig config, UIView view)
    {
        views.Remove(config);
        view.OnDestroy();
        view.sceneObject.DestroyNow();
    }

    /// <summary>The class's one identity, or null when it names no template.</summary>
    private AssetConfig? GetTemplate(Type type)
    {
        if (templates.TryGetValue(type, out var config))
            return config;
        config = UIViewAttribute.Find(type);
        if (config is not null)
            templates[type] = config;
        return config;
    }

    /// <summary>The kept view, or a new one from its template. Whoever asks meanwhile waits for the same one.</summary>
    private async Task<UIView?> GetOrLoad<T>(AssetConfig config) where T : UIView
    {
        if (views.TryGetValue(config, out var kept))
            return kept;
        if (loading.TryGetValue(config, out var running))
            return await running;
        var load = Load<T>(config);
        loading[config] = load;
        try
        {
            return await load;
        }
        finally
        {
            loading.Remove(config);
        }
    }

    private async Task<UIView?> Load<T>(AssetConfig config) where T : UIView
    {
        SceneObject? sceneObject = null;
        try
        {
            var template = await HotFixMode.Resource.LoadAsset<SceneObject>(config.AssetBundleName, config.AssetPath)
                ?? throw new VarnokException($"The view {typeof(T).Name} has no template {config.AssetPath} in {config.AssetBundleName}");
            sceneObject = template.Clone(uiCamera);
            var view = (T)Activator.CreateInstance(typeof(T), sceneObject)!;
            views[config] = view;
            return view;
        }
        catch (Exception error)
        {
            Log.Exception(error.InnerException ?? error);
            sceneObject?.DestroyNow();
            return null;
        }
    }

    /// <summary>Puts the view above every shown one of its layer.</summary>
    private void SetUILayer(UIView view, UILayer layer)
    {
        view.layer = layer;
        int depth = layer.GetBase();
        foreach (var other in views.Values)
            if (other != view && other.layer == layer && other.sceneObject.ActiveSelf && !other.isClose)
                depth = Math.Max(depth, other.depth + UILayers.Step);
        view.depth = depth;
    }

    private void AddUpdate(object target)
    {
        if (target is IUpdate update && !updates.Contains(update))
            updates.Add(update);
    }

    private void RemoveUpdate(object target)
    {
        if (target is IUpdate update)
            updates.Remove(update);
    }
}
