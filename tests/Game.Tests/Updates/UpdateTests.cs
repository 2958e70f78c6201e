/*
 * Starts a whole game again and again on one temporary folder, so that each start finds what the
 * one before left there, while a local server offers update packs or answers badly. Offer and
 * Answer set what the server says, Start opens the game, and WaitForWindow and ReachGame run it
 * until a window or the game logic is up. Two traces tell what a start used: the word before the
 * version number, which comes from a bundle, and the module field, which keeps the code bytes
 * handed to the loader. The answer must be in place before the start that reads it.
 */
using System.Reflection;
using System.Reflection.Emit;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using ContentBuilder.Building;
using GameFramework.Kestrav;

namespace GameTests.Updates;

/// <summary>A player with an installed game, a server that offers updates, and everything that may go wrong between them.</summary>
public sealed class UpdateTests : IDisposable
{
    private const string NothingNew = """{"RetCode":0,"UpdateType":0,"NodeList":[]}""";

    private readonly FileServer server = new();
    private readonly string folder = Directory.CreateTempSubdirectory("kestrav-updates-").FullName;
    /// <summary>
    /// Set by the loader hook in Start: the bytes of the game logic that were last handed over for
    /// loading, empty as long as there were none.
    /// </summary>
    private byte[] module = [];

    /// <summary>
    /// The player's own copy of the bundles, which updates and the tests' damage change. The
    /// installed ones lie under AppContext.BaseDirectory and are only read here.
    /// </summary>
    private string Copy => Path.Combine(folder, "data", "AssetBundles");

