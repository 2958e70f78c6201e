namespace HotFix.Kestrav;

/// <summary>A shop whose goods the server holds.</summary>
[Table("a_type_shop.txt", Key = "id")]
[RequiredRows(1, 2)]
public sealed class ShopConfig : IdentifiedRow
{
    [Column("name")] public string name = "";

    /// <summary>Which of the server's two times counts for the free refresh.</summary>
    [Column("cyclicality")] public int cyclicality;

    /// <summary>Seconds between free refreshes.</summary>
    [Column("cd_time")] public int cd_time;

    [Column("cost_type"), References(typeof(TypeObjectConfig))] public int cost_type;
    [Column("cost_number")] public int cost_number;
    [Column("ticket_id"), References(typeof(TypeObjectConfig))] public int ticket_id;
    [Column("ticket_number")] public int ticket_number;
}
