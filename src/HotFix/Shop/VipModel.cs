namespace HotFix.Kestrav;

/// <summary>Tells what a VIP level is worth: it raises some daily limits of other features.</summary>
[GameModel]
public sealed class VipModel : GameModel
{
    public readonly List<VipPropertyConfig> vipPropertyList = [.. HotFixMode.DataTable.LoadRows<VipPropertyConfig>()];

    /// <summary>The value of a property at a VIP level, or -1 when the level doesn't have it.</summary>
    public int GetVipPropertyValue(int vipLv, int proType)
    {
        var row = vipPropertyList.Find(row => row.vip_level == vipLv && row.property_type == proType);
        return row?.property_value ?? -1;
    }

    /// <summary>The value of a property at the player's present VIP level.</summary>
    public int GetVipPropertyValue(int proType) =>
        GetVipPropertyValue(HotFixMode.GameModel.GetModel<PlayerModel>().vipLevel, proType);
}
