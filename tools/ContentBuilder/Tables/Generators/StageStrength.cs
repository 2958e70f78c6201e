namespace ContentBuilder.Tables;

/// <summary>
/// How strong the people of a stage are. The game reckons an enemy's attribute as its growth at the stage's level times
/// a share in ten-thousandths; this finds the share that gives the strength the designer asked for.
/// </summary>
/// <param name="factor">How much stronger they are than in the stage.</param>
internal sealed class StageStrength(DesignerSource source, double factor = 1)
{
    private readonly IReadOnlyList<SourceRow> pace = source.Read("pace");
    private readonly Dictionary<string, SourceRow> roles = source.Read("roles").ToDictionary(row => row.Text("role"));

    /// <param name="level">The one by which the game lets them grow, if that isn't the stage.</param>
    public long Share(string attribute, int slot, int stage, string role, int? level = null)
    {
        double wanted = Ordinary(attribute, stage) * roles[role].Decimal(attribute) * factor;
        return Math.Max(1, (long)Math.Round(wanted / Growth(slot, level ?? stage) * 10000));
    }

    /// <summary>The strength of an ordinary inhabitant, growing by an even factor from one given stage to the next.</summary>
    private double Ordinary(string attribute, int stage)
    {
        int next = 1;
        while (next < pace.Count - 1 && pace[next].Number("stage") < stage)
            next++;

        var from = pace[next - 1];
        var to = pace[next];
        double way = (stage - from.Number("stage")) / (double)(to.Number("stage") - from.Number("stage"));
        return from.Decimal(attribute) * Math.Pow(to.Decimal(attribute) / from.Decimal(attribute), way);
    }

    private double Growth(int slot, int level)
    {
        double perLevel = source.Number(slot switch { 0 => "hp_per_level", 4 => "attack_per_level", _ => "defence_per_level" });
        return perLevel * (level + (source.Number("level_power_share") * Math.Pow(level, source.Number("level_power"))));
    }
}
