/*
 * Asks the server for the profile of a player and checks the answer for invented neighbours and
 * for the role that is logged in. The questions all pass through Ask, by number through View or by
 * name with the number 0. Between two questions the second test changes the role on the server, so
 * that a difference in the answers shows what a rank or a best value depends on.
 */
using LocalServer.Modes;
using LocalServer.Player;
using LocalServer.Social;

namespace GameTests.Social;

/// <summary>What the server tells of a player, real or invented.</summary>
public sealed class KnownPeopleTests : ProtocolTest
{
    [Fact]
    public void Invented_players_are_known_by_number_and_by_name()
    {
        var first = View(Neighbours.At(1));
        Assert.Equal((1, 0u), (first.StageRank, first.RetCode));
        Assert.All([first.JJCRank, first.ReliveTimes, first.SumSoul, first.MaxAttack], static value => Assert.True(value > 0));
        // Names are found whatever their case.
        Assert.Equal(first.RoleName, Ask(0, first.RoleName.ToUpperInvariant()).RoleName);
        Assert.Equal(0ul, Ask(0, first.RoleName).RoleID);
        Assert.Equal((uint)MessageRetCode.MRC_CHAT_NAME_NOTEXIST, Ask(0, "Nobody at all").RetCode);
        // One number past the last invented player must be unknown.
        Assert.Equal((uint)MessageRetCode.MRC_CHAT_NAME_NOTEXIST, View(Neighbours.At(Robots.Count) + 1).RetCode);

        int[] places = [.. Enumerable.Range(1, Robots.Count).Select(place => Neighbours.ArenaPlaceOf(place, server.Tables.Rows<ArenaLevelConfig>())).Where(static place => place > 0)];
        // Sorted, the places must be exactly 1 to 180, so a gap or a place held twice fails.
        Assert.Equal(Enumerable.Range(1, 180), places.Order());
    }

    [Fact]
    public void Ranks_count_through_the_world_and_the_best_hit_outlives_a_rebirth()
    {
        // A rank of 0 means none: the role gets one only by opening the arena.
        Assert.Equal(0, View(RoleId).JJCRank);
        client.Ask<Msg_ArenaOpenAck>(MessageID.MSG_ARENA_OPENUI_REQ, new Msg_Request());
        int rank = View(RoleId).JJCRank;
        server.Change(RoleId, static role => role.Get<ArenaRun>().Week.Grade = 4);
        // Grade 4 lifts the role from the last sixty places, 121 to 180, into the first thirty.
        Assert.InRange(View(RoleId).JJCRank, 1, 30);
        Assert.InRange(rank, 121, 180);

        server.Change(RoleId, static role =>
        {
            role.Get<LocalServer.Devils.Roster>().Add(102005).goldlv = 100;
            (role.Get<Profile>().Stage, role.Get<Profile>().BestStage) = (9000, 9000);
        });
        var before = View(RoleId);
        Assert.Equal(1, before.StageRank);
        // Stage 9000 overtakes the first neighbour, who moves from rank 1 to 2.
        Assert.Equal(2, View(Neighbours.At(1)).StageRank);
        Assert.Equal(0u, client.Ask<Msg_HeroRebirthAck>(MessageID.MSG_HERO_REBIRTH_REQ, new Msg_HeroRebirthReq()).result);
        Assert.Equal(before.MaxAttack, View(RoleId).MaxAttack);
    }

    private ChatViewRoleAck View(ulong id) => Ask(id, "");

    private ChatViewRoleAck Ask(ulong id, string name) =>
        client.Ask<ChatViewRoleAck>(MessageID.MSG_CHAT_VIEW_ROLE_REQ, new ChatViewRoleReq { TargetID = id, TargetName = name });
}
