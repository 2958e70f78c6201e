using System.Numerics;

namespace EngineTests;

/// <summary>Short ways to put objects in place by hand where a template would be too much.</summary>
public static class SceneBuilding
{
    /// <summary>Adds a touchable panel of that size at that place relative to its parent's middle.</summary>
    public static SceneObject AddPanel(this SceneObject parent, string name, float width, float height, float x = 0, float y = 0)
    {
        var panel = new SceneObject(name, parent);
        panel.Transform.SizeDelta = new Vector2(width, height);
        panel.Transform.AnchoredPosition = new Vector2(x, y);
        panel.AddComponent<Image>();
        return panel;
    }
}
