using System.Text.RegularExpressions;

namespace ContentBuilder.Templates;

/// <summary>What the text of an element means depends on this: the parameters of its file, the table for its keys, and what goes into the file's slots.</summary>
/// <param name="Content">What stands inside the element that uses the file.</param>
/// <param name="ContentScope">What that content's own text means.</param>
internal sealed partial record TemplateScope(
    IReadOnlyDictionary<string, string> Parameters, KeyTable Table, IReadOnlyList<SourceElement> Content, TemplateScope? ContentScope, int Depth)
{
    /// <summary>The parameters that the element using the file has set itself, and where their values were written.</summary>
    public IReadOnlyDictionary<string, SourceElement> Given { get; init; } = new Dictionary<string, SourceElement>();

    /// <summary>Keys that the element using the file has named stay within the file.</summary>
    public bool KeepsKeys { get; init; }

    /// <summary>Whether a key is a parameter, as in "{close}", that was set by whoever uses the file and wants to find it.</summary>
    public bool IsGiven(string? key) => !KeepsKeys && key is ['{', .. var name, '}'] && Given.ContainsKey(name) && ContentScope is not null;

    /// <summary>Who has written what a text shows: null for the file itself, else the element that has set one of its parameters.</summary>
    public SourceElement? FindOrigin(string text)
    {
        if (text.Contains('{'))
            foreach (var match in Placeholder().EnumerateMatches(text))
                if (Given.TryGetValue(text.Substring(match.Index + 1, match.Length - 2), out var origin))
                    return origin;
        return null;
    }

    /// <summary>Puts parameters in the place of their names in braces. Numbers in braces belong to the game's texts and stay.</summary>
    public string Fill(string text, SourceElement source)
    {
        if (!text.Contains('{'))
            return text;
        return Placeholder().Replace(text, match => Parameters.TryGetValue(match.Groups[1].Value, out string? value)
            ? value
            : throw source.Fault($"there is no parameter {match.Value}"));
    }

    public TemplateScope With(string parameter, string value) =>
        this with { Parameters = new Dictionary<string, string>(Parameters) { [parameter] = value } };

    [GeneratedRegex(@"\{([A-Za-z]\w*)\}")]
    private static partial Regex Placeholder();
}
