/*
 * Carries requests to level or place a halo and their answers, and the halo and badge records
 * listed by RoleLoginAck and by the notices HaloChangeNty and BagdeChangeNty.
 */
namespace HotFix.Kestrav.PBMessage;

// Halos and badges (202000 to 203000): known to the servers, without a screen in the client.

public sealed class Msg_HaloLevelReq { [Tag(1)] public uint haloid; }

public sealed class Msg_HaloLevelAck
{
    [Tag(1)] public uint result; [Tag(2)] public uint haloid; [Tag(3)] public uint level; [Tag(4)] public uint exp;
}

public sealed class Msg_HaloPosReq { [Tag(1)] public uint haloid; [Tag(2)] public uint pos; }
public sealed class Msg_HaloPosAck { [Tag(1)] public uint result; }

/// <summary>
/// Has no guid: haloid alone tells one halo from another.
/// </summary>
public sealed class HaloItem
{
    [Tag(1)] public int haloid; [Tag(2)] public int pos; [Tag(3)] public int level; [Tag(4)] public int exp;
}

public sealed class BadgeItem
{
    [Tag(1)] public ulong guid; [Tag(2)] public int badgeid; [Tag(3)] public ulong heroguid; [Tag(4)] public int level;
}
