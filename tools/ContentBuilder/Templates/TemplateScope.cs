using System.Text.RegularExpressions;

namespace ContentBuilder.Templates;

/// <summary>What the text of an element means depends on this: the parameters of its file, the table for its keys, and what goes into the file's slots.</summary>
/// <param name="Content">What stands inside the element that uses the file.</param>
/// <param name="ContentScope">What that content's own text means.</param>
internal sealed partial record TemplateScope(
    IReadOnlyDictionary<string, string> Parameters, KeyTable Table, IReadOnlyList<SourceElement> Content, TemplateScope? ContentScope, int Depth)
{
    /// <summary>The parameters that the element using the file has set itself.</summary>
    public IReadOnlySet<string> Given { get; init; } = new HashSet<string>();

    /// <summary>Whether a text is a parameter, as in "{close}", that was set by whoever uses the file.</summary>
    public bool IsGiven(string? text) => text is ['{', .. var name, '}'] && Given.Contains(name) && ContentScope is not null;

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
