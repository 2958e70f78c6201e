namespace HotFix.Kestrav;

/// <summary>How long ago something was, as guilds tell it.</summary>
internal static class GuildAges
{
    private const int Minute = 60;
    private const int Hour = 60 * Minute;
    private const int Day = 24 * Hour;

    /// <summary>Nothing for what is still to come.</summary>
    public static string Describe(long seconds) => seconds switch
    {
        < 0 => "",
        < Hour => EXTool.Format("Guild_Time_4", seconds / Minute),
        < Day => EXTool.Format("Guild_Time_5", seconds / Hour),
        _ => EXTool.Format("Guild_Time_6", seconds / Day),
    };
}
