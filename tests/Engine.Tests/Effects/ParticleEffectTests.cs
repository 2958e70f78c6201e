/*
 * Checks how a burst of particles spreads and ends, that a loop allocates nothing, how a glow
 * pulses, and how faults in the markup are reported. The constructor opens a bundle with the one
 * sprite that the drawn effects name as atlas/effects/dot. The tests add an effect from markup,
 * run the clock and look at the ink of a Picture, where a default Rect means that nothing was
 * drawn.
 */
using SkiaSharp;

namespace EngineTests;

public sealed class ParticleEffectTests : IDisposable
{
    private const string Burst = """
        <Effect duration="1">
          <Emitter sprite="atlas/effects/dot" count="20" life="0.5" speed="400" outward="true" shape="ring" extent="10 10" />
        </Effect>
        """;

    private readonly EngineDriver driver = new();

    public ParticleEffectTests()
    {
        using var surface = SKSurface.Create(new SKImageInfo(16, 16));
        // Plain white, so that over black the brightness of a pixel gives its alpha.
        surface.Canvas.Clear(SKColors.White);
        using var picture = surface.Snapshot().Encode();
        byte[] atlas = AtlasFormat.Write([new AtlasSprite("dot", picture.ToArray(), new SKSizeI(16, 16), 16, 16, default)]);
        driver.Engine.Bundles.Open("atlas/effects", [new BundleEntry("Atlas/Effects/Effects.png", AssetReader.Atlas, atlas)]);
    }

    public void Dispose() => driver.Dispose();

    [Fact]
    public void A_burst_spreads_ends_and_begins_anew_when_shown_again()
    {
        var effect = Add(Burst);
        driver.Seconds(0.125);
        float early = GetInk().Width;
        driver.Seconds(0.25);
        // At a speed of 400 each side gains up to 100 in 0.25 s, so the width can grow by about
        // 200.
        Assert.InRange(GetInk().Width, early + 100, 500);
        Assert.False(effect.IsOver);

        driver.Seconds(0.25);
        // After 0.625 s the dots, which live 0.5 s, are gone, and the effect counts as over
        // although its duration is 1 s.
        Assert.Equal(default, GetInk());
        Assert.True(effect.IsOver);

        effect.Owner.SetActive(false);
        effect.Owner.SetActive(true);
        driver.Seconds(0.125);
        Assert.InRange(GetInk().Width, early - 30, early + 30);
    }

    [Fact]
    public void A_loop_goes_on_for_ever_and_takes_no_memory()
    {
        Add(Burst.Replace("duration=\"1\"", "duration=\"0.25\" loop=\"true\""));
        // These 6400 frames give buffers time to reach their full size, and the single Draw before
        // the count takes on what only a first call allocates.
        driver.Seconds(100);
        using var bitmap = new SKBitmap(Screen.Width, Screen.Height);
        using var canvas = new SKCanvas(bitmap);
        Draw();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 20; i++)
            Draw();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        Assert.NotEqual(default, GetInk());

        void Draw()
        {
            // Draws on one shared canvas, since a new Picture for each frame would allocate by
            // itself and spoil the count.
            driver.Engine.RunFrame(EngineDriver.FrameTime);
            driver.Engine.Draw(canvas, Screen.Width, Screen.Height);
        }
    }

    [Fact]
    public void A_glow_stays_at_its_place_and_breathes()
    {
        var effect = Add("<Effect loop='true'><Glow sprite='atlas/effects/dot' size='100' place='50 0' alpha='0.5 1' period='2' /></Effect>");
        driver.Seconds(2);
        var (weak, place) = Look();
        driver.Seconds(1);
        var (strong, samePlace) = Look();
        // A size of 100 around x = 50 spans 0 to 100. At 2 s a whole period is over and alpha is
        // 0.5, about 128; 1 s later it is at its peak of 1. The scale of 2 below doubles place and
        // size alike.
        Assert.Equal(new Rect(0, -50, 100, 100), place);
        Assert.Equal(place, samePlace);
        Assert.InRange(weak, 120, 135);
        Assert.InRange(strong, 250, 255);

        effect.Transform.LocalScale = new System.Numerics.Vector3(2);
        Assert.Equal(new Rect(0, -100, 200, 200), Look().Place);

        (byte Light, Rect Place) Look()
        {
            // Two pictures without a frame between them must agree: drawing alone may not move the
            // effect on.
            using var first = new Picture(driver.Engine);
            using var picture = new Picture(driver.Engine);
            Assert.Equal(first.FindInk(), picture.FindInk());
            return (picture[60, 0].Red, picture.FindInk());
        }
    }

    [Theory]
    [InlineData("<Effect><Emitter sprite='a/b'/>\n<Emitter sprite='a/b' cuont='3'/></Effect>", "line 2")]
    [InlineData("<Effect>\n<Emitter sprite='a/b' life='long'/></Effect>", "line 2")]
    [InlineData("<Effect><Emitter/></Effect>", "sprite")]
    [InlineData("<Effect>", "line 1")]
    public void Faults_in_a_file_name_their_place(string text, string expected)
    {
        // Parse and Read both run inside the lambda, so a fault counts whichever of them finds it.
        Assert.Contains(expected, Assert.Throws<XmlFaultException>(() => ParticleEffectData.Read("bad", Markup.Parse(text))).Message);
    }

    private ParticleEffect Add(string text)
    {
        var effect = new SceneObject("effect", driver.Root).AddComponent<ParticleEffect>();
        effect.Data = ParticleEffectData.Read("test", Markup.Parse(text));
        return effect;
    }

    private Rect GetInk()
    {
        using var picture = new Picture(driver.Engine);
        return picture.FindInk();
    }
}
