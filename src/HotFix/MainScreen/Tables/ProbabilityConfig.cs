namespace HotFix.Kestrav;

/// <summary>A line of the odds that the game shows openly.</summary>
[Table("c_type_odds_show.txt")]
public sealed class ProbabilityConfig : IdentifiedRow
{
    /// <summary>1 hatching, 2 the summon book, 3 the divine one.</summary>
    [Column("way")] public int way;

    [Column("describe")] public string describe = "";
    [Column("hero"), References(typeof(CharacterConfig))] public int hero;
    [Column("probability")] public string probability = "";
    [Column("color")] public string color = "";
}
