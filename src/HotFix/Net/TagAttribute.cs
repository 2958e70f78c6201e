namespace HotFix.Kestrav;

/// <summary>The number under which a message field travels. It never changes, and a number once used is never given away.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class TagAttribute(int number) : Attribute
{
    public int Number => number;
}
