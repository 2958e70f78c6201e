namespace LocalServer.Player;

/// <summary>Which portrait a role may wear.</summary>
public static class Heads
{
    public const uint Usual = 10001;

    /// <summary>0 stands for the usual head.</summary>
    /// <exception cref="Refusal">There is no such head, or the role has to grow first.</exception>
    public static void Choose(Role role, uint head, GameTables tables)
    {
        if (head == 0)
            head = Usual;
        var profile = role.Get<Profile>();
        bool isOpen = tables.Rows<PlayerHeadIconConfig>().Any(row => row.ID == head && row.level <= profile.Level);
        Refusal.Unless(isOpen, MessageRetCode.MRC_HEADID_UNLOCK);
        profile.Head = head;
    }
}
