using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>One channel of the chat: its latest lines, and the last ten of them as the device keeps them for the next login.</summary>
/// <param name="keep">Stores a setting.</param>
public sealed class ChatHistory(Action<string, string> keep)
{
    private const int MostShown = 20;
    private const int Slots = 10;

    private string key = "";

    /// <summary>The slot that the next line takes.</summary>
    private int index;

    /// <summary>Oldest first. It is the same list for the whole run.</summary>
    public List<ChatMessageNty> Lines { get; } = [];

    /// <summary>The latest line has pushed the oldest one out.</summary>
    public bool IsFull { get; private set; }

    /// <summary>Forgets everything and reads what is kept under that key.</summary>
    public void Load(string key)
    {
        this.key = key;
        Lines.Clear();
        var settings = GameEngine.Current.Settings;
        var kept = new List<(int Slot, ulong Time)>();
        var found = new List<ChatMessageNty>();
        while (kept.Count < Slots && settings.Has(NameOf(kept.Count)))
        {
            var line = Parse(settings.GetString(NameOf(kept.Count)));
            kept.Add((kept.Count, line?.TimeStamp ?? 0));
            if (line is not null)
                found.Add(line);
        }
        // Lines of one second stay in their order.
        Lines.AddRange(found.OrderBy(static line => line.TimeStamp));
        index = kept.Count < Slots ? kept.Count : kept.MinBy(static line => line.Time).Slot;
    }

    public void Add(ChatMessageNty line)
    {
        Lines.Add(line);
        IsFull = Lines.Count > MostShown;
        if (IsFull)
            Lines.RemoveAt(0);
        // Without a role there is no place for it.
        if (key.Length > 0)
            keep(NameOf(index), Write(line));
        index = (index + 1) % Slots;
    }

    public void Clear()
    {
        Lines.Clear();
        (key, index) = ("", 0);
    }

    private static string Write(ChatMessageNty line) => string.Create(
        CultureInfo.InvariantCulture, $"{line.ChatChl}|{line.Content}|{line.GuildID}|{line.SrcID}|{line.SrcLevel}|{line.SrcName}|{line.TargetID}|{line.TimeStamp}");

    /// <summary>Only the words may hold a "|", so all other fields are counted from the ends. Nothing for what isn't a line.</summary>
    private static ChatMessageNty? Parse(string text)
    {
        const int Behind = 6;
        string[] parts = text.Split('|');
        if (parts.Length < Behind + 2)
            return null;
        string[] fields = parts[^Behind..];
        var culture = CultureInfo.InvariantCulture;
        return int.TryParse(parts[0], culture, out int channel) && ulong.TryParse(fields[0], culture, out ulong guild) && ulong.TryParse(fields[1], culture, out ulong source)
            && int.TryParse(fields[2], culture, out int level) && ulong.TryParse(fields[4], culture, out ulong target) && ulong.TryParse(fields[5], culture, out ulong time)
            ? new ChatMessageNty
            {
                ChatChl = channel, Content = string.Join('|', parts[1..^Behind]), GuildID = guild, SrcID = source, SrcLevel = level, SrcName = fields[3],
                TargetID = target, TimeStamp = time,
            }
            : null;
    }

    private string NameOf(int slot) => key + slot.ToString(CultureInfo.InvariantCulture);
}
