using System.Reflection;

namespace HotFix.Kestrav;

/// <summary>Lists ids that the game's code asks for by number; the content checker reports those without a row.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RequiredRowsAttribute(params int[] ids) : Attribute
{
    /// <param name="names">A class of constants: each asks for the row of its number.</param>
    public RequiredRowsAttribute(Type names)
        : this([.. names.GetFields(BindingFlags.Public | BindingFlags.Static).Where(static field => field.IsLiteral).Select(static field => (int)field.GetRawConstantValue()!)])
    {
    }

    public IReadOnlyList<int> Ids { get; } = ids;
}
