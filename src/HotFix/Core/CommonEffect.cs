namespace HotFix.Kestrav;

/// <summary>Particle effects and other shows that belong to no view.</summary>
public static class CommonEffect
{
    public const string Folder = "Assets/Game/Bundle/Template/Effect/Common";

    /// <summary>What the effect is copied from, or null.</summary>
    public static Task<SceneObject?> Load(string name) => HotFixMode.Resource.LoadAsset<SceneObject>(Folder, name + TemplateFormat.Extension);
}
