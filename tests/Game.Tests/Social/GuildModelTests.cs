/*
 * Checks two calculations behind the guild windows without a server: how experience is split into
 * a level and its bar, and which guilds a refresh offers.
 */
namespace GameTests.Social;

public sealed class GuildModelTests
{
    /// <summary>A threshold is reached by exactly its number, and behind the last one the bar stays full.</summary>
    [Theory]
    [InlineData(0, 0, 0, 1000)]
    [InlineData(999, 0, 999, 1000)]
    [InlineData(1000, 1, 0, 2000)]
    [InlineData(3000, 2, 2000, 2000)]
    [InlineData(9000, 2, 2000, 2000)]
    public void Experience_leads_from_level_to_level(ulong experience, int step, ulong gained, ulong needed) =>
        Assert.Equal(new LevelProgress(step, gained, needed), LevelProgress.Of(experience, [0, 1000, 3000]));

    /// <summary>
    /// Only the offers just before are left out. Of 12 guilds the first refresh shows 10, the
    /// second the other 2, and the third again 10, because now those 2 are barred.
    /// </summary>
    [Theory]
    [InlineData(25, 10, 10, 10)]
    [InlineData(12, 10, 2, 10)]
    [InlineData(5, 5, 0, 5)]
    public void Each_refresh_offers_other_guilds_as_long_as_there_are_some(int count, params int[] offered)
    {
        var offers = new GuildOffers();
        List<GuildListData> guilds = [.. Enumerable.Range(1, count).Select(static id => new GuildListData { guildid = (ulong)id })];
        HashSet<ulong> last = [];
        foreach (int expected in offered)
        {
            HashSet<ulong> now = [.. offers.Choose(guilds).Select(static guild => guild.guildid)];
            Assert.Equal(expected, now.Count);
            Assert.Empty(now.Intersect(last));
            last = now;
        }
    }

    [Fact]
    public void A_list_that_repeats_itself_ends()
    {
        // Thirty entries share one id, so a choice that went on until it had ten different guilds
        // would never finish.
        List<GuildListData> guilds = [.. Enumerable.Repeat(new GuildListData { guildid = 7 }, 30)];
        Assert.Single(new GuildOffers().Choose(guilds));
    }
}
