/*
 * Checks how ResourceManager finds, loads and keeps bundles, together with the tables, pools and
 * ciphers that stand beside it. The constructor starts an engine on a temporary folder, hands the
 * manager its helper and writes small bundles with a manifest. A test then calls
 * SetMainfestAssetBundle before it loads anything, and driver.Finish or driver.Frames runs the
 * frames in which the loading goes on. Dispose closes the modules and the engine before it deletes
 * the folder.
 */
namespace GameTests.Framework;

using GameFramework.Kestrav;

public sealed class ResourceManagerTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("kestrav-bundles-").FullName;
    private readonly EngineDriver driver;
    private readonly ResourceManager resources;

    public ResourceManagerTests()
    {
        driver = new EngineDriver(new GameEngine(new EngineClock(start: DateTimeOffset.UnixEpoch), new DataFolders(folder, folder, folder)));
        resources = GameFrameworkMode.GetModule<ResourceManager>();
        resources.SetResourceHelper(new BundleResourceHelper());
        WriteBundle("datatable/config", new BundleEntry("DataTable/Config/1_type_default.txt", AssetReader.Text, "id"u8.ToArray()));
        WriteBundle("texture/logo", new BundleEntry("Texture/Logo/a.txt", AssetReader.Text, "A"u8.ToArray()), new BundleEntry("Texture/Logo/b.txt", AssetReader.Text, "B"u8.ToArray()));
        WriteBundle("template/ui/view/login/loginview.template", Template("LoginView", "#0"));
        // Names for each bundle the others that it needs: the login view brings the logo's
        // textures with it. Bundles that aren't listed, such as datatable/config, can be loaded
        // all the same.
        WriteBundle("assetbundles", new BundleEntry(AssetBundleManifest.AssetName, AssetReader.Manifest, AssetBundleManifest.Write(new Dictionary<string, string[]>
        {
            ["texture/logo"] = [],
            ["template/ui/view/login/loginview.template"] = ["texture/logo"],
        })));
    }

    public void Dispose()
    {
        // The modules belong to the static GameFrameworkMode, not to this object, so they have to
        // be closed here or the next test would meet them.
        GameFrameworkMode.ShutDown();
        driver.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_view_template_is_a_bundle_of_its_own_and_brings_what_it_needs(bool isScrambled)
    {
        // Scrambles the files where they lie, so it has to come after the constructor wrote them
        // and before the manager reads the manifest.
        if (isScrambled)
            EXTool.EncyptDirectory(Path.Combine(folder, "AssetBundles"));
        resources.SetMainfestAssetBundle("assetbundles", isScrambled);

        var view = driver.Finish(resources.LoadAsset<SceneObject>("Assets/Game/Bundle/Template/UI/View/Login", "LoginView.template"));

        Assert.Equal("LoginView", view!.Name);
        // LoadAssetSync finds only what is already in memory. Getting "A" therefore shows that
        // loading the view has loaded texture/logo as well.
        Assert.Equal("A", resources.LoadAssetSync<TextAsset>("Texture/Logo", "a.txt")!.Text);
    }

    [Fact]
    public void A_bundle_is_read_once_and_serves_later_requests_from_memory()
    {
        resources.SetMainfestAssetBundle("assetbundles", false);
        var first = resources.LoadAsset<TextAsset>("Assets/Game/Bundle/Texture/Logo", "a.txt");
        // Asked for before any frame has run, while the first request for the same bundle is still
        // open. "B.txt" finds the entry b.txt, as case doesn't count.
        var second = resources.LoadAsset<TextAsset>("Assets/Game/Bundle/Texture/Logo", "B.txt");
        Assert.False(first.IsCompleted);
        var loaded = driver.Finish(first);
        // Without the file, whatever comes from here on can only come from memory.
        File.Delete(Path.Combine(folder, "AssetBundles", "texture", "logo"));

        Assert.Equal("B", driver.Finish(second)!.Text);
        // The path without "Assets/Game/Bundle/" and in small letters leads to the same object.
        Assert.Same(loaded, driver.Finish(resources.LoadAsset<TextAsset>("texture/logo", "a.txt")));
    }

    [Fact]
    public void Tables_can_be_taken_at_once_only_after_their_bundle_was_loaded()
    {
        // Nobody here waits for the list of bundles. xunit would, for ever, if its reading began outside of a frame.
        driver.Frames();
        resources.SetMainfestAssetBundle("assetbundles", false);
        const string Tables = "Assets/Game/Bundle/DataTable/Config";
        Assert.Null(resources.LoadAssetSync<TextAsset>(Tables, "1_type_default.txt"));

        var bundle = driver.Finish(resources.LoadAssetBundle("datatable/config"));

        Assert.Equal("id", resources.LoadAssetSync<TextAsset>(Tables, "1_type_default.txt")!.Text);
        // The name is written in another case, but it is the same bundle and not a second copy.
        Assert.Same(bundle, driver.Finish(resources.LoadAssetBundle("DataTable/Config")));
    }

    [Fact]
    public void Missing_and_damaged_bundles_yield_nothing_name_the_file_and_can_be_tried_again()
    {
        var warnings = new List<string>();
        Action<LogLine> listen = line => warnings.Add(line.Message);
        Log.Written += listen;
        resources.SetMainfestAssetBundle("assetbundles", false);
        string file = Path.Combine(folder, "AssetBundles", "texture", "icon");
        // The file isn't there yet; the next attempt finds one that is no bundle. Either gives
        // null and one warning with the file's path, which makes the two counted below.
        Assert.Null(driver.Finish(resources.LoadAsset<TextAsset>("Texture/Icon", "1.txt")));
        File.WriteAllText(file, "no bundle");
        Assert.Null(driver.Finish(resources.LoadAsset<TextAsset>("Texture/Icon", "1.txt")));
        Assert.Equal(2, warnings.Count(line => line.Contains(file)));
        Log.Written -= listen;

        // Replaces the damaged file. The load after it succeeds only because the earlier failures
        // weren't remembered.
        WriteBundle("texture/icon", new BundleEntry("Texture/Icon/1.txt", AssetReader.Text, "1"u8.ToArray()));
        Assert.Equal("1", driver.Finish(resources.LoadAsset<TextAsset>("Texture/Icon", "1.txt"))!.Text);
    }

    [Fact]
    public void Each_line_of_a_table_is_a_row()
    {
        // The line that begins with "#" makes no row, and neither does the end of the last line,
        // so two rows remain.
        WriteBundle("datatable/prices", new BundleEntry("DataTable/prices/prices.txt", AssetReader.Text, "#id,price\n2,50\n1,70\n"u8.ToArray()));
        resources.SetMainfestAssetBundle("assetbundles", false);
        var tables = new DataTableManager();

        tables.LoadDataTable<Price>("DataTable/prices", "prices.txt");
        // LoadDataTable is called without anything to wait on, so frames run until the table can
        // be found.
        while (tables.GetDataTable<Price>() is null)
            driver.Frames();
        // The step that loads it ends a frame later.
        driver.Frames();

        var table = (DataTable<Price>)tables.GetDataTable<Price>()!;
        // Without a comparison the rows come in the order of the file, Id 2 before Id 1; with one
        // they are sorted by it.
        Assert.Equal([50, 70], table.GetAllDataRows().Select(static row => row.Amount));
        Assert.Equal([1, 2], table.GetAllDataRows(static (a, b) => a.Id - b.Id).Select(static row => row.Id));
        Assert.Equal((70, false), (table[1]!.Amount, table.HasDataRow(3)));
    }

    [Fact]
    public void A_pool_keeps_no_more_instances_than_its_bound()
    {
        var pool = new SceneObject("pool").AddComponent<TemplatePoolHelper>();
        var template = new SceneObject("effect");
        pool.AddTemplate("", "effect", new PoolTemplateInfo { Template = template, PreloadAmount = 1, MaxAmount = 2 });
        // MaxAmount doesn't limit how many are in use: a third instance is handed out although the
        // bound is 2.
        SceneObject[] used = [pool.Spawn("effect"), pool.Spawn("effect"), pool.Spawn("effect")];

        foreach (var instance in used)
            pool.Despawn(instance, isDestroy: false);
        driver.Frames();

        // Three come back but only two may stay. The one returned first is destroyed, and the next
        // Spawn takes the one that has now waited longest, used[1].
        Assert.Equal([false, true, true], used.Select(instance => instance.Exists()));
        Assert.Same(used[1], pool.Spawn("effect"));
        Assert.True(used[1].ActiveSelf);
    }

    [Fact]
    public void Texts_come_back_from_the_cipher_in_whole_blocks()
    {
        var key = new EnciphererKey();
        key.GeneraterKey();

        string cipher = Encipherer.AesEncrypt("sixteen letters.", key)!;

        // The text is 16 bytes long, just one AES block, yet the cipher takes two: 2 * 16 = 32
        // bytes.
        Assert.Equal(32, Convert.FromBase64String(cipher).Length);
        Assert.Equal("sixteen letters.", Encipherer.AesDecrypt(cipher, key));
        Assert.Null(Encipherer.AesEncrypt("", key));
    }

    private static BundleEntry Template(string name, string reference)
    {
        var root = new TemplateNode(name);
        var table = new TemplatePart("References");
        table.Set("root", reference);
        root.Parts.Add(table);
        return new BundleEntry($"Template/UI/View/Login/{name}.template", AssetReader.Template, TemplateFormat.Write(root));
    }

    private void WriteBundle(string name, params BundleEntry[] entries)
    {
        // The slashes in a bundle's name become folders: "texture/logo" lies at
        // AssetBundles/texture/logo. A file that is already there is overwritten.
        string file = Path.Combine(folder, "AssetBundles", name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, BundleFormat.Write(name, entries));
    }

    private sealed class Price : IDataTableRow
    {
        public int Id { get; private set; }

        public int Amount { get; private set; }

        public void ParseRowData(string data)
        {
            // "2,50" becomes Id 2 and Amount 50.
            int[] fields = EXTool.InSpiltStringInt(data, ',');
            (Id, Amount) = (fields[0], fields[1]);
        }
    }
}
