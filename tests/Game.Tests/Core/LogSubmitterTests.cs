/*
 * Logs errors on another thread while a role plays and reads back the server's client-errors.txt
 * to see which ones arrived, how often and under which role.
 */
namespace GameTests.Core;

/// <summary>Errors of the client as the server hears of them.</summary>
public sealed class LogSubmitterTests : PlayedTest
{
    private const int LongestText = 20480;

    [Fact]
    public void Each_error_is_told_once_while_a_role_plays()
    {
        playing = new PlayingGame(server, change: static settings => settings.SubmitLog = true);
        string longText = new('x', LongestText);
        // Six errors make three lines: "tea" and "cake" come twice, and the long texts differ only
        // after character 20480, where they are cut.
        string[] errors = ["tea", "cake", "tea", longText + "1", longText + "2", "cake"];
        var elsewhere = new Thread(() => Array.ForEach(errors, Log.Error));
        elsewhere.Start();
        elsewhere.Join();
        playing.Game.WaitUntil(() => ReadErrors().Length >= 3, "three errors are told");
        // The warning goes before "last", so once "last" has arrived, a line for "milk" would be
        // expected too if warnings were told.
        Log.Warning("milk");
        Log.Error("last");
        playing.Game.WaitUntil(() => ReadErrors().Any(static line => line.EndsWith(": last", StringComparison.Ordinal)), "the last error is told");
        playing.Game.Hand.Errors.Clear();

        Assert.Equal(["cake", "last", "tea", longText], ReadErrors().Select(static line => line.Split(": ")[1]).Order());
        Assert.All(ReadErrors(), line => Assert.StartsWith($"Role {playing.Player.roleId}, ", line, StringComparison.Ordinal));
    }

    private string[] ReadErrors()
    {
        string file = Path.Combine(server.Folder, "client-errors.txt");
        return File.Exists(file) ? File.ReadAllLines(file) : [];
    }
}
