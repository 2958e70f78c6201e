namespace HotFix.Kestrav;

/// <summary>How far a role is in a castle.</summary>
/// <param name="IsOpen">Its gate is open, because the master of the castle before has fallen.</param>
/// <param name="IsUnderWay">A run through it has begun and not ended.</param>
/// <param name="Room">The room that is next.</param>
public readonly record struct CastleProgress(bool IsOpen, bool IsUnderWay, int Room)
{
    /// <param name="rooms">What the role remembers of the rooms of all castles.</param>
    public static CastleProgress Of(int castle, IReadOnlyList<CastleItem> rooms)
    {
        CastleItem[] own = [.. rooms.Where(room => room.castleid == castle).OrderBy(static room => room.castleapart)];
        if (own.Length == 0)
            return new CastleProgress(castle == 1 || rooms.Any(room => room.castleid == castle - 1 && IsFallen(room)), IsUnderWay: false, Room: 1);
        if (Array.Find(own, static room => room.finish == 0) is { } current)
            return new CastleProgress(IsOpen: true, IsUnderWay: true, (int)current.castleapart);
        // The last room that was won is followed by one that nobody has entered yet, or by a new run.
        int last = (int)own[^1].castleapart;
        return last >= ModeRules.LastRoom ? new CastleProgress(true, false, 1) : new CastleProgress(true, true, last + 1);
    }

    /// <summary>
    /// A fight for the first room begins a new run: what was won or is open beyond it counts no longer. That a master has fallen opened
    /// the next castle and stays.
    /// </summary>
    public static void BeginAnew(List<CastleItem> rooms, uint castle)
    {
        rooms.RemoveAll(room => room.castleid == castle && room.castleapart > 1 && !(room.castleapart == ModeRules.LastRoom && room.castlebattle != 0));
        foreach (var room in rooms.Where(room => room.castleid == castle))
        {
            if (room.castleapart == 1)
                room.castlebattle = 0;
            else
                room.finish = 1;
        }
    }

    private static bool IsFallen(CastleItem room) => room.castleapart == ModeRules.LastRoom && (room.finish != 0 || room.castlebattle != 0);
}
