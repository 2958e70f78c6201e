namespace ContentBuilder.Sound;

/// <summary>A sound or a piece of music, ready to be played: what its file says, with every note worked out.</summary>
public sealed class Recipe
{
    /// <summary>Loops end where they begin: what still rings at the end is heard again at the start.</summary>
    public bool Loop { get; set; }

    public bool Mono { get; set; }

    /// <summary>How loud it seems, in LUFS. For a short sound that is its loudest moment.</summary>
    public double Loudness { get; set; } = -20;

    /// <summary>Seconds until the room is silent again.</summary>
    public double Room { get; set; } = 1.4;

    /// <summary>Seconds between two echoes.</summary>
    public double Echo { get; set; } = 0.4;

    /// <summary>Seconds from the first note to the end of the last bar.</summary>
    public double Length { get; set; }

    public List<(Voice Voice, Note Note)> Notes { get; } = [];
}
