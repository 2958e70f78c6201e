/*
 * Runs the content builder on a tiny source tree in a temporary folder and checks what it writes,
 * what it leaves alone and what it refuses. The constructor writes the sources under "content",
 * and Build puts the bundles, cache and keys beside them, so Dispose clears up everything at once.
 * Tests change a source with Write, build again and compare the Stamps taken before and after. Two
 * tests skip the command and ask the plan or the text check directly.
 */
using ContentBuilder;
using ContentBuilder.Building;

namespace GameTests.Content;

using GameFramework.Kestrav;

public sealed class ContentBuildTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("kestrav-content-").FullName;

    public ContentBuildTests()
    {
        Write("Art/defs.svg", """<svg xmlns="http://www.w3.org/2000/svg" />""");
        // The size and border given here are read back from the loaded sprite: viewBox 40 by 20
        // and data-border "4 5 4 4" must come out as 40, 20 and Border(4, 5, 4, 4).
        Write("Atlas/Common/btn.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 20" data-border="4 5 4 4"><rect width="40" height="20" fill="red"/></svg>""");
        Write("Texts/login.txt", "key##a##b##c\nLogin_1##你好##你好##Hello\n");
        Write("Template/UI/View/Login/LoginView.xml", """<View><Image key="btn" sprite="Common/btn" /><Text text="Login_1" /></View>""");
        Write("DataTable/UI/Badges.txt", "{}");
    }

    private string Output => Path.Combine(folder, "AssetBundles");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_game_opens_what_the_builder_made(bool scramble)
    {
        Assert.Equal(0, Build(scramble ? ["--scramble"] : []));
        using var driver = new EngineDriver(new GameEngine(new EngineClock(start: DateTimeOffset.UnixEpoch), new DataFolders(folder, folder, folder)));
        var record = System.Text.Json.JsonSerializer.Deserialize<AssetBundleVersionInfo>(File.ReadAllText(Path.Combine(Output, "AssetVersion.txt")))!;
        var resources = GameFrameworkMode.GetModule<ResourceManager>();
        resources.SetResourceHelper(new BundleResourceHelper());
        // The manifest's name and whether it is scrambled come from the version record of the
        // build, so the same steps serve both cases of the theory.
        resources.SetMainfestAssetBundle(record.ManifestAssetBundle, record.IsEncrypt);

        var view = driver.Finish(resources.LoadAsset<SceneObject>("Assets/Game/Bundle/Template/UI/View/Login", "LoginView.template"))!.Clone(driver.Root);

        var sprite = EXTool.GetReferceKey(view, "btn")!.GetComponent<Image>()!.Sprite!;
        Assert.Equal((40f, 20f, new Border(4, 5, 4, 4)), (sprite.Width, sprite.Height, sprite.Border));
        Assert.Equal(scramble, record.IsEncrypt);
        // The list uses "\r\n" on every platform, so it is split by that and not by
        // Environment.NewLine.
        string[] listed = File.ReadAllText(Path.Combine(Output, "FileInfo.txt")).Split("\r\n", StringSplitOptions.RemoveEmptyEntries);
        Assert.All(listed, name => Assert.True(File.Exists(Path.Combine(Output, name)), name));
        GameFrameworkMode.ShutDown();
    }

    [Fact]
    public void Only_what_changed_is_written_again()
    {
        Build();
        var first = Stamps();
        Assert.Equal(0, Build());
        Assert.Equal(first, Stamps());

        // One space more is enough: the data means the same, but the file's bytes differ.
        Write("DataTable/UI/Badges.txt", "{ }");
        File.Delete(Path.Combine(folder, "content/Texts/login.txt"));
        // The text element has to go together with login.txt, since Login_1 would otherwise name a
        // key that no longer exists.
        Write("Template/UI/View/Login/LoginView.xml", """<View><Image key="btn" sprite="Common/btn" /></View>""");
        Build();

        // Except compares name and time together, so this finds files that are new or rewritten. A
        // deleted file doesn't show up here, which is why the localization bundle is checked on
        // its own below.
        var changed = Stamps().Except(first).Select(stamp => stamp.Name).Order();
        Assert.Equal(["AssetBundles", "AssetVersion.txt", "FileInfo.txt", "datatable/ui", "template/ui/view/login/loginview.template"], changed.Order(StringComparer.Ordinal));
        Assert.False(File.Exists(Path.Combine(Output, "datatable/localization")));
    }

    [Fact]
    public void A_fault_leaves_the_bundles_of_the_last_good_build()
    {
        Build();
        var good = Stamps();
        Write("Texts/again.txt", "key##a##b##c\n\nLogin_1##a##b##c\n");
        // Two faults on two lines: one build has to report both instead of stopping at the first.
        Write("Template/UI/View/Login/LoginView.xml", "<View>\n<Image sprite=\"Common/none\" />\n<Imag />\n</View>");

        var errors = Console.Error;
        using var said = new StringWriter();
        // Console.Error belongs to the whole process, so the old writer is put back before
        // anything is asserted.
        Console.SetError(said);
        int result = Build();
        Console.SetError(errors);

        Assert.Equal(1, result);
        Assert.Equal(good, Stamps());
        Assert.Matches(@"login\.txt\(2\)|again\.txt\(3\)", said.ToString());
        Assert.Contains("LoginView.xml(2)", said.ToString());
        Assert.Contains("LoginView.xml(3)", said.ToString());
    }

    [Fact]
    public void A_folder_holds_assets_or_folders_with_assets()
    {
        // DataTable already holds the folder UI with an asset in it, so a file right beside that
        // folder mixes the two kinds.
        Write("DataTable/Camera.txt", "");

        var problem = Assert.Single(ContentSteps.Plan(Path.Combine(folder, "content")).Problems);

        Assert.Equal("DataTable/Camera.txt", problem.File);
    }

    [Fact]
    public void A_text_that_runs_out_of_its_box_in_any_language_is_a_fault()
    {
        Write("Texts/long.txt", "key##a##b##c\nLong##短##短##A short word that is long in English\n");
        // Both texts are the same and equally wide, but the second may wrap and has the height for
        // it. So just the first is a fault, and Assert.Single proves both halves.
        Write("Template/UI/View/Login/LoginView.xml", """<View><Text text="Long" size="200 40" wrap="false" /><Text text="Long" size="200 400" /></View>""");
        var build = new ContentBuild(ContentSteps.Plan(Path.Combine(folder, "content")), new ContentCache(Path.Combine(folder, "cache")));

        var problem = Assert.Single(ContentBuilder.Drawing.TextFitChecker.Check(build));

        Assert.Contains("en: \"A short word", problem.Message);
    }

    private int Build(params string[] more) => BuildCommand.Build(new CommandLine(
        ["--content", Path.Combine(folder, "content"), "--output", Output, "--cache", Path.Combine(folder, "cache"), "--keys", Path.Combine(folder, "keys"), .. more]));

    /// <summary>
    /// Files that start with a dot are left out. Names get forward slashes so that they match the
    /// expected ones on Windows too, and the order is fixed so that two lists can be compared as
    /// they are.
    /// </summary>
    private (string Name, DateTime Written)[] Stamps() =>
        [.. Directory.GetFiles(Output, "*", SearchOption.AllDirectories)
            .Where(file => !Path.GetFileName(file).StartsWith('.'))
            .Select(file => (Path.GetRelativePath(Output, file).Replace('\\', '/'), File.GetLastWriteTimeUtc(file)))
            .Order()];

    private void Write(string path, string text)
    {
        string file = Path.Combine(folder, "content", path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }
}
