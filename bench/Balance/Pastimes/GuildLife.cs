/*
 * Does its work once per server day: joins a guild if the player has none, signs in, and notes the
 * guild's level, which is news only when reached for the first time.
 */
using LocalServer;
using LocalServer.Social;

namespace Bench.Balance.Pastimes;

/// <summary>Joins the first guild that takes everybody, and signs in there once a day. Its chest comes by mail.</summary>
internal sealed class GuildLife : Pastime
{
    private int lastDay;

    public override int Function => GameFunction.Guild;

    public override void Do(Player me)
    {
        if (lastDay == me.Server.Clock.Today)
            return;
        var guilds = me.Server.Part<Guilds>();
        var feature = me.Server.Part<GuildFeature>();
        if (me.See(role => guilds.Hall(role.ServerId).Of(role.Id)) is null)
        {
            // First throws if no guild is open with a free place, so the server must always offer
            // one.
            var open = me.See(role => guilds.Hall(role.ServerId).Guilds.First(guild => guild.TakesEverybody && guilds.CountFree(guild) > 0));
            me.Ask("guild", role => feature.Apply(role, new Msg_GuildApplyReq { guildid = open.Id }));
            me.Diary.Note("guild");
        }
        me.Ask("guild", role => feature.SignIn(role, new Msg_GuildSignAck()));
        // Read after joining, because Of gives null for a player without a guild.
        long experience = me.See(role => guilds.Hall(role.ServerId).Of(role.Id)!.Experience);
        me.Diary.Note($"guild level {GuildRules.LevelOf(experience, me.Server.Tables.Rows<GuildLevelConfig>()).Level}");
        // Set last, so a day counts as done only when all the steps above have run.
        lastDay = me.Server.Clock.Today;
    }
}
