using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>Whatever a reference table can hold: scene objects, components and loaded assets.</summary>
public abstract class EngineObject
{
    /// <summary>The name, which is data in this game: cells are named by their index, figures by their id.</summary>
    public string Name { get; set; } = "";

    /// <summary>True once the object is gone. Ask with <see cref="EngineObjectExtensions.Exists"/>, which also covers null.</summary>
    public bool IsDestroyed { get; private protected set; }

    public override string ToString() => $"{Name} ({GetType().Name})";
}

public static class EngineObjectExtensions
{
    /// <summary>True for an object that is neither null nor destroyed. Code that waited must ask this before it goes on.</summary>
    public static bool Exists([NotNullWhen(true)] this EngineObject? target) => target is { IsDestroyed: false };
}