    public void Dispose()
    {
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_player_gets_new_content_and_new_game_logic()
    {
        Answer(NothingNew);
        using (var first = Start())
            ReachGame(first, "Version 1.0.001");
        int installed = module.Length;
        Offer("1.0.002", "1.0.003");

        using (var game = Start())
        {
            var panel = WaitForWindow(game, "HotFixWin");
            Assert.Equal("Your version: 1.0.001", panel.Widget("CurrentVersion").ReadText());
            Assert.Equal("New version: 1.0.003", panel.Widget("LatesteVersion").ReadText());
            game.Hand.Click(panel.Widget("Confirm"));
            ReachGame(game, "Edition 1.0.003");
            // A test pack appends one byte to the installed module. Each pack is built from the
            // installed bundles and not from the pack before it, so two packs in a row still make
            // the module one byte longer, not two.
            Assert.Equal(installed + 1, module.Length);
        }

        // The next start has it without asking, and nothing of the way there is left.
        Answer(NothingNew);
        using (var later = Start())
            ReachGame(later, "Edition 1.0.003");
        Assert.DoesNotContain(Directory.GetFileSystemEntries(Path.Combine(folder, "data")), static path => path.Contains(".zip") || path.Contains("Update."));
    }

    /// <summary>
    /// The second value is a piece of the message on the screen. playsOn says what follows the
    /// click on OK: after a bad pack the game goes on with the version it has, while a failed
    /// check, a closed service or an unusable folder ends it. Each row closes with another start
    /// that must reach 1.0.001.
    /// </summary>
    [Theory]
    [InlineData("no answer", "can't be reached")]
    [InlineData("garbage", "can't be reached")]
    [InlineData("a version that names a file elsewhere", "can't be reached")]
    [InlineData("refused", "taking a nap")]
    [InlineData("closed", "taking a nap")]
    [InlineData("missing pack", "can't be reached", true)]
    [InlineData("wrong size", "arrived damaged", true)]
    [InlineData("more than announced", "arrived damaged", true)]
    [InlineData("wrong digest", "arrived damaged", true)]
    [InlineData("damaged, and no digest tells", "arrived damaged", true)]
    [InlineData("signed by a stranger", "arrived damaged", true)]
    [InlineData("signed for another version", "arrived damaged", true)]
    [InlineData("full disk", "can't be written", true)]
    [InlineData("no room for the copy", "can't be written")]
    [InlineData("a second game", "already open")]
    public void What_goes_wrong_is_told_and_leaves_a_game_that_starts(string fault, string told, bool playsOn = false)
    {
        using var stranger = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        Offer("1.0.002");
        if (fault == "no answer")
            server.Files.Clear();
        if (fault == "garbage")
            Answer("<html>Welcome to the hotel</html>");
        // Only DestVer matches, since the quotes must stand right around the number; in ResUrl it
        // sits in the middle of an address.
        if (fault == "a version that names a file elsewhere")
            Answer(ReadAnswer().Replace("\"1.0.002\"", "\"../1.0.002\"", StringComparison.Ordinal));
        if (fault == "refused")
            Answer("""{"RetCode":1}""");
        if (fault == "closed")
            Answer("""{"RetCode":0,"UpdateType":3}""");
        if (fault == "missing pack")
            server.Files.Remove("/1.0.002.zip");
        // Puts a 1 in front of the digits, so a size of 52 would be announced as 152 and the pack
        // comes out shorter than promised.
        if (fault == "wrong size")
            Answer(ReadAnswer().Replace("\"FileSize\":", "\"FileSize\":1", StringComparison.Ordinal));
        if (fault == "more than announced")
            Answer(System.Text.RegularExpressions.Regex.Replace(ReadAnswer(), "\"FileSize\":[0-9]+", "\"FileSize\":1000"));
        if (fault == "wrong digest")
            Answer(ReadAnswer().Replace("\"FileMd5\":\"", "\"FileMd5\":\"0", StringComparison.Ordinal));
        if (fault == "damaged, and no digest tells")
        {
            // Works on a copy, because TestPack keeps its packs and hands out the same array
            // again. The size stays right and the digest loses its name in the answer, so the 100
            // cleared bytes have to be noticed in the pack itself.
            server.Files["/1.0.002.zip"] = [.. TestPack.Get("1.0.002")];
            server.Files["/1.0.002.zip"].AsSpan(100_000, 100).Clear();
            Answer(ReadAnswer().Replace("FileMd5", "Unknown", StringComparison.Ordinal));
        }
        // Offer computes size and digest from the pack it is given, so both are right in this case
        // and the next, and what was signed has to give the pack away.
        if (fault == "signed by a stranger")
            Offer(("1.0.002", TestPack.Create("1.0.002", stranger)));
        if (fault == "signed for another version")
            Offer(("1.0.002", TestPack.Get("1.0.001")));
        // A plain file sits where the folder of the copy belongs, so that folder can't be made.
        if (fault == "no room for the copy")
            File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(folder, "data")).FullName, "AssetBundles"), "");
        using var other = new BundleCopy(DataFolders.Below(folder), new SettingsStore());
        if (fault == "a second game")
            Assert.True(other.TryHold());
        // This must be the name under which the download keeps the pack's first part, or the full
        // disk would never be met.
        string part = Path.Combine(folder, "data", "1.0.002.zip_0");
        if (fault == "full disk")
            FillDisk(part);

        using (var game = Start())
        {
            var panel = game.Hand.Root.Find("Launcher/Panel")!;
            // A fault in the answer or the folder shows the bad news at once, while a fault in the
            // pack shows after the offer has been confirmed. Whichever window opens first decides
            // whether there is an offer to click.
            WaitUntil(game, () => panel.Widget("HotFixWin").ActiveSelf || panel.Widget("NetWorkBadWin").ActiveSelf);
            if (panel.Widget("HotFixWin").ActiveSelf)
                game.Hand.Click(panel.Widget("Confirm"));
            var window = WaitForWindow(game, "NetWorkBadWin").Widget("NetWorkBadWin");
            Assert.Contains(told, window.Widget("tips").ReadText());
            game.Hand.Click(window.Widget("OK"));
            // One bad pack must not lock a player out of the game that he has.
            if (playsOn)
                ReachGame(game, "Version 1.0.001");
            else
                game.WaitUntil(() => game.Hand.Engine.IsQuitting, "the game ends");
            game.Hand.Errors.Clear();
        }

        // Ends the hold now, since the using would keep it until the method returns and the last
        // start needs the folder for itself. Dispose then runs a second time.
        other.Dispose();
        if (fault == "more than announced")
            Assert.DoesNotContain(Directory.GetFiles(Path.Combine(folder, "data")), static file => file.Contains("1.0.002.zip", StringComparison.Ordinal));
        if (fault == "full disk")
            MakeRoom(part);
        if (fault == "no room for the copy")
            File.Delete(Copy);
        Answer(NothingNew);
        using (var later = Start())
            ReachGame(later, "Version 1.0.001");
    }

    [Fact]
    public void A_file_that_another_program_holds_for_a_moment_is_tried_again()
    {
        Answer(NothingNew);
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(folder, "data")).FullName, "AssetBundles"), "");
        bool hasFailed = false;
        void Notice(LogLine line) => hasFailed |= line.Kind == LogKind.Warning && line.Message.Contains("AssetBundles", StringComparison.Ordinal);
        Log.Written += Notice;
        using var game = Start();
        game.WaitUntil(() => hasFailed, "the copy can't be made");
        Log.Written -= Notice;

        // Nothing is clicked from here on: the game has to try again by itself once the file is
        // out of the way.
        File.Delete(Copy);

        ReachGame(game, "Version 1.0.001");
    }

    [Fact]
    public void A_game_killed_while_it_copies_or_between_two_packs_goes_on_from_there()
    {
        // The second pack can't be applied, which holds the game between the two.
        Offer(("1.0.002", TestPack.Get("1.0.002")), ("1.0.003", TestPack.Create("1.0.003", isWhole: false)));
        // Leaving the block stands for the kill. It comes as soon as the folder exists, and the
        // count below proves that the copy was still incomplete.
        using (var game = Start())
            game.WaitUntil(() => Directory.Exists(Copy), "it copies");
        Assert.NotEqual(CountFiles(Path.Combine(AppContext.BaseDirectory, "AssetBundles")), CountFiles(Copy));

        using (var game = Start())
        {
            game.Hand.Click(WaitForWindow(game, "HotFixWin").Widget("Confirm"));
            // A game that is really killed unpacks nothing more.
            WaitForWindow(game, "FileDamageView");
            // The first pack is in and stays in, although the second, which lacks its hotfix
            // bundle, failed after it.
            Assert.Equal("1.0.002", GameMode.Instance.gameVersion);
        }

        Answer(NothingNew);
        using (var later = Start())
            ReachGame(later, "Edition 1.0.002");
    }

    /// <summary>
    /// With false the pack is merely unzipped into Update.unpacking, unchecked, and the next start
    /// must not use it. With true Unpack has checked it and put it into Update.ready, so the next
    /// start must finish moving the files.
    /// </summary>
    [Theory]
    [InlineData(false, "Version 1.0.001")]
    [InlineData(true, "Edition 1.0.002")]
    public void A_pack_counts_when_it_was_unpacked_and_checked_to_its_end(bool isChecked, string version)
    {
        Answer(NothingNew);
        using (var first = Start())
            ReachGame(first, "Version 1.0.001");
        string pack = Path.Combine(folder, "pack.zip");
        File.WriteAllBytes(pack, TestPack.Get("1.0.002"));
        string data = Path.Combine(folder, "data");
        if (isChecked)
        {
            var copy = new BundleCopy(DataFolders.Below(folder), new SettingsStore(Path.Combine(data, "settings.json")));
            copy.Unpack(pack, "1.0.002", ProgramSettings.Load(Path.Combine(AppContext.BaseDirectory, "Kestrav.json"), []).ModuleKey, new UnZipResult(new FrameScheduler(new EngineClock())));
            // Killed after the first file had been moved.
            File.Move(Path.Combine(data, "Update.ready", "1.0.002", "hotfix"), Path.Combine(Copy, "hotfix"), overwrite: true);
        }
        else
        {
            ZipHelper.UnzipFile(pack, Path.Combine(data, "Update.unpacking"));
        }

        // Another program looks at what has just been written.
        using var held = isChecked ? new FileStream(Path.Combine(Copy, "atlas", "common"), FileMode.Open, FileAccess.Read, FileShare.None) : null;
        using var game = Start();
        // In the checked case atlas/common stays locked during these five seconds of game time, so
        // the game can't replace it and has to try again after the lock is gone.
        game.Hand.Seconds(5);
        held?.Dispose();
        ReachGame(game, version);
    }

    [Theory]
    [InlineData("gone", "atlas/common")]
    [InlineData("empty", "atlas/common")]
    [InlineData("scratched", "hotfix")]
    [InlineData("scratched", "datatable/localization")]
    [InlineData("changed by a stranger", "hotfix")]
    [InlineData("held by another program", "atlas/common")]
    public void Damaged_files_are_repaired_and_no_foreign_code_runs(string damage, string bundle)
    {
        Answer(NothingNew);
        using (var first = Start())
            ReachGame(first, "Version 1.0.001");
        // Emptied so that the check further down sees only what the second start loads.
        module = [];
        // The file goes in each case: "gone" needs no more, and the other kinds of damage put
        // something in its place.
        File.Delete(Path.Combine(Copy, bundle));
        if (damage == "empty")
            File.WriteAllText(Path.Combine(Copy, bundle), "");
        if (damage == "scratched")
            File.WriteAllText(Path.Combine(Copy, bundle), damage);
        // Change starts from the installed bundle, so the deletion above doesn't matter. The
        // module grows by a byte while its signature stays the old one, and the two no longer
        // match.
        if (damage == "changed by a stranger")
            TestPack.Change(Copy, bundle, static (name, bytes) => name == "HotFix.dll.bytes" ? [.. bytes, 1] : bytes);
        using var held = damage == "held by another program" ? new FileStream(Path.Combine(Copy, bundle), FileMode.Create, FileAccess.Write, FileShare.None) : null;

        using var game = Start();
        var window = WaitForWindow(game, "FileDamageView").Widget("FileDamageView");
        // No code bytes have reached the loader hook, so the damage was found before any game
        // logic could run.
        Assert.Empty(module);
        // Let go before the click, because the repair has to write this very file.
        held?.Dispose();
        game.Hand.Click(window.Widget("repair"));
        ReachGame(game, "Version 1.0.001");
        game.Hand.Errors.Clear();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_copy_that_no_pack_fits_is_made_anew_once(bool isPackRight)
    {
        Answer(NothingNew);
        using (var first = Start())
        {
            ReachGame(first, "Version 1.0.001");
            // Earlier programs didn't note what they had copied.
            first.Hand.Engine.Settings.Delete("Copied_Digest");
        }
        // With the note deleted, the test expects this damage to go unseen at the start: the offer
        // comes first, and only the pack finds a copy that it doesn't fit.
        File.AppendAllText(Path.Combine(Copy, "atlas", "common"), "scratch");
        Offer(("1.0.002", isPackRight ? TestPack.Get("1.0.002") : TestPack.Create("1.0.002", isWhole: false)));

        using (var game = Start())
        {
            game.Hand.Click(WaitForWindow(game, "HotFixWin").Widget("Confirm"));
            // After the repair the offer comes again, now for a fresh copy. A pack that still
            // doesn't fit is reported as damaged and not answered with another repair, which would
            // send the player round in circles.
            game.Hand.Click(WaitForWindow(game, "FileDamageView").Widget("FileDamageView").Widget("repair"));
            game.Hand.Click(WaitForWindow(game, "HotFixWin").Widget("Confirm"));
            if (isPackRight)
                ReachGame(game, "Edition 1.0.002");
            else
                Assert.Contains("arrived damaged", WaitForWindow(game, "NetWorkBadWin").Widget("NetWorkBadWin").Widget("tips").ReadText());
        }

        Answer(NothingNew);
        using (var later = Start())
            ReachGame(later, isPackRight ? "Edition 1.0.002" : "Version 1.0.001");
    }

    [Fact]
    public void An_old_program_sends_its_player_to_the_store()
    {
        Answer("""{"RetCode":0,"UpdateType":1,"NodeList":[{"ResUrl":"https://example.com/game"}]}""");
        using var game = Start();
        string opened = "";
        // Catches the address instead of opening it, and must be set before the click below.
        game.Hand.Engine.OpenLink = address => opened = address;

        game.Hand.Click(WaitForWindow(game, "ForceFixWin").Widget("ForceFixWin").Widget("Goto"));
        game.WaitUntil(() => game.Hand.Engine.IsQuitting, "the game ends");

        Assert.Equal("https://example.com/game", opened);
        // The player is sent away before the installed bundles are copied.
        Assert.False(Directory.Exists(Copy));
    }

    [Fact]
    public void Game_logic_that_needs_a_newer_program_is_found_before_it_is_published()
    {
        byte[] logic = ProgramFit.ReadGameLogic(Path.Combine(AppContext.BaseDirectory, "AssetBundles"));
        // The program beside the tests has what the installed logic asks for, so nothing is
        // missing. The second half proves that the check can fail at all.
        Assert.Empty(ProgramFit.FindMissing(logic, AppContext.BaseDirectory));

        // A launcher from before there was anything in it.
        var empty = new PersistedAssemblyBuilder(new AssemblyName("GameFramework"), typeof(object).Assembly);
        // A PersistedAssemblyBuilder can't be saved without a module, even when there are no types
        // to put in it.
        empty.DefineDynamicModule("GameFramework");
        empty.Save(Path.Combine(folder, "GameFramework.dll"));
        Assert.Contains(ProgramFit.FindMissing(logic, folder), static missing => missing.Contains("GameFramework.Kestrav.GameMode"));
    }

    /// <summary>
    /// The player has 1.0.005. The rows hold JSON that is no object, a number beyond 64 bits, an
    /// empty and a malformed node list, a link that isn't http, a line break after the version, a
    /// version that isn't newer, and versions that fall from 1.0.007 to 1.0.006. The \n stands in a
    /// raw string, so the JSON parser makes the line break, not C#.
    /// </summary>
    [Theory]
    [InlineData("null")]
    [InlineData("""{"RetCode":99999999999999999999}""")]
    [InlineData("""{"RetCode":0,"UpdateType":2,"NodeList":[]}""")]
    [InlineData("""{"RetCode":0,"UpdateType":2,"NodeList":[7]}""")]
    [InlineData("""{"RetCode":0,"UpdateType":2,"NodeList":[{"DestVer":"1.0.006","ResUrl":"file:///etc/passwd"}]}""")]
    [InlineData("""{"RetCode":0,"UpdateType":2,"NodeList":[{"DestVer":"1.0.006\n","ResUrl":"http://a/"}]}""")]
    [InlineData("""{"RetCode":0,"UpdateType":2,"NodeList":[{"DestVer":"1.0.005","ResUrl":"http://a/"}]}""")]
    [InlineData("""{"RetCode":0,"UpdateType":2,"NodeList":[{"DestVer":"1.0.007","ResUrl":"http://a/"},{"DestVer":"1.0.006","ResUrl":"http://a/"}]}""")]
    public void An_answer_that_cannot_be_followed_safely_is_refused(string answer) =>
        Assert.Equal(UpdateFault.Network, Assert.Throws<UpdateException>(() => UpdateAnswer.Parse(answer, "1.0.005")).Fault);

    /// <summary>
    /// The pieces count as numbers, not as text: 9 is below 010, and 001 equals 1. The program must
    /// be newer under the same first number, so 2.0.000 drops nothing, and neither does a version
    /// that can't be read.
    /// </summary>
    [Theory]
    [InlineData("1.0.005", "1.0.001", false)]
    [InlineData("1.0.001", "1.1.000", true)]
    [InlineData("1.0.001", "2.0.000", false)]
    [InlineData("1.0.9", "1.0.010", true)]
    [InlineData("1.0.001", "1.0.1", false)]
    [InlineData("", "nonsense", false)]
    public void A_newer_program_drops_older_resources(string resources, string program, bool drops) =>
        Assert.Equal(drops, ResourceVersion.CheckCoverInstallIsForceFix(resources, program));

    private static int CountFiles(string path) => Directory.GetFiles(path, "*", SearchOption.AllDirectories).Length;

    /// <summary>A device that is always full stands in for the disk; where there is none, a folder in the file's place refuses it as well.</summary>
    private static void FillDisk(string path)
    {
        // The game may not have run in this folder yet, so the data folder has to be made here.
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        if (OperatingSystem.IsLinux())
            File.CreateSymbolicLink(path, "/dev/full");
        else
            Directory.CreateDirectory(path);
    }

    private static void MakeRoom(string path)
    {
        // Deleting a link removes the link alone and leaves the device it points to.
        if (OperatingSystem.IsLinux())
            File.Delete(path);
        else
            Directory.Delete(path);
    }

    /// <summary>
    /// Gives back the whole panel and not the window, so callers that need a widget of one window
    /// look that window up first.
    /// </summary>
    private static SceneObject WaitForWindow(GameDriver game, string window)
    {
        var panel = game.Hand.Root.Find("Launcher/Panel")!;
        WaitUntil(game, () => panel.Widget(window).ActiveSelf);
        game.Hand.Seconds(1);
        return panel;
    }

    /// <summary>The game waits some seconds before it tries a thing again; large steps bring it there.</summary>
    private static void WaitUntil(GameDriver game, Func<bool> isSo) => game.WaitUntil(
        () =>
        {
            // Each check moves the game on by another quarter of a second, so a pause of five
            // seconds is over within twenty checks.
            game.Hand.Engine.RunFrame(0.25);
            game.Hand.Engine.EndFrame();
            return isSo();
        },
        "a window is open");

    private static void ReachGame(GameDriver game, string version)
    {
        game.WaitUntil(static () => HotFixMode.GameModel?.IsLoadCompleted() == true, "the game logic runs");
        // The number tells the version, and the word tells where the localization bundle came
        // from: "Version" is the installed one, "Edition" one from a test pack.
        Assert.Equal(version, game.Hand.Root.Find("Launcher/Panel")!.Widget("Version").GetComponent<Text>()!.Value);
    }

    private GameDriver Start()
    {
        // The folder is the same at each call within a test, so a second call is the same player's
        // next start.
        var game = new GameDriver(folder: folder, change: settings => (settings.ResUpdateType, settings.HttpPort) = (ResourceUpdateType.Update, server.Port));
        // The bytes are only recorded, and the assembly that the tests are built with runs in
        // their place. The hook has to be set before the caller runs the frames that load the game
        // logic.
        HotFixManager.LoadModule = (code, _) =>
        {
            module = code;
            return typeof(HotFixMode).Assembly;
        };
        return game;
    }

    private void Answer(string text) => server.Files["/checkupdate"] = Encoding.UTF8.GetBytes(text);

    /// <summary>
    /// Gives the last answer back for a test to falsify, so Offer or Answer has to come first;
    /// without an entry the lookup throws.
    /// </summary>
    private string ReadAnswer() => Encoding.UTF8.GetString(server.Files["/checkupdate"]);

    private void Offer(params string[] versions) => Offer(Array.ConvertAll(versions, static version => (version, TestPack.Get(version))));

    /// <summary>
    /// The nodes keep the order of the packs, so callers pass them with rising versions. Calling it
    /// again replaces the answer and any pack of the same version, while other packs stay on the
    /// server unnamed.
    /// </summary>
    private void Offer(params (string Version, byte[] Pack)[] packs)
    {
        foreach (var (version, pack) in packs)
            server.Files[$"/{version}.zip"] = pack;
        Answer(JsonSerializer.Serialize(new
        {
            RetCode = 0, UpdateType = 2,
            NodeList = packs.Select(pack => new
            {
                DestVer = pack.Version, ResUrl = server.Url($"/{pack.Version}.zip"), FileSize = pack.Pack.Length, FileMd5 = Convert.ToHexString(MD5.HashData(pack.Pack)),
            }),
        }));
    }
}
