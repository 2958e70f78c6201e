/*
 * Checks DownloadFile against a local web server that can ignore ranges and cut its answers short.
 * The constructor puts seeded bytes on the server, Create and Load start downloads into a
 * temporary folder, and the Wait methods run game frames until the callback has put the file into
 * the finished list. Some tests write or alter part files on disk first, so that the result shows
 * what was fetched and what was reused.
 */
using GameFramework.Kestrav;

namespace GameTests.Updates;

public sealed class DownloadTests : IDisposable
{
    private const int Size = 100_003;
    /// <summary>
    /// 100,003 / 4 gives 25,000, so the parts start at 0, 25,000, 50,000 and 75,000, and the last
    /// one carries the 3 bytes left over.
    /// </summary>
    private const int Quarter = Size / 4;

    private readonly EngineDriver game = new();
    private readonly FileServer server = new();
    private readonly string folder = Directory.CreateTempSubdirectory("kestrav-downloads-").FullName;
    private readonly byte[] content = new byte[Size];
    private readonly List<DownloadFile> finished = [];

    public DownloadTests()
    {
        new Random(3).NextBytes(content);
        server.Files["/pack"] = content;
    }

    private string Target => Path.Combine(folder, "new", "pack.zip");

    public void Dispose()
    {
        game.Dispose();
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// The second value becomes singleTmpFileSize: a file of just that size is split, one a byte
    /// smaller is not. Cut after 7,000 bytes, a part of 25,000 takes four answers, so a client that
    /// began each try at the start of its part would never finish.
    /// </summary>
    [Theory]
    [InlineData("four parts", Size, true, 0)]
    [InlineData("one part", Size + 1, true, 0)]
    [InlineData("four parts, each cut again and again", Size, true, 7000)]
    [InlineData("one part, cut again and again", Size + 1, true, 30_000)]
    [InlineData("a server without parts", Size, false, 0)]
    public void A_file_arrives_whole(string _, long largeSize, bool takesRanges, int cutAfter)
    {
        (server.TakesRanges, server.CutAfter) = (takesRanges, cutAfter);
        var file = Load(largeSize);

        Assert.Equal(DownloadFile.StateType.End, file.state);
        Assert.Equal(content, File.ReadAllBytes(Target));
        Assert.Equal([Target], Directory.GetFiles(Path.GetDirectoryName(Target)!));
        Assert.Equal((Size, 1f), (file.loadedSize, file.progress));
    }

    [Fact]
    public void What_an_earlier_run_left_is_used_where_it_fits()
    {
        Leave(0, content[..Quarter]);
        Leave(1, content[Quarter..(Quarter + 100)]);
        // Longer than the part: left by an attempt of another kind.
        Leave(2, new byte[Size]);

        Load(Size);

        Assert.Equal(content, File.ReadAllBytes(Target));
        // Part 0 is complete, part 1 has its first 100 bytes, and the overlong part 2 is fetched
        // anew: 100,003 - 25,000 - 100 = 74,903. A request for the size adds nothing, as the
        // server returns before it counts.
        Assert.Equal(Size - Quarter - 100, server.Sent);
    }

    [Fact]
    public void A_stopped_download_goes_on_where_it_was()
    {
        server.CutAfter = 1000;
        var file = Create("/pack", Size);
        file.AsyncLoad();
        Wait(() => file.loadedSize > 20_000);
        file.AsyncPause();
        // The part files are overwritten below, so the running task must have ended and write no
        // more.
        Wait(() => file.Running.IsCompleted);
        Assert.Equal(DownloadFile.StateType.Pause, file.state);
        // What came before is marked, so that it shows whether it was fetched again.
        byte[] expected = [.. content];
        for (int part = 0; part < DownloadFile.ProcessorCount; part++)
        {
            string path = DownloadUtil.GetTmpPath(Target, part);
            int length = File.Exists(path) ? (int)new FileInfo(path).Length : 0;
            // Zeros of the same length replace what was fetched, and expected gets zeros in the
            // same places. Bytes fetched a second time would bring back the real content and fail
            // the last comparison.
            File.WriteAllBytes(path, new byte[length]);
            Array.Clear(expected, Quarter * part, length);
        }
        Assert.NotEqual(content, expected);
        server.CutAfter = 0;

        file.AsyncContinue();
        Wait(file);

        Assert.Equal(expected, File.ReadAllBytes(Target));
    }

    [Fact]
    public void A_missing_file_and_a_full_disk_are_told_apart()
    {
        var missing = Create("/nothing", Size);
        missing.AsyncLoad();
        Wait(missing);
        Assert.Equal(DownloadFile.StateType.Failed, missing.state);
        Assert.IsType<HttpRequestException>(missing.error);

        // A device that is always full stands in for the disk; elsewhere a folder in the file's place refuses it as well.
        DownloadUtil.CheckDir(Target);
        string part = DownloadUtil.GetTmpPath(Target, 0);
        if (OperatingSystem.IsLinux())
            File.CreateSymbolicLink(part, "/dev/full");
        else
            Directory.CreateDirectory(part);
        Assert.IsType<StorageException>(Load(Size + 1).error);
        Assert.False(File.Exists(Target));
    }

    private DownloadFile Load(long largeSize)
    {
        var file = Create("/pack", largeSize);
        file.AsyncLoad();
        Wait(file);
        return file;
    }

    private DownloadFile Create(string path, long largeSize) =>
        new(server.Url(path), Target) { singleTmpFileSize = largeSize, completeCallback = finished.Add };

    private void Wait(DownloadFile file)
    {
        Wait(() => finished.Contains(file));
        game.Frames(3);
    }

    private void Wait(Func<bool> isSo)
    {
        // Each round is a frame and a millisecond's sleep, so a condition that stays false fails
        // the test after ten seconds or more.
        for (int i = 0; !isSo(); i++)
        {
            Assert.True(i < 10_000, "It takes too long");
            game.Frames();
            Thread.Sleep(1);
        }
    }

    private void Leave(int part, byte[] bytes)
    {
        DownloadUtil.CheckDir(Target);
        File.WriteAllBytes(DownloadUtil.GetTmpPath(Target, part), bytes);
    }
}
