namespace ContentBuilder.Sound;

/// <summary>
/// One line of a section. Bars stand between "|", and the cells of a bar share its time evenly; a "[...]" shares the
/// time of one cell. "%" repeats the bar before it, and a line shorter than its section begins again.
/// </summary>
public sealed class Bars
{
    private readonly List<Cell[]> bars = [];

    /// <param name="Start">from 0 to 1 within the bar</param>
    public readonly record struct Cell(double Start, double Length, string Text, int Line);

    public int Count => bars.Count;

    /// <summary>Cell by cell over <paramref name="count"/> bars; starts count in bars from the section's beginning.</summary>
    public IEnumerable<Cell> Over(int count)
    {
        for (int i = 0; i < count; i++)
            foreach (var cell in bars[i % bars.Count])
                yield return cell with { Start = cell.Start + i };
    }

    public void Add(string text, int line)
    {
        foreach (string bar in text.Trim().TrimEnd('|').Split('|'))
        {
            string[] words = bar.Replace("[", " [ ").Replace("]", " ] ").Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words is ["%"])
                bars.Add(bars.Count > 0 ? bars[^1] : throw new FormatException("no bar to repeat"));
            else if (words.Length == 0)
                throw new FormatException("a bar is empty; write \".\" for silence");
            else
                bars.Add(Divide(words, 0, 1, line).ToArray());
        }
    }

    private static IEnumerable<Cell> Divide(ArraySegment<string> words, double start, double length, int line)
    {
        List<ArraySegment<string>> parts = [];
        for (int i = 0; i < words.Count; i++)
        {
            int end = words[i] == "[" ? Closing(words, i) : i;
            parts.Add(words[i..(end + 1)]);
            i = end;
        }
        double share = length / parts.Count;
        return parts.SelectMany((part, i) => part.Count == 1
            ? [new Cell(start + i * share, share, part[0], line)]
            : Divide(part[1..^1], start + i * share, share, line));
    }

    private static int Closing(ArraySegment<string> words, int open)
    {
        int depth = 0;
        for (int i = open; i < words.Count; i++)
        {
            depth += words[i] == "[" ? 1 : words[i] == "]" ? -1 : 0;
            if (depth == 0)
                return i > open + 1 ? i : throw new FormatException("\"[ ]\" holds nothing");
        }
        throw new FormatException("a \"[\" is never closed");
    }
}
