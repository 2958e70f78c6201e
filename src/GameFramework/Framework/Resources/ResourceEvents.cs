namespace GameFramework.Kestrav;

// One object of each class is filled anew for every raise: a listener copies what it wants to keep.

/// <summary>An asset has been loaded. Nobody raises it yet.</summary>
public sealed class ResourceLoadAsyncSuccessEventArgs : GameEventArgs<ResourceLoadAsyncSuccessEventArgs>
{
    public string AssetName = "";
    public EngineObject? Asset;
}

/// <summary>An asset could not be loaded. Nobody raises it yet.</summary>
public sealed class ResourceLoadAsyncFailureEventArgs : GameEventArgs<ResourceLoadAsyncFailureEventArgs>
{
    public string AssetName = "";
}

/// <summary>A scene is being loaded; raised once a frame.</summary>
public sealed class SceneLoadingEventArgs : GameEventArgs<SceneLoadingEventArgs>
{
    public string SceneName = "";

    /// <summary>From 0 to 1.</summary>
    public float Progress;
}

/// <summary>A scene has been loaded.</summary>
public sealed class SceneLoadedEventArgs : GameEventArgs<SceneLoadedEventArgs>
{
    public string SceneName = "";
}
