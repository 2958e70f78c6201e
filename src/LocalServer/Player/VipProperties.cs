namespace LocalServer.Player;

/// <summary>What a role may do more often with a higher VIP level.</summary>
public sealed class VipProperties(GameTables tables) : IServerPart
{
    public int Value(Role role, int property) =>
        tables.Rows<VipPropertyConfig>().First(row => row.vip_level == role.Get<Profile>().VipLevel && row.property_type == property).property_value;
}
