namespace GameFramework.Kestrav;

/// <summary>Finds objects by their operation numbers.</summary>
public sealed class OperationManager : GameFrameworkModule
{
    public Dictionary<long, OperationAssetConfig> AllOperationAssets { get; } = [];

    /// <summary>Adds objects; of two with the same number the later one counts.</summary>
    public void SetAllOperationAssets(OperationAssetConfig[] opAssets)
    {
        foreach (var asset in opAssets)
            AllOperationAssets[asset.OperationId] = asset;
    }

    public override void OnClose() => AllOperationAssets.Clear();
}
