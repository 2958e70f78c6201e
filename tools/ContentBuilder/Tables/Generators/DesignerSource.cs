namespace ContentBuilder.Tables;

/// <summary>Everything a designer has set, read once from the source folder and shared by the generators.</summary>
internal sealed class DesignerSource
{
    private readonly Dictionary<string, double> numbers;

    public DesignerSource(string folder)
    {
        Folder = folder;
        Characters = [.. Read("characters").Select(Character.From)];
        FightingKinds = [.. Read("fighting-kinds")];
        Rarities = [.. Read("rarities")];
        numbers = Read("numbers").ToDictionary(row => row.Text("name"), row => row.Decimal("value"));
    }

    public string Folder { get; }

    public IReadOnlyList<Character> Characters { get; }

    public IReadOnlyList<SourceRow> FightingKinds { get; }

    public IReadOnlyList<SourceRow> Rarities { get; }

    public IReadOnlyList<SourceRow> Read(string name) => SourceFile.Read(Path.Combine(Folder, name + ".txt")).Rows;

    /// <summary>One of the single numbers in numbers.txt.</summary>
    public double Number(string name) =>
        numbers.TryGetValue(name, out double value) ? value : throw new ContentException(Path.Combine(Folder, "numbers.txt"), 1, $"\"{name}\" is missing");

    public int WholeNumber(string name) => (int)Number(name);

    public SourceRow FightingKind(int type) => FightingKinds.First(row => row.Number("type") == type);
}
