namespace HotFix.Kestrav;

/// <summary>
/// Says that a member names a text that must exist in every language: its key, or the part of it that fills
/// <paramref name="pattern"/>. On a row class the id of each row fills the pattern. Empty cells and 0 stand for none.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Class, AllowMultiple = true)]
public sealed class TextKeyAttribute(string pattern = "{0}") : Attribute
{
    /// <summary>Codes joined by "+" that fill the placeholders of a text: small ones stand for figures, the others for texts.</summary>
    public const string Call = "text_call_{0}";

    /// <summary>The first of the codes that stand for texts.</summary>
    public const int FirstCallText = 10000;

    public string Pattern { get; } = pattern;
}
