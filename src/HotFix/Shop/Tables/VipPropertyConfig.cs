namespace HotFix.Kestrav;

/// <summary>A privilege of a VIP level.</summary>
[Table("a_type_vip_property.txt")]
public sealed class VipPropertyConfig : IdentifiedRow
{
    [Column("vip_level")] public int vip_level;

    /// <summary>1 wheel turns, 2 wheel videos, 3 wheel turns by waiting, 4 arena tickets to buy, 5 arena tickets to hold.</summary>
    [Column("property_type")] public int property_type;

    [Column("property_value")] public int property_value;
    [Column("value_type")] public int value_type;
    [Column("note")] public string note = "";
}
