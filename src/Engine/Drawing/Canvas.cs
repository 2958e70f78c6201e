namespace Engine;

/// <summary>
/// Gives everything below it one sorting order among all that is drawn. A canvas inside another takes part with an order of
/// its own only when <see cref="OverrideSorting"/> is set.
/// </summary>
[TemplateElement("Canvas")]
public sealed class Canvas : Component
{
    private int sortingOrder;
    private int sortingLayer;
    private bool overrideSorting = true;

    public int SortingOrder { get => sortingOrder; set => Set(ref sortingOrder, value); }

    /// <summary>Compared before the order: see <see cref="SortingLayers"/>.</summary>
    public int SortingLayer { get => sortingLayer; set => Set(ref sortingLayer, value); }

    public bool OverrideSorting { get => overrideSorting; set => Set(ref overrideSorting, value); }

    private void Set<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value))
            return;
        field = value;
        Owner?.Scene.MarkStructureChanged();
    }
}

public static class SortingLayers
{
    public const int Default = 0;
    public const int Effect = 1;
}
