namespace LocalServer.Social;

/// <summary>What happens in guilds by itself: neighbours come and go, applications are answered, chests are shared out.</summary>
public sealed class GuildLife(
    Guilds guilds, GuildCards cards, RoleDirectory roles, ServerSettings settings, Random random, TimeProvider clock) : IRoleRoutine
{
    private const int Hour = 3600;
    private const int LongestPause = 8 * Hour;

    /// <summary>After a longer time nobody can tell who came when.</summary>
    private const int LongestAbsence = 7 * 24 * Hour;

    /// <summary>After any news a full guild stays as it is for so long, or nobody in it would know anybody.</summary>
    private const int Peace = 48 * Hour;

    private const int MostApplications = 5;

    /// <summary>Visitors are about as good as the guild's leader.</summary>
    private const int Neighbourhood = 150;

    /// <summary>Seconds that a guild takes to look at somebody: so many, and up to three times as many more.</summary>
    private const int Reflection = 60;

    public void Visit(Role role)
    {
        var hall = guilds.Hall(role.ServerId);
        if (settings.HasNews)
            foreach (var guild in hall.Guilds.ToArray())
                Receive(hall, guild);
        AnswerApplications(hall, role);
        if (hall.Of(role.Id) is not { } own)
            return;
        guilds.PayChest(role, own.Members[role.Id]);
        Remind(role);
    }

    /// <summary>The first visitor of a new guild is already on the way.</summary>
    public void Expect(Guild guild) => guild.NextVisitor = clock.Seconds + random.Next(180, 720);

    private void Receive(GuildHall hall, Guild guild)
    {
        long now = clock.Seconds;
        // One who would come later than anybody does was expected by a clock that was ahead.
        if (guild.NextVisitor == 0 || guild.NextVisitor > now + LongestPause)
            guild.NextVisitor = now + random.Next(LongestPause);
        bool hasNews = false;
        for (guild.NextVisitor = Math.Max(guild.NextVisitor, now - LongestAbsence); guild.NextVisitor <= now; guild.NextVisitor += random.Next(3 * Hour, LongestPause))
            hasNews |= Receive(hall, guild, guild.NextVisitor);
        if (hasNews)
            cards.Tell(guild);
    }

    private bool Receive(GuildHall hall, Guild guild, long when)
    {
        if (guild.IsHidden)
            return false;
        bool isPlayers = !Neighbours.Has(guild.Leader);
        bool isFull = guilds.CountFree(guild) <= GuildRules.PlacesForPlayers;
        if (isFull && (isPlayers || !MakeRoom(guild, when)))
            return false;
        ulong visitor = FindVisitor(hall, guild);
        if (visitor == 0)
            return false;
        if (guild.TakesEverybody || !isPlayers)
        {
            // A player may have left him the guild with some at its door.
            guild.Applications.RemoveAll(static application => Neighbours.Has(application.roleid));
            guild.Members[visitor] = new GuildMember();
            guilds.Note(guild, EGuildRecord.EGR_ADD, visitor, when: when);
            return true;
        }
        if (guild.Applications.Count >= MostApplications)
            return false;
        guild.Applications.Add(new GuildApplyList { roleid = visitor, time = (ulong)when });
        return true;
    }

    /// <summary>Where neighbours are among themselves, the one who gave the least leaves when somebody else would like to come.</summary>
    private bool MakeRoom(Guild guild, long when)
    {
        var ordinary = guild.Members.Where(static member => Neighbours.Has(member.Key) && member.Value.Is(EGuildPos.EGP_MEMBER)).ToArray();
        if (ordinary.Length == 0 || guild.Records.Exists(record => when - (long)record.timestamp < Peace))
            return false;
        ulong leaver = ordinary.MinBy(static member => member.Value.Experience).Key;
        guild.Members.Remove(leaver);
        guilds.Note(guild, EGuildRecord.EGR_QUIT, leaver, when: when);
        return guilds.CountFree(guild) > GuildRules.PlacesForPlayers;
    }

    private ulong FindVisitor(GuildHall hall, Guild guild)
    {
        int home = Neighbours.Has(guild.Leader) ? Neighbours.PlaceOf(guild.Leader) : Robots.CountAhead(roles.Find(guild.Leader)?.Get<Profile>().BestStage ?? 0, clock.Today);
        ulong wanted = Neighbours.At(Math.Clamp(home + random.Next(-Neighbourhood, Neighbourhood), 1, Robots.Count));
        // Whoever has left doesn't come back while the guild still tells of him.
        return GuildSettlers.FindLonely(hall).Where(lonely => !guild.Records.Exists(record => record.Actor == lonely)).MinBy(lonely => Math.Abs((long)lonely - (long)wanted));
    }

    /// <summary>Neighbours who lead a guild take their time, but let everybody in as soon as there is room.</summary>
    private void AnswerApplications(GuildHall hall, Role role)
    {
        foreach (var guild in hall.Guilds.Where(guild => Neighbours.Has(guild.Leader)))
        {
            var application = guild.Applications.Find(application => application.roleid == role.Id);
            if (application is null || guilds.CountFree(guild) <= 0 || IsThinkingAbout(application, guild))
                continue;
            guilds.Join(guild, role, EGuildPos.EGP_MEMBER);
            role.Push(MessageID.MSG_GUILD_JOIN_NTF, new Msg_Request());
            return;
        }
    }

    private bool IsThinkingAbout(GuildApplyList application, Guild guild)
    {
        long time = clock.Seconds - (long)application.time;
        return time >= 0 && time < Reflection + Robots.Roll(3 * Reflection, (int)guild.Id, (int)application.time);
    }

    /// <summary>A new day has begun while he plays, and he can sign in again.</summary>
    private void Remind(Role role)
    {
        var signIn = role.Get<GuildSignIn>();
        if (signIn.LastDay == clock.Today || signIn.RemindedOn == clock.Today)
            return;
        signIn.RemindedOn = clock.Today;
        role.Push(MessageID.MSG_GUILD_DATA_ACK, cards.DescribeOwn(role));
    }
}
