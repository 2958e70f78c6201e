namespace LocalServer.Modes;

/// <summary>
/// Invents teams that are a match for a player's: as many devils, as rare and as grown-up as his, with other soul levels. How much
/// stronger or weaker they are follows his victories, so artifacts and whatever else he has are answered as well.
/// </summary>
public static class ArenaRivals
{
    /// <summary>How strong the first ones are beside the player.</summary>
    public const double FirstChallenge = 0.8;

    private const double Weakest = 0.5;
    private const double Strongest = 4;

    /// <summary>One defeat takes back what four victories add: that leads to four victories in five.</summary>
    private const double AfterVictory = 1.03;
    private const double AfterDefeat = 1 / (AfterVictory * AfterVictory * AfterVictory * AfterVictory);

    /// <summary>Levels differ by up to this part.</summary>
    private const double Spread = 0.1;

    public static double Adapt(double challenge, bool wins) => Math.Clamp(challenge * (wins ? AfterVictory : AfterDefeat), Weakest, Strongest);

    /// <param name="own">The player's devils in battle.</param>
    public static List<AreanPlayerHero> Match(IReadOnlyList<HeroItem> own, double challenge, IReadOnlyList<CharacterConfig> characters, Random random)
    {
        var left = characters.Where(static row => row.IsDevil).ToList();
        var rival = new List<AreanPlayerHero>();
        foreach (var devil in own.DefaultIfEmpty(new HeroItem { heroid = left[0].ID }))
        {
            var like = characters.First(row => row.ID == devil.heroid);
            var alike = left.Where(row => row.advance == like.advance).GroupBy(row => Math.Abs(row.quality - like.quality)).MinBy(static group => group.Key)!.ToArray();
            var chosen = alike[random.Next(alike.Length)];
            left.RemoveAll(row => row.initial_id == chosen.initial_id);
            rival.Add(new AreanPlayerHero
            {
                heroid = (uint)chosen.ID, pos = (uint)rival.Count + 1, awakelv = (uint)devil.awakelv, skilllv = (uint)devil.skilllv,
                soullv = (uint)Math.Round(devil.soullv * challenge * (1 - Spread + (2 * Spread * random.NextDouble()))),
            });
        }
        return rival;
    }
}
