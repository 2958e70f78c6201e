namespace ContentBuilder.Building;

/// <summary>Which bundle an asset lies in: one for each folder, and one for each view template and piece of music.</summary>
public static class BundleNames
{
    private const string ViewTemplates = "template/ui/view/";
    private const string Music = "audio/bgm/";

    /// <param name="assetPath">The asset's place among all content, such as "Texture/Logo/logo_en.png".</param>
    public static string Of(string assetPath)
    {
        string path = assetPath.ToLowerInvariant();
        bool isAlone = path.StartsWith(ViewTemplates, StringComparison.Ordinal) || path.StartsWith(Music, StringComparison.Ordinal);
        return isAlone ? path : path[..path.LastIndexOf('/')];
    }

    /// <summary>How settings of templates name an asset: its bundle and then its own name.</summary>
    public static string Reference(string assetPath) => Of(assetPath) + assetPath[assetPath.LastIndexOf('/')..];
}
