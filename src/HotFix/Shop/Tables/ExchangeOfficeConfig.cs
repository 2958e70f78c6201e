namespace HotFix.Kestrav;

/// <summary>A box or call book of the exchange office.</summary>
[Table("a_type_box.txt", Key = "id")]
[RequiredRows(5001, 5002)]
public sealed class ExchangeOfficeConfig : IdentifiedRow
{
    /// <summary>So many draws can be asked for at once.</summary>
    public const int MostDraws = 1000;

    /// <summary>The groups, named after what pays.</summary>
    public const int SummonBooks = 2, DevilSouls = 3, Honour = 4, ArtifactShards = 5;

    /// <summary>The group.</summary>
    [Column("type")] public int type;

    [Column("name"), TextKey] public string name = "";
    [Column("description"), TextKey] public string description = "";

    /// <summary>Draws for each purchase.</summary>
    [Column("extracting_number")] public int extracting_number;

    [Column("guaranteed")] public int guaranteed;

    /// <summary>Seconds between free draws; 0 for none.</summary>
    [Column("cd_time")] public int cd_time;

    [Column("cost_type"), References(typeof(TypeObjectConfig))] public int cost_type;
    [Column("cost_number")] public int cost_number;

    /// <summary>What pays when the player has nothing of cost_type.</summary>
    [Column("ticket_id"), References(typeof(TypeObjectConfig))] public int ticket_id;

    [Column("ticket_number")] public int ticket_number;
    [Column("icon")] public string icon = "";

    /// <summary>How often the box can be bought at once.</summary>
    public int MostTimes => MostDraws / Math.Max(1, extracting_number);
}
