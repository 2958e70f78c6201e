/*
 * Writes small bundles in memory with BundleFormat, opens them through a real engine and checks
 * what can be loaded from them. Atlas and Draw make the sprite bundle that several tests share;
 * the test of a damaged asset writes its own, and the one about dependencies needs only a
 * manifest. xUnit makes a new instance for each test, so no engine and no loaded asset passes from
 * one to the next.
 */
using System.Text;
using SkiaSharp;

namespace EngineTests;

public sealed class AssetBundleTests : IDisposable
{
    private readonly GameEngine engine = new(new EngineClock(start: DateTimeOffset.UnixEpoch));

    public void Dispose() => engine.Dispose();

    [Fact]
    public void Sprites_are_found_by_their_own_names_each_with_its_picture()
    {
        var bundle = engine.Bundles.Open(Atlas());

        // The expected size of 2 by 1 comes from the atlas entry, not from the 4 by 4 picture that
        // Draw makes.
        var sprite = bundle.Load<Sprite>("btn7")!;

        Assert.Equal((2f, 1f), (sprite.Width, sprite.Height));
        Assert.Same(sprite, engine.Bundles.FindAsset(typeof(Sprite), "atlas/common/btn7"));
        var all = bundle.LoadAll("Common.png");
        Assert.Equal(["btn6", "btn7"], all.OfType<Sprite>().Select(a => a.Name));
        Assert.Equal(SKColors.Blue, SKBitmap.FromImage(sprite.Texture.Image).GetPixel(0, 0));
        Assert.Null(bundle.Load<Sprite>("btn8"));
    }

    [Fact]
    public async Task An_asset_comes_in_a_later_frame_even_when_it_is_there()
    {
        var bundle = engine.Bundles.Open(Atlas());
        // Loaded beforehand, so that the next load finds it there and could end at once. It must
        // still wait for RunFrame, and the other spelling must lead to the same sprite.
        bundle.Load<Sprite>("Common.png");

        var loading = bundle.LoadAsync("common.PNG");
        Assert.False(loading.IsCompleted);
        engine.RunFrame(0.1);

        Assert.Same(bundle.Load<Sprite>("Common.png"), await loading);
    }

    [Fact]
    public void Any_damage_to_the_file_is_noticed_before_anything_is_used()
    {
        byte[] good = Atlas();
        // One bit is flipped in every seventh byte, each time in a fresh copy, so that a single
        // damage has to be noticed wherever it lies.
        for (int i = 0; i < good.Length; i += 7)
        {
            byte[] bad = [.. good];
            bad[i] ^= 0x10;
            Assert.Throws<InvalidDataException>(() => engine.Bundles.Open(bad));
        }
        Assert.Throws<InvalidDataException>(() => engine.Bundles.Open(good[..^1]));
    }

    [Fact]
    public void A_damaged_asset_leaves_a_line_with_its_place_and_the_others_usable()
    {
        var lines = new List<string>();
        // The log is shared by the whole process, so the listener is taken off again before the
        // lines are checked.
        Log.Written += Listen;
        var bundle = engine.Bundles.Open(BundleFormat.Write("texture/logo", [
            new BundleEntry("Texture/Logo/logo_en.png", AssetReader.Texture, "no picture"u8.ToArray()),
            new BundleEntry("Texture/Logo/about.txt", AssetReader.Text, Encoding.UTF8.GetBytes("\uFEFFhello")),
        ]));

        Assert.Null(bundle.Load<Texture>("logo_en.png"));
        Assert.Equal("hello", bundle.Load<TextAsset>("about.txt")!.Text);

        Log.Written -= Listen;
        Assert.Contains("Texture/Logo/logo_en.png", Assert.Single(lines));
        void Listen(LogLine line) => lines.Add(line.Message);
    }

    [Fact]
    public void Dependencies_are_listed_completely_and_what_others_need_comes_first()
    {
        // Role and effect need each other, so the walk must not run in circles. From view it goes
        // to role, then atlas, then effect, whose role is already being visited; finished ones are
        // listed first, which gives atlas, effect, role. View itself is left out.
        var manifest = new AssetBundleManifest(new Dictionary<string, string[]>
        {
            ["view"] = ["role", "atlas"],
            ["role"] = ["atlas", "effect"],
            ["effect"] = ["role"],
            ["atlas"] = [],
        });

        Assert.Equal(["atlas", "effect", "role"], manifest.GetAllDependencies("view"));
        Assert.Empty(manifest.GetAllDependencies("unknown"));
    }

    private static byte[] Atlas() => BundleFormat.Write("atlas/common", [
        new BundleEntry("Atlas/Common/Common.png", AssetReader.Atlas, AtlasFormat.Write([
            new("btn6", Draw(SKColors.Red), new SKSizeI(3, 3), 2, 2, default), new("btn7", Draw(SKColors.Blue), new SKSizeI(3, 2), 2, 1, default),
        ])),
    ]);

    private static byte[] Draw(SKColor color)
    {
        using var surface = SKSurface.Create(new SKImageInfo(4, 4));
        surface.Canvas.Clear(color);
        using var picture = surface.Snapshot().Encode(SKEncodedImageFormat.Png, 100);
        return picture.ToArray();
    }
}
