using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>The component kinds by the names that they carry in templates. A module with components of its own registers itself once.</summary>
public static class TemplateElements
{
    private static readonly ConcurrentDictionary<string, Type> Known = new(StringComparer.Ordinal);

    static TemplateElements() => Register(typeof(TemplateElements).Assembly);

    public static IEnumerable<string> Names => Known.Keys.Order(StringComparer.Ordinal);

    /// <summary>Takes in every component marked with <see cref="TemplateElementAttribute"/>. A module that is loaded again replaces its own.</summary>
    public static void Register(Assembly module)
    {
        foreach (var type in module.GetTypes())
        {
            if (type.GetCustomAttribute<TemplateElementAttribute>(inherit: false) is not { } mark)
                continue;
            if (Known.TryGetValue(mark.Name, out var other) && other.FullName != type.FullName)
                throw new InvalidOperationException($"Both {type} and {other} want to be <{mark.Name}>");
            Known[mark.Name] = type;
        }
    }

    public static Type? Find(string element) => Known.GetValueOrDefault(element);
}
