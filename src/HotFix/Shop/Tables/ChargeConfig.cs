/*
 * Holds one product row, each field tied by its attribute to a column; limit_reward starts as
 * empty text, not null.
 */
namespace HotFix.Kestrav;

/// <summary>A product that is paid with money.</summary>
public sealed class ChargeConfig : DataTableRow
{
    [Column("product_id")] public int product_id;
    [Column("rmb")] public int rmb;
    [Column("diamond")] public int diamond;
    [Column("vip_exp")] public int vip_exp;
    [Column("limit_reward")] public string limit_reward = "";
    [Column("limit_times")] public int limit_times;
}
