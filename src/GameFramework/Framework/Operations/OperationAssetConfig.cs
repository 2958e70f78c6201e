namespace GameFramework.Kestrav;

/// <summary>Gives an object of a scene a number for operations and a status, whose every change it tells.</summary>
[TemplateElement("OperationAsset")]
public sealed class OperationAssetConfig : Component
{
    private int status = 1;

    [TemplateSetting("id")] public long OperationId;

    public event Action<int>? OnStatusChanged;

    /// <summary>The bits of <see cref="OperationAssetStatus"/>. Writing tells the listeners, also when nothing changed.</summary>
    public int Status
    {
        get => status;
        set
        {
            status = value;
            OnStatusChanged?.Invoke(value);
        }
    }

    public bool Checked { get; set; }
}
