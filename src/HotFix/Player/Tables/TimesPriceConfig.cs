namespace HotFix.Kestrav;

/// <summary>The price of the n-th purchase of something.</summary>
[Table("a_type_times_price.txt")]
public sealed class TimesPriceConfig : IdentifiedRow
{
    /// <summary>The n-th purchase.</summary>
    [Column("times")] public int times;

    [Column("object_id"), References(typeof(TypeObjectConfig))] public int object_id;
    [Column("object_num")] public int object_num;
}
