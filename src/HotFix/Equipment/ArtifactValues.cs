namespace HotFix.Kestrav;

/// <summary>What artifacts add to whoever fights, reckoned alike by the game and its server. Sums have a slot for each <see cref="CharacterAttributeEnum"/>.</summary>
public sealed class ArtifactValues(
    Func<int, ArtifactIntensifyConfig?> levels, Func<int, ArtifactEnchantConfig?> enchantments, Func<int, ArtifactSuitConfig?> suits)
{
    private const float Everything = 10_000;

    public static double[] NewSum() => new double[(int)CharacterAttributeEnum.Count];

    /// <summary>The main attribute at a strengthening level; 0 for a level that doesn't exist.</summary>
    public double GetMain(ArtifactConfig artifact, int level) =>
        levels(level) is { } row ? (row.add_value + Everything) / Everything * artifact.base_value : 0;

    public void AddMain(ArtifactConfig artifact, int level, double[] sum) => sum[artifact.property] += GetMain(artifact, level);

    public void AddEnchantments(EquipItem artifact, double[] sum)
    {
        foreach (var (id, value) in artifact.randattrids.Zip(artifact.randattrvalues))
            if (enchantments(id) is { } row)
                sum[row.property] += value;
    }

    /// <summary>Adds a bonus for each different piece of the suit that is worn.</summary>
    /// <param name="worn">The kinds of all worn artifacts.</param>
    public void AddSuit(int suit, IEnumerable<int> worn, double[] sum)
    {
        if (suits(suit) is not { } row)
            return;
        foreach (var (property, value) in row.propertys.Zip(row.values).Take(CountPieces(suit, worn)))
            sum[property] += value;
    }

    public int CountPieces(int suit, IEnumerable<int> worn) => suits(suit) is { } row
        ? row.Pieces.Intersect(worn).Count()
        : 0;
}
