namespace HotFix.Kestrav;

/// <summary>The layers of stacked views, each above the one before. Dialogs open on the middle one.</summary>
public enum UILayer
{
    Low = 0,
    Middle = 1,
    High = 2,
}

public static class UILayers
{
    /// <summary>The way between two views of a layer; what a view sorts inside itself must stay below it.</summary>
    public const int Step = 100;

    /// <summary>The sorting order of the lowest view of a layer.</summary>
    public static int GetBase(this UILayer layer) => layer switch
    {
        UILayer.Middle => 2000,
        UILayer.High => 4000,
        _ => 0,
    };
}
