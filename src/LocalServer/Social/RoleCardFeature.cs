/*
 * Answers a client that looks up a player, either by name or by ID. A request with TargetID 0 is a
 * name search and gets back only the name; any other ID gets a full card. Real roles are described
 * from their stored state, invented neighbours by values worked out from their place and best
 * stage, and both fill the same fields. Whatever can't be found ends in the same refusal, thrown
 * rather than returned.
 */
namespace LocalServer.Social;

/// <summary>Shows what everybody may know of a player, real or invented. Clients ask for their own role too.</summary>
public sealed class RoleCardFeature(
    RoleDirectory roles, Robots robots, Guilds guilds, StageRankingFeature stages, ArenaFeature arena, Attacks attacks, GameTables tables) : IFeature
{
    [Request(MessageID.MSG_CHAT_VIEW_ROLE_REQ)]
    public ChatViewRoleAck View(Role role, ChatViewRoleReq request)
    {
        // Whoever asks for a name wants to hear that it exists, and how it is written.
        if (request.TargetID == 0)
            return new ChatViewRoleAck { RoleName = FindName(role, request.TargetName) };
        // Neighbours have IDs of their own kind, so this test comes before the directory of real
        // roles is asked.
        if (Neighbours.Has(request.TargetID))
            return DescribeNeighbour(request.TargetID, role);
        // A role on another server is refused just like one that doesn't exist.
        return roles.Find(request.TargetID) is { } other && other.ServerId == role.ServerId ? Describe(other) : throw Unknown();
    }

    private static Refusal Unknown() => new(MessageRetCode.MRC_CHAT_NAME_NOTEXIST);

    private string FindName(Role reader, string name)
    {
        // Real roles come first: a robot of the same name is found only when no role on the
        // reader's server has it.
        if (roles.FindByName(reader.ServerId, name) is { } role)
            return role.Name;
        int language = reader.Get<Profile>().Language;
        int place = robots.FindByName(name, reader.ServerId, language);
        // Place 0 means that no robot matched. Any other place is turned into a neighbour's ID,
        // and the name comes from the same description that the card uses.
        return place == 0 ? throw Unknown() : guilds.DescribeNeighbour(Neighbours.At(place), reader.ServerId, language).Name;
    }

    private ChatViewRoleAck Describe(Role role)
    {
        var profile = role.Get<Profile>();
        return new ChatViewRoleAck
        {
            RoleID = role.Id, RoleName = role.Name, Level = profile.Level, HeadID = (int)profile.Head, FightValue = (ulong)profile.GetStrength(),
            MostStage = profile.BestStage, StageRank = stages.PlaceOf(role), ReliveTimes = profile.Rebirths,
            SumSoul = role.Get<Wallet>().EarnedOf(EItemType.EIT_MONEY_SOUL), MaxAttack = attacks.NoteBest(role), JJCRank = arena.PlaceOfAll(role),
        };
    }

    private ChatViewRoleAck DescribeNeighbour(ulong id, Role reader)
    {
        int place = Neighbours.PlaceOf(id);
        var neighbour = guilds.DescribeNeighbour(id, reader.ServerId, reader.Get<Profile>().Language);
        // Counted once, because both the rebirths shown and the sum of souls depend on it and have
        // to agree.
        int rebirths = Neighbours.CountRebirths(place, neighbour.Best, tables.Parameters);
        return new ChatViewRoleAck
        {
            RoleID = id, RoleName = neighbour.Name, Level = neighbour.Level, HeadID = (int)neighbour.Head, FightValue = (ulong)Robots.StrengthAt(neighbour.Best),
            MostStage = neighbour.Best, StageRank = stages.PlaceOfNeighbour(place, reader.ServerId), ReliveTimes = rebirths,
            SumSoul = Neighbours.SumSouls(rebirths, neighbour.Best, tables.Parameters), MaxAttack = Robots.AttackAt(neighbour.Best),
            JJCRank = Neighbours.ArenaPlaceOf(place, tables.Rows<ArenaLevelConfig>()),
        };
    }
}
