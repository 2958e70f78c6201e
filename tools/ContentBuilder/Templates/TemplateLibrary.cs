/*
 * Loads the XML files below a folder up front and keeps either the root element or the load fault
 * under each path, so a broken template fails only when it is looked up.
 */
using Engine;

namespace ContentBuilder.Templates;

/// <summary>All template files below content/Template by their paths, such as "UI/Common/Button".</summary>
public sealed class TemplateLibrary
{
    private readonly Dictionary<string, SourceElement> files = new(StringComparer.Ordinal);
    private readonly Dictionary<string, ContentException> broken = new(StringComparer.Ordinal);

    public TemplateLibrary(string folder)
    {
        if (!Directory.Exists(folder))
            return;
        foreach (string file in Directory.EnumerateFiles(folder, "*.xml", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            // On Windows, "UI\Common\Button.xml" becomes "UI/Common/Button"; lookups are ordinal,
            // so case matters.
            string path = Path.GetRelativePath(folder, file).Replace('\\', '/')[..^".xml".Length];
            try
            {
                files[path] = SourceElement.Load(file);
            }
            catch (ContentException fault)
            {
                // Only content faults are held back; other exceptions end the construction.
                broken[path] = fault;
            }
        }
    }

    /// <summary>
    /// Broken paths are included, so calling Find on each can throw.
    /// </summary>
    public IEnumerable<string> Paths => files.Keys.Concat(broken.Keys);

    /// <summary>The root element of a template.</summary>
    public SourceElement? Find(string path)
    {
        // Rethrows the stored fault, leaving null to mean that no such template was found.
        if (broken.TryGetValue(path, out var fault))
            throw fault;
        return files.TryGetValue(path, out var root) ? root : null;
    }

    public static string AssetPath(string path) => $"Template/{path}{TemplateFormat.Extension}";
}
