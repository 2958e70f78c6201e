namespace LocalServer.Social;

/// <summary>Passes on what players say to everybody in their world or guild. The answer confirms the player's own words.</summary>
public sealed class ChatFeature(GameTables tables, RoleDirectory roles, TestCommands commands, Guilds guilds, Progress.Tasks tasks, TimeProvider clock) : IFeature
{
    private const int LongestMessage = 200;
    private const int World = 1;
    private const int Guild = 3;

    /// <summary>The chat window lets a player's voice rest for three seconds in each tab, so no hand comes near these.</summary>
    private const double LinesInSecond = 1;
    private const double MostLinesAtOnce = 20;

    /// <summary>How many lines everybody who spoke could have said at once after the last one, and when that was.</summary>
    private readonly Dictionary<ulong, (double Breath, long At)> speakers = [];

    [Request(MessageID.MSG_CHAT_MESSAGE_REQ)]
    public ChatMessageAck Say(Role role, ChatMessageReq request)
    {
        if (commands.TryRun(role, request.Content))
            return new ChatMessageAck();

        var profile = role.Get<Profile>();
        Refusal.Unless(profile.BestStage >= tables.Find<UnlockConfig>(GameFunction.Chat)!.best_stage, MessageRetCode.MRC_CHAT_ERROR_CONDITION);
        Refusal.Unless(!string.IsNullOrWhiteSpace(request.Content) && request.Content.Length <= LongestMessage && !request.Content.Any(char.IsControl), MessageRetCode.MRC_CHAT_ILLEGAL_TEXT);
        Refusal.Unless(request.ChatChl is World or Guild, MessageRetCode.MRC_CHAT_ERROR_CONDITION);
        var guild = request.ChatChl == Guild ? guilds.Of(role).Guild : null;
        Refusal.Unless(HasBreath(role), MessageRetCode.MRC_CHAT_ERROR_CONDITION);
        foreach (var other in roles.Present.Where(other => other != role && other.ServerId == role.ServerId && guild?.Members.ContainsKey(other.Id) != false).ToArray())
            other.Push(MessageID.MSG_CHAT_MESSAGE_NTY, new ChatMessageNty
            {
                SrcName = role.Name, SrcID = role.Id, SrcLevel = profile.Level, ChatChl = request.ChatChl, GuildID = guild?.Id ?? 0, Content = request.Content,
                TimeStamp = (ulong)clock.Seconds,
            });
        tasks.Note(role, new Progress.Deed(TaskCondition.Chat));
        return new ChatMessageAck();
    }

    private bool HasBreath(Role role)
    {
        long now = clock.Milliseconds;
        var (breath, at) = speakers.GetValueOrDefault(role.Id, (MostLinesAtOnce, now));
        breath = Math.Min(MostLinesAtOnce, breath + (Math.Abs(now - at) / 1000.0 * LinesInSecond));
        bool hasBreath = breath >= 1;
        speakers[role.Id] = (hasBreath ? breath - 1 : breath, now);
        return hasBreath;
    }
}
