using ContentBuilder.Building;
using ContentBuilder.Templates;
using Engine;
using GameFramework.Kestrav;

namespace ContentBuilder.Steps;

/// <summary>Works out every template below Template/. They share pieces, styles and names, so a change of these makes all of them anew.</summary>
internal sealed class TemplateStep : IContentStep
{
    static TemplateStep()
    {
        TemplateElements.Register(typeof(GameFrameworkMode).Assembly);
        TemplateElements.Register(typeof(HotFix.Kestrav.TableCatalog).Assembly);
    }

    public void Plan(ContentPlan plan)
    {
        string styleFile = plan.PathOf("Styles.xml");
        string[] files = plan.Files("Template", "*.xml");
        if (files.Length == 0)
            return;
        var library = new TemplateLibrary(plan.PathOf("Template"));
        var styles = new StyleSheet(File.Exists(styleFile) ? SourceElement.Load(styleFile) : new SourceElement(new("Styles"), styleFile));
        // Templates refer to each other's assets, so their names must stand before the names are summed up.
        string[] paths = library.Paths.ToArray();
        foreach (string path in paths)
            plan.Names.AddAsset(TemplateLibrary.AssetPath(path));
        string digest = plan.Digest([.. files, .. File.Exists(styleFile) ? [styleFile] : (string[])[], .. plan.Code("tools/ContentBuilder/Templates")],
            plan.Names.Summary(), ComponentCode());
        foreach (string path in paths)
        {
            plan.Add(new ContentItem(TemplateLibrary.AssetPath(path), AssetReader.Template, plan.Digest([], digest, path), () =>
            {
                var template = TemplateExpander.Expand(path, library, styles, plan.Names);
                if (template.Problems.Count > 0)
                    throw new ContentProblemsException(template.Problems);
                return new BuiltContent(TemplateFormat.Write(template.Root), template.Dependencies);
            }));
        }
    }

    /// <summary>Changes with the code of the components, whose settings templates must fit.</summary>
    private static string ComponentCode() =>
        string.Join(' ', TemplateElements.Names.Select(name => TemplateElements.Find(name)!.Module.ModuleVersionId).Distinct().Order());
}
