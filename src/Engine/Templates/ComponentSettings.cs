/*
 * Finds by reflection which members of a component type a template can set, and copies their
 * values from one component to another. Of builds the table for a type when it is first asked for
 * and keeps it in a static dictionary, so later calls skip the reflection. Find gives the setting
 * for a name in a template, while Copy goes through a narrower list.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>
/// The settings of a component kind: its public properties that can be read and set, and the fields marked with
/// <see cref="TemplateSettingAttribute"/>. Callbacks and what is marked with <see cref="RuntimeStateAttribute"/> don't count.
/// </summary>
public sealed class ComponentSettings
{
    private const BindingFlags OwnMembers = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.DeclaredOnly;
    private static readonly ConcurrentDictionary<Type, ComponentSettings> Known = new();

    private readonly ComponentSetting[] all;
    private readonly ComponentSetting[] copied;

    private ComponentSettings(Type component)
    {
        var found = new List<ComponentSetting>();
        Collect(component, component, found);
        all = [.. found];
        // A setting whose attribute says Derived can still be found by name but isn't copied. A
        // member without the attribute yields null here, which passes the test, so it is copied.
        copied = Array.FindAll(all, static setting => setting.Member.GetCustomAttribute<TemplateSettingAttribute>() is not { Derived: true });
    }

    public IReadOnlyList<ComponentSetting> All => all;

    public static ComponentSettings Of(Type component) => Known.GetOrAdd(component, static type => new ComponentSettings(type));

    public ComponentSetting? Find(string name) => Array.Find(all, setting => setting.Name == name);

    internal void Copy(Component from, Component to, TreeCopy copy)
    {
        foreach (var setting in copied)
            setting.Copy(from, to, copy);
    }

    private static void Collect(Type component, Type declaring, List<ComponentSetting> found)
    {
        // Base types are collected first, so that an overriding property finds the inherited entry
        // and removes it. The walk is needed because OwnMembers returns only what a type declares
        // itself.
        if (declaring.BaseType is { } parent && typeof(Component).IsAssignableFrom(parent))
            Collect(component, parent, found);
        foreach (var property in declaring.GetProperties(OwnMembers))
        {
            if (!IsSetting(property))
                continue;
            // An override takes the place of the property that it overrides.
            found.RemoveAll(setting => setting.Member.Name == property.Name);
            var kind = typeof(PropertySetting<,>).MakeGenericType(component, property.PropertyType);
            found.Add((ComponentSetting)Activator.CreateInstance(kind, NameOf(property), property)!);
        }
        foreach (var field in declaring.GetFields(OwnMembers))
            if (field.IsDefined(typeof(TemplateSettingAttribute)))
                found.Add(new FieldSetting(NameOf(field), field));
    }

    private static bool IsSetting(PropertyInfo property) =>
        property is { GetMethod.IsPublic: true, SetMethod.IsPublic: true }
        && property.GetIndexParameters().Length == 0
        && !typeof(Delegate).IsAssignableFrom(property.PropertyType)
        && !property.IsDefined(typeof(RuntimeStateAttribute));

    /// <summary>
    /// Without a name in the attribute only the first letter changes: LineSpacing becomes
    /// lineSpacing.
    /// </summary>
    private static string NameOf(MemberInfo member) =>
        member.GetCustomAttribute<TemplateSettingAttribute>()?.Name ?? char.ToLowerInvariant(member.Name[0]) + member.Name[1..];
}
