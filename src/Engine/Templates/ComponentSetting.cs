using System.Reflection;

namespace Engine;

/// <summary>One setting of a component kind: what a template can write and a copy takes over.</summary>
public abstract class ComponentSetting(string name, MemberInfo member, Type type)
{
    /// <summary>The attribute's name in templates.</summary>
    public string Name { get; } = name;

    public MemberInfo Member { get; } = member;

    public Type Type { get; } = type;

    public abstract void Set(Component target, object? value);

    /// <summary>Takes the value over; what points into the copied tree points into the copy afterwards.</summary>
    internal abstract void Copy(Component from, Component to, TreeCopy copy);
}

internal sealed class PropertySetting<TComponent, TValue>(string name, PropertyInfo property)
    : ComponentSetting(name, property, typeof(TValue)) where TComponent : Component
{
    private readonly Func<TComponent, TValue> get = property.GetMethod!.CreateDelegate<Func<TComponent, TValue>>();
    private readonly Action<TComponent, TValue> set = property.SetMethod!.CreateDelegate<Action<TComponent, TValue>>();

    public override void Set(Component target, object? value) => set((TComponent)target, (TValue)value!);

    internal override void Copy(Component from, Component to, TreeCopy copy)
    {
        var value = get((TComponent)from);
        if (!typeof(TValue).IsValueType)
            value = (TValue)copy.Translate(value)!;
        set((TComponent)to, value);
    }
}

internal sealed class FieldSetting(string name, FieldInfo field) : ComponentSetting(name, field, field.FieldType)
{
    public override void Set(Component target, object? value) => field.SetValue(target, value);

    internal override void Copy(Component from, Component to, TreeCopy copy) => field.SetValue(to, copy.Translate(field.GetValue(from)));
}
