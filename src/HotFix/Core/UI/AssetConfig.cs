namespace HotFix.Kestrav;

/// <summary>Where a view's template lies. The object itself, not its content, is the identity of an open view.</summary>
public sealed class AssetConfig(string assetBundleName, string assetPath)
{
    public string AssetBundleName { get; } = assetBundleName;

    public string AssetPath { get; } = assetPath;
}

/// <summary>Names the template of a view class: <c>[UIView("Login")]</c> stands for the template of the class's name in that group's folder.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class UIViewAttribute : Attribute
{
    private const string ViewRoot = "Assets/Game/Bundle/Template/UI/View/";

    /// <param name="group">The folder below the views' root, or a whole bundle path.</param>
    /// <param name="template">The template's name when it isn't the class's.</param>
    public UIViewAttribute(string group, string? template = null)
    {
        AssetBundleName = group.StartsWith("Assets/", StringComparison.Ordinal) ? group : ViewRoot + group;
        Template = template;
    }

    public string AssetBundleName { get; }

    public string? Template { get; }

    /// <summary>Where the template of a view class lies, or null for a class without this mark.</summary>
    public static AssetConfig? Find(Type view) =>
        GetCustomAttribute(view, typeof(UIViewAttribute), inherit: false) is UIViewAttribute mark
            ? new AssetConfig(mark.AssetBundleName, (mark.Template ?? view.Name) + TemplateFormat.Extension)
            : null;
}
