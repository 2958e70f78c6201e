namespace LocalServer.Social;

/// <summary>When a role hears the next news of others.</summary>
public sealed class Ears : IRoleState
{
    public static string Name => "ears";

    public long NextAt;
}

/// <summary>Lets everybody in the chat hear what invented players have hatched, won and become, a few times an hour. They never talk themselves.</summary>
public sealed class Gossip(GameTables tables, Robots robots, ServerSettings settings, Random random, TimeProvider clock) : IRoleRoutine
{
    private const int Minute = 60;

    /// <summary>Who is talked about has got about as far as the listener.</summary>
    private const int Neighbourhood = 150;
    private const int Rare = 3;
    private const int LongestSilence = 20 * Minute;

    private static readonly int[] Prizes = [(int)CoinEnum.SummonBook, (int)CoinEnum.Diamond, (int)CoinEnum.Magina];
    private static readonly int[] Lords = [201009, 201010, 201011];

    public void Visit(Role role)
    {
        if (!settings.HasNews || role.Get<Profile>().BestStage < tables.Find<UnlockConfig>(GameFunction.Chat)!.best_stage)
            return;
        var ears = role.Get<Ears>();
        long now = clock.Seconds;
        // Who has just come in hears something soon, and not at once. So does he whose clock was ahead.
        bool isLate = Math.Abs(now - ears.NextAt) > LongestSilence;
        if (now < ears.NextAt && !isLate)
            return;
        ears.NextAt = now + (isLate ? random.Next(Minute / 2, 2 * Minute) : random.Next(8 * Minute, LongestSilence));
        if (!isLate)
            role.Push(MessageID.MSG_CHAT_MESSAGE_NTY, Tell(role));
    }

    private ChatMessageNty Tell(Role role)
    {
        int home = Robots.CountAhead(role.Get<Profile>().BestStage, clock.Today);
        int place = Math.Clamp(home + random.Next(-Neighbourhood, Neighbourhood), 1, Robots.Count);
        var hero = robots.At(place, role.ServerId, clock.Today, (int)role.Get<Profile>().Language);
        var (format, news) = random.Next(6) switch
        {
            0 => ("chat_system_key2", ""),
            1 => ("chat_system_key3", $"|{Math.Max(1, hero.Best)}"),
            2 => ("chat_system_key4", $"|x#{Pick(Prizes)}"),
            3 => ("chat_system_key5", $"|x@{random.Next(2, 5)}"),
            4 => ("chat_system_key6", $"|x#{Pick(Lords)}"),
            _ => ("chat_system_key1", $"|x#{PickDevil()}"),
        };
        return new ChatMessageNty { ChatChl = (int)EChatChannel.CHL_ROLLTIP, SrcName = format, Content = hero.Name + news, TimeStamp = (ulong)clock.Seconds };
    }

    private int PickDevil() => Pick([.. tables.Rows<CharacterConfig>().Where(static row => row is { IsDevil: true, advance: 0 } && row.quality >= Rare).Select(static row => row.ID)]);

    private int Pick(int[] choices) => choices[random.Next(choices.Length)];
}
