namespace HotFix.Kestrav;

/// <summary>Chooses the guilds that are offered for joining: a few at a time, and others with each refresh.</summary>
internal sealed class GuildOffers
{
    private const int Most = 10;

    /// <summary>A guild rests for one refresh and can come back with the one after.</summary>
    private const int Rest = 3;

    /// <summary>The guilds that were offered lately, with the refreshes since then, the one that showed them included.</summary>
    private readonly Dictionary<ulong, int> rested = [];

    public void Clear() => rested.Clear();

    public List<GuildListData> Choose(List<GuildListData> guilds)
    {
        foreach (ulong id in rested.Keys.ToArray())
            if (++rested[id] >= Rest)
                rested.Remove(id);

        int available = guilds.Count - rested.Count;
        if (available <= 0)
            return [];
        var fresh = guilds.Where(guild => !rested.ContainsKey(guild.guildid)).DistinctBy(static guild => guild.guildid).ToArray();
        if (available > Most)
            Random.Shared.Shuffle(fresh);
        List<GuildListData> offered = [.. available > Most ? fresh.Take(Most) : fresh];
        foreach (var guild in offered)
            rested[guild.guildid] = 1;
        return offered;
    }
}
