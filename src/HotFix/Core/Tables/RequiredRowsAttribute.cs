namespace HotFix.Kestrav;

/// <summary>Lists ids that the game's code asks for by number; the content checker reports those without a row.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RequiredRowsAttribute(params int[] ids) : Attribute
{
    public IReadOnlyList<int> Ids { get; } = ids;
}
