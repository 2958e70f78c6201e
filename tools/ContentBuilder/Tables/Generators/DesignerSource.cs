namespace ContentBuilder.Tables;

/// <summary>Everything a designer has set, read once from the source folder and shared by the generators.</summary>
internal sealed class DesignerSource
{
    private readonly Dictionary<string, double> numbers;
    private readonly Dictionary<int, double> rareDevils;

    public DesignerSource(string folder)
    {
        Folder = folder;
        Characters = [.. Read("characters").Select(Character.From)];
        FightingKinds = [.. Read("fighting-kinds")];
        Rarities = [.. Read("rarities")];
        rareDevils = Read("rare-devils").ToDictionary(row => row.Number("devil"), row => row.Decimal("odds"));
        numbers = Read("numbers").ToDictionary(row => row.Text("name"), row => row.Decimal("value"));
    }

    public string Folder { get; }

    public IReadOnlyList<Character> Characters { get; }

    public IReadOnlyList<SourceRow> FightingKinds { get; }

    public IReadOnlyList<SourceRow> Rarities { get; }

    public IReadOnlyList<SourceRow> Read(string name) => SourceFile.Read(Path.Combine(Folder, name + ".txt")).Rows;

    /// <summary>The devils of a rarity, each with its share of the draws that bring this rarity.</summary>
    public IEnumerable<(Character Devil, double Share)> DevilsOf(SourceRow rarity)
    {
        Character[] devils = [.. Characters.Where(character => character.Role == CharacterRole.Devil && character.Rarity == rarity.Number("quality"))];
        double all = devils.Sum(Odds);
        return devils.Select(devil => (devil, Odds(devil) / all));

        double Odds(Character devil) => rareDevils.GetValueOrDefault(devil.Id, 1);
    }

    /// <summary>One of the single numbers in numbers.txt.</summary>
    public double Number(string name) =>
        numbers.TryGetValue(name, out double value) ? value : throw new ContentException(Path.Combine(Folder, "numbers.txt"), 1, $"\"{name}\" is missing");

    public int WholeNumber(string name) => (int)Number(name);

    public SourceRow FightingKind(int type) => FightingKinds.First(row => row.Number("type") == type);
}
