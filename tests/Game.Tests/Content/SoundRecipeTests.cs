/*
 * Checks how recipes are read and rendered, and that the game has a recipe for the sounds it
 * names. RecipeReader turns lines of text into timed notes or throws with file and line, and Mixer
 * renders the notes to samples. The texts are put behind Head, which supplies a scale and a voice
 * called box.
 */
using System.Text.RegularExpressions;
using ContentBuilder;
using ContentBuilder.Sound;

namespace GameTests.Content;

public partial class SoundRecipeTests
{
    private const string Head = "scale d minor\nvoice box musicbox low c4\n";

    [Theory]
    [InlineData("section A\n  chords Dm\n  box f#5\nplay A", 5, "neither in the scale")]
    [InlineData("section A\n  chords A7\n  box d5 - - -\nplay A", 5, "rubs")]
    [InlineData("section A\n  chords Hm\n  box d5\nplay A", 4, "no chord")]
    [InlineData("section A\n  box - d5\nplay A", 4, "hold")]
    [InlineData("section A\n  box [d5 e5\nplay A", 4, "never closed")]
    [InlineData("section A\n  bell d5", 4, "no voice")]
    [InlineData("voice x pluck brigth 1", 3, "brigth")]
    [InlineData("voice x plukc", 3, "plukc")]
    [InlineData("play B", 3, "no section")]
    [InlineData("tempo fast", 3, "no number")]
    public void ASlipIsReportedWithItsLine(string text, int line, string problem)
    {
        var slip = Assert.Throws<ContentException>(() => RecipeReader.Read("a.txt", (Head + text).Split('\n')));
        Assert.StartsWith($"a.txt({line}): ", slip.Message);
        Assert.Contains(problem, slip.Message);
    }

    /// <summary>A sound that is missing is simply not heard, so nobody would notice.</summary>
    [Fact]
    public void EverySoundThatIsAskedForHasARecipe()
    {
        // Just ".txt" is cut off, and the names sought below keep their ".wav" or ".mp3". A recipe
        // for click.wav must therefore be called click.wav.txt.
        string[] recipes = [.. Directory.EnumerateFiles(Path.Combine(Repository.Root, "content/Audio"), "*.txt", SearchOption.AllDirectories)
            .Select(file => Path.GetFileNameWithoutExtension(file))];
        // Code and content are both searched, as text. The obj and bin folders are skipped because
        // they hold the results of builds, not sources.
        var asked = new[] { "src/GameFramework", "src/HotFix", "content/Tables", "content/Template" }
            .SelectMany(folder => Directory.EnumerateFiles(Path.Combine(Repository.Root, folder), "*", SearchOption.AllDirectories))
            .Where(file => !file.Contains($"{Path.DirectorySeparatorChar}obj{Path.DirectorySeparatorChar}") && !file.Contains($"{Path.DirectorySeparatorChar}bin{Path.DirectorySeparatorChar}"))
            .SelectMany(file => SoundName().Matches(File.ReadAllText(file)).Select(match => match.Value));
        Assert.Empty(asked.Except(recipes));
    }

    [Fact]
    public void CellsBecomeNotesInTime()
    {
        // At tempo 60 a beat lasts one second, so the cells can be counted as seconds.
        var recipe = RecipeReader.Read("a.txt", (Head + """
            tempo 60
            section A
              chords  Dm | C/E
              box     1 4 [0 x] - | % 
            section B like A
              box     d5 . . d4+f4 | - . . .
            play A B
            """).Split('\n'));

        Assert.Equal(16, recipe.Length);
        // In Dm, 1 is the root (62), 4 the root an octave higher (74), 0 the bass and x the whole
        // chord, which "-" holds on to 4. "%" repeats the cells over the next chord: in C/E the
        // root is 60, but the bass is 64. B keeps A's chords and replaces the cells of box; its
        // last pair starts at 11 and is held across the bar line for 2 seconds.
        Assert.Equal(
            [
                (0, 1, 62), (1, 1, 74), (2, 0.5, 62), (2.5, 1.5, 62), (2.5, 1.5, 65), (2.5, 1.5, 69),
                (4, 1, 60), (5, 1, 72), (6, 0.5, 64), (6.5, 1.5, 60), (6.5, 1.5, 64), (6.5, 1.5, 67),
                (8, 1, 74), (11, 2, 62), (11, 2, 65),
            ],
            recipe.Notes.Select(entry => (entry.Note.Start, entry.Note.Length, (int)entry.Note.Pitch)));
    }

    [Fact]
    public void MusicHasItsLoudnessAndNoSeam()
    {
        var recipe = RecipeReader.Read("a.txt", (Head + """
            loop
            tempo 120
            loudness -20
            voice organ organ room 0.5 release 0.5
            section A
              chords  Dm | Gm
              organ   x - - - | x - - -
            play A A
            """).Split('\n'));
        var sound = Mixer.Render(recipe);

        // Two bars of four beats, played twice, are 16 beats. At tempo 120 that makes 8 seconds of
        // 44100 samples, so what rings on after the last note must not lengthen the loop.
        Assert.Equal(8 * 44100, sound.Length);
        Assert.Equal(-20, Loudness.Measure(sound, music: true), 0.3);
        Assert.True(sound.Left.Concat(sound.Right).Max(Math.Abs) < 0.89);
        // The largest step between neighbouring samples near the start is the measure for the step
        // from the last sample back to the first. A bigger one would be heard as a click at each
        // turn of the loop.
        float usual = Enumerable.Range(1, 20000).Max(i => Math.Abs(sound.Left[i] - sound.Left[i - 1]));
        Assert.True(Math.Abs(sound.Left[0] - sound.Left[^1]) <= usual);
        // A note that only begins here would still be almost silent in the first 400 samples,
        // about 9 milliseconds. The level shows that the ringing of the end was laid over the
        // start.
        Assert.True(Enumerable.Range(0, 400).Max(i => Math.Abs(sound.Left[i])) > 0.005, "what rings at the end is missing at the start");
    }

    /// <summary>
    /// One space before the dot is allowed, and it becomes part of the name that a recipe must
    /// have.
    /// </summary>
    [GeneratedRegex(@"\w+ ?\.(wav|mp3)\b")]
    private static partial Regex SoundName();
}
