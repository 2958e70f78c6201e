namespace HotFix.Kestrav;

/// <summary>An enchantment of an artifact.</summary>
/// <param name="Number">Its place among the artifact's enchantments, from 0.</param>
/// <param name="Name">The attribute.</param>
/// <param name="Value">What it adds, as players read it.</param>
/// <param name="HasStar">Whether it is close to the best that its grade can have.</param>
public sealed record ArtifactLine(int Number, string Name, string Value, bool HasStar)
{
    /// <summary>The line with a green value.</summary>
    public string Text => $"{Name}: <color=#38D272>{Value}</color>";

    /// <summary>The line in one colour.</summary>
    public string PlainText => $"{Name}: {Value}";

    /// <summary>Writes into the shared piece "ArtifactLine" and lets the star follow the text.</summary>
    public static void Show(SceneObject? line, string text, bool hasStar)
    {
        if (EXTool.GetReferceKey(line, "text") is not { } words || EXTool.GetReferceKey(line, "star") is not { } star)
            return;
        EXTool.SetText(line, "text", text);
        float room = line!.Transform.Width - star.Transform.Width;
        words.Transform.SetSize(MathF.Min(EXTool.GetTextLen(words) + 2, room), words.Transform.Height);
        star.SetActive(hasStar);
        LayoutGroup.RebuildNow(line);
    }
}
