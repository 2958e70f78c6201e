namespace HotFix.Kestrav;

/// <summary>Which class and which template stand behind each shared piece. A feature that brings one registers it here.</summary>
public static class UIComponents
{
    public const string Bundle = "Assets/Game/Bundle/Template/UI/Common";

    private static readonly Dictionary<UIComponentEnum, (string Template, Func<UIView, UIComponent> Create)> Kinds = [];

    public static void Register(UIComponentEnum kind, string template, Func<UIView, UIComponent> create) => Kinds[kind] = (template, create);

    public static string GetTemplateName(UIComponentEnum kind) => Kinds[kind].Template + TemplateFormat.Extension;

    /// <summary>A new piece of the kind for a view, without its objects yet; null for a kind that nobody brought.</summary>
    public static UIComponent? Create(UIComponentEnum kind, UIView parent)
    {
        if (!Kinds.TryGetValue(kind, out var entry))
            return null;
        var component = entry.Create(parent);
        component.type = kind;
        return component;
    }
}
