namespace Engine;

/// <summary>Marks a settable property that is no setting: neither templates nor copies of the component carry it.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class RuntimeStateAttribute : Attribute;
