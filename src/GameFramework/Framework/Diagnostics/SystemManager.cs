/*
 * Reads the assembly that holds this class, and its list of types, once when the module is
 * constructed.
 */
using System.Reflection;

namespace GameFramework.Kestrav;

/// <summary>Lists the framework's own types.</summary>
public sealed class SystemManager : GameFrameworkModule
{
    public Assembly GetAssembly { get; } = typeof(SystemManager).Assembly;

    public IReadOnlyList<Type> GetTypes { get; } = typeof(SystemManager).Assembly.GetTypes();

    public override void OnClose() { }
}
