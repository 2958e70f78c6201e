namespace GameFramework.Kestrav;

/// <summary>The folder that bundles are read from; see <see cref="ResourceManager.LocalPath"/>.</summary>
public enum PathType
{
    /// <summary>What came with the program.</summary>
    ReadOnly = 0,

    /// <summary>What was copied or downloaded for the player.</summary>
    ReadWrite = 1,

    DataPath = 2,
    TemporaryCache = 3,
}

/// <summary>Where the launcher looks for newer resources.</summary>
public enum ResourceUpdateType
{
    Update = 0,
    Local = 1,
    Editor = 2,
}

/// <summary>What a scene load does with the scenes that are open.</summary>
public enum LoadSceneMode
{
    Single = 0,
    Additive = 1,
}
