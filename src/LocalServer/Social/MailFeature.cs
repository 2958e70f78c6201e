namespace LocalServer.Social;

/// <summary>The letters that a role hasn't thrown away.</summary>
public sealed class Mailbox : IRoleState
{
    public static string Name => "mailbox";

    public List<Letter> Letters = [];
    public ulong LastNumber;

    /// <summary>The day on which it was last looked into; 0 for never.</summary>
    public int SeenOn;

    /// <summary>The letter that greets a new player has been sent.</summary>
    public bool IsGreeted;
}

/// <summary>A letter as it is kept. Its words are the template's, filled with the arguments.</summary>
public sealed class Letter
{
    public ulong Number;
    public int Template;
    public string Title = "";
    public string Content = "";

    /// <summary>In seconds of the server clock.</summary>
    public long ThrownAwayAt;
    public List<ItemData> Items = [];
    public bool IsEmptied;
}

/// <summary>Delivers letters and what lies in them.</summary>
public sealed class MailFeature(GameTables tables, Rewards rewards, TimeProvider clock) : IFeature, IRoleRoutine
{
    private const int Greeting = 1;
    private const int StageForGreeting = 3;
    private const int MostLetters = 100;
    private const int LongestAbsence = 31;

    /// <param name="arguments">Fill the template's text; its title gets the same.</param>
    public void Send(Role role, int template, IEnumerable<ItemData> items, params IEnumerable<object> arguments)
    {
        var box = Open(role);
        // A name may hold the sign that parts the arguments.
        string words = string.Join('|', arguments.Select(static argument => $"{argument}".Replace('|', '¦')));
        var letter = new Letter
        {
            Number = ++box.LastNumber, Template = template, Title = words, Content = words, Items = [.. items],
            ThrownAwayAt = clock.Seconds + (long)tables.Find<InboxConfig>(template)!.time,
        };
        box.Letters.Add(letter);
        role.Push(MessageID.MSG_MAIL_CHANGE_NTY, new MailChangeNty { ChangeLists = [Describe(letter)] });
        // A full box loses old news before it loses a gift.
        if (box.Letters.Count > MostLetters)
            Remove(role, [box.Letters.Find(old => !IsWaiting(old) || old.Items.Count == 0) ?? box.Letters[0]]);
    }

    public void Visit(Role role)
    {
        var box = Open(role);
        if (box.IsGreeted || role.Get<Profile>().BestStage < StageForGreeting)
            return;
        box.IsGreeted = true;
        Send(role, Greeting, [new ItemData { ItemID = (int)EItemType.EIT_MONEY_DIAMOND, ItemNum = 50 }]);
    }

    [Request(MessageID.MSG_MAIL_DATA_REQ)]
    public Msg_MailDataAck List(Role role, Msg_MailDataReq request)
    {
        Visit(role);
        // The newest lies on top.
        return new Msg_MailDataAck { MailLists = [.. role.Get<Mailbox>().Letters.Where(IsWaiting).Reverse().Select(Describe)] };
    }

    /// <summary>Number 0 empties every letter. The client throws a single one away itself afterwards.</summary>
    [Request(MessageID.MSG_MAIL_RECEIVE_REQ)]
    public Msg_MailReceiveAck Take(Role role, Msg_MailReceiveReq request)
    {
        var box = Open(role);
        var letters = box.Letters.Where(letter => IsWaiting(letter) && (request.Guid == 0 || letter.Number == request.Guid)).ToArray();
        Refusal.Unless(letters.Length > 0, MessageRetCode.MRC_MAIL_ID_NOT_EXIST);
        foreach (var letter in letters)
            letter.IsEmptied = true;
        if (request.Guid == 0)
            Remove(role, letters);
        return new Msg_MailReceiveAck
        {
            Items = [.. letters.SelectMany(letter => letter.Items).GroupBy(item => item.ItemID, item => item.ItemNum)
                .Select(item => rewards.Give(role, item.Key, item.Sum(count => (double)count)))],
        };
    }

    [Request(MessageID.MSG_MAIL_DELETE_REQ)]
    public Msg_MailDeleteAck Delete(Role role, Msg_MailDeleteReq request)
    {
        Remove(role, [.. role.Get<Mailbox>().Letters.Where(letter => letter.Number == request.Guid)]);
        return new Msg_MailDeleteAck();
    }

    /// <summary>Nobody can tell a long absence from a clock that was wrong for a while, so letters don't age by either.</summary>
    private Mailbox Open(Role role)
    {
        var box = role.Get<Mailbox>();
        int days = box.SeenOn == 0 ? 0 : clock.Today - box.SeenOn;
        box.SeenOn = clock.Today;
        if (Math.Abs(days) > LongestAbsence)
            foreach (var letter in box.Letters)
                letter.ThrownAwayAt += days * GameTime.HoursOfDay * 3600L;
        return box;
    }

    private static void Remove(Role role, Letter[] letters)
    {
        if (letters.Length == 0)
            return;
        role.Get<Mailbox>().Letters.RemoveAll(letters.Contains);
        role.Push(MessageID.MSG_MAIL_CHANGE_NTY, new MailChangeNty { RemoveLists = [.. letters.Select(letter => letter.Number)] });
    }

    /// <summary>A letter whose time is over stays in the box unseen: the machine's clock may be wrong for a moment.</summary>
    private bool IsWaiting(Letter letter) => !letter.IsEmptied && letter.ThrownAwayAt > clock.Seconds;

    private MailItem Describe(Letter letter) => new()
    {
        Guid = letter.Number, MailType = letter.Template, Title = letter.Title, Content = letter.Content, Items = letter.Items,
        Time = (ulong)Math.Max(1, letter.ThrownAwayAt - clock.Seconds),
    };
}
