using System.Globalization;
using ContentBuilder;

namespace Bench.Balance;

/// <summary>How somebody plays: how often a day, how long, and what they never bother with.</summary>
internal sealed record Habits(string Name, int MinutesOfVisit)
{
    /// <summary>The hours at which a day's visits begin.</summary>
    public int[] Hours { get; private init; } = [8, 13, 20];

    /// <summary>Watches the free videos, which keep all helpers on.</summary>
    public bool WatchesVideos { get; init; }

    /// <summary>Is reborn at the end of a visit, too, and not only after three defeats.</summary>
    public bool LeavesReborn { get; init; }

    /// <summary>Awakens and fuses devils, raises their skills and takes spare ones apart.</summary>
    public bool GrowsDevils { get; init; } = true;

    /// <summary>Plays for the first time: has slow hands, reads everything, and finds out late what the tasks don't ask for.</summary>
    public bool IsNew { get; init; }

    public static Habits Choose(CommandLine options)
    {
        var habits = new Habits("busy", 15) { WatchesVideos = true, LeavesReborn = true };
        if (options.Has("lazy"))
            habits = new Habits("lazy", 10);
        else if (options.Has("newcomer"))
            habits = new Habits("new", 15) { IsNew = true };
        if (options.Has("hoarder"))
            habits = habits with { Name = $"{habits.Name} hoarder", GrowsDevils = false };
        return options.Text("sitting") is { } minutes
            ? habits with { Hours = [8], MinutesOfVisit = int.Parse(minutes, CultureInfo.InvariantCulture) }
            : habits;
    }
}
