namespace LocalServer.Social;

/// <summary>The guilds of the invented players. They are kept under their English names, and everybody reads them in the own language.</summary>
public static class InventedGuilds
{
    /// <summary>In the order of the game's languages; the last one is the name that is kept.</summary>
    private static readonly string[][] Names =
    [
        ["藏拖把协会", "藏拖把協會", "Mop Hiders"],
        ["喝汤会", "喝湯會", "Soup Society"],
        ["吵闹图书馆", "吵鬧圖書館", "Loud Library"],
        ["没礼貌俱乐部", "沒禮貌俱樂部", "Bad Manners"],
        ["泥巴靴子", "泥巴靴子", "Muddy Boots"],
        ["偷袜子团", "偷襪子團", "Sock Thieves"],
        ["又迟到了", "又遲到了", "Late Again"],
        ["起床气", "起床氣", "Rude Awakening"],
        ["先吃蛋糕", "先吃蛋糕", "Cake First"],
        ["摔门派", "摔門派", "Door Slammers"],
        ["不成对的袜子", "不成對的襪子", "Odd Socks"],
        ["午睡时间", "午睡時間", "Naptime"],
    ];

    public static int Count => Names.Length;

    /// <param name="index">0 for the guild of the best.</param>
    public static string At(int server, int index) => Names[(index + server) % Names.Length][^1];

    /// <summary>How a guild's name reads in a language; players' own guilds have one name for all.</summary>
    public static string Translate(string name, int language) =>
        Array.Find(Names, names => names[^1] == name) is { } known ? known[Math.Clamp(language, 0, known.Length - 1)] : name;

    /// <summary>Whether a guild goes by that name in any language.</summary>
    public static bool Means(string name, string wanted) =>
        wanted.Equals(name, StringComparison.OrdinalIgnoreCase) || Array.Exists(Names, names => names[^1] == name && names.Contains(wanted, StringComparer.OrdinalIgnoreCase));
}
