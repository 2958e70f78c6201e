/*
 * Packs waves made by arithmetic, plays them through the engine's mixer and compares the samples
 * that come out. Audio.Fill takes the place of a sound card: it writes left and right samples in
 * turn, and the time of the sources moves on by as much as is asked for. Tests that call it set
 * HasDevice first; without a device, the engine's frames move the time instead. CreateSource,
 * MakeTone and IsHeard carry most tests, and since IsHeard fills a buffer too, the order of its
 * calls is part of what is tested.
 */
namespace EngineTests.Audio;

public sealed class AudioTests : IDisposable
{
    private const int Rate = AudioClip.SampleRate;

    private readonly EngineDriver driver = new();

    public void Dispose() => driver.Dispose();

    [Fact]
    public void PackedSoundsKeepTheirShape()
    {
        // The pitch rises steadily, so one sound tries low and high tones alike. It lies on the
        // left with silence on the right, which also shows whether one side leaks into the other.
        float[] sweep = new float[Rate];
        for (int i = 0; i < sweep.Length; i++)
            sweep[i] = 0.5f * MathF.Sin(i * (0.01f + i * 1e-5f));
        float[] silence = new float[Rate];

        float[] heard = new float[Rate * 2];
        AudioClip.Load(AudioClip.Pack(sweep, silence)).Read(0, heard);

        // The mean square of the differences; its root must stay below a hundredth of the wave's
        // height of 0.5.
        double noise = Enumerable.Range(0, Rate).Average(i => Math.Pow(heard[2 * i] - sweep[i], 2));
        Assert.True(Math.Sqrt(noise) < 0.005, $"noise {Math.Sqrt(noise)}");
        Assert.All(Enumerable.Range(0, Rate), i => Assert.InRange(heard[2 * i + 1], -0.001f, 0.001f));
    }

    [Fact]
    public void MusicIsHeardAsItWasAndGoesRoundWithoutASeam()
    {
        // Both tones fit a whole number of times, so the end leads into the beginning.
        float[] left = MakeWave(440), right = MakeWave(660);
        byte[] packed = AudioClip.PackMusic(left, right);
        // At most one byte for each pair of samples, so the music must really have been made
        // smaller.
        Assert.InRange(packed.Length, 1000, left.Length);
        driver.Engine.Audio.HasDevice = true;
        var source = CreateSource(AudioClip.Load(packed));
        source.Loop = true;
        source.Play();

        // Five times the length in single samples is two and a half rounds in stereo, so the seam
        // is passed twice.
        float[] heard = new float[left.Length * 5];
        driver.Engine.Audio.Fill(heard);

        // The first hundredth of a second fades in.
        for (int i = Rate / 100; i < heard.Length / 2; i++)
        {
            Assert.InRange(heard[2 * i] - left[i % Rate], -0.03f, 0.03f);
            Assert.InRange(heard[2 * i + 1] - right[i % Rate], -0.03f, 0.03f);
        }
        Assert.Throws<InvalidDataException>(() => AudioClip.Load(packed.AsMemory(0, packed.Length - 1)));

        static float[] MakeWave(int pitch) => [.. Enumerable.Range(0, Rate).Select(i => 0.4f * MathF.Sin(i * pitch * MathF.Tau / Rate))];
    }

    [Fact]
    public void DamagedSoundsAreRefused()
    {
        byte[] whole = AudioClip.Pack(new float[5000]);
        // A missing last byte, a foreign format and one changed byte near the beginning must each
        // be refused.
        Assert.Throws<InvalidDataException>(() => AudioClip.Load(whole.AsMemory(0, whole.Length - 1)));
        Assert.Throws<InvalidDataException>(() => AudioClip.Load("RIFF....WAVEfmt "u8.ToArray()));
        whole[4] = 7;
        Assert.Throws<InvalidDataException>(() => AudioClip.Load(whole));
    }

    [Fact]
    public void SourcesEndLoopAndKeepTheirPlaceWhileSwitchedOff()
    {
        driver.Engine.Audio.HasDevice = true;
        var once = CreateSource(MakeTone(0.1f));
        once.Play();
        Assert.True(IsHeard(0.05));
        once.Enabled = false;
        // Switching off fades instead of cutting, so a little is still heard. In the whole second
        // after it there is nothing, yet the source counts as playing because its place is kept.
        Assert.True(IsHeard(0.01));
        Assert.False(IsHeard(1));
        Assert.True(once.IsPlaying);
        once.Enabled = true;
        Assert.True(IsHeard(0.02));
        // Only passes the time. Of the 0.1 seconds at least 0.07 were played before, so this goes
        // beyond the end.
        IsHeard(0.1);
        Assert.False(once.IsPlaying);

        var looping = CreateSource(MakeTone(0.1f));
        looping.Loop = true;
        looping.Enabled = false;
        // Playing while switched off is silent but not lost: the sound begins once the source is
        // enabled.
        looping.Play();
        Assert.False(IsHeard(0.5));
        looping.Enabled = true;
        for (int i = 0; i < 10; i++)
            Assert.True(IsHeard(0.1));
        // The owner is gone, but its looping sound dies away by itself: heard for the next 0.2
        // seconds, and over after 0.6.
        looping.Owner.DestroyNow();
        Assert.True(IsHeard(0.2), "music fades");
        IsHeard(0.4);
        Assert.False(IsHeard(0.1));
    }

    [Fact]
    public void TheSameSoundAtOnceIsNoLouder()
    {
        driver.Engine.Audio.HasDevice = true;
        var blow = MakeTone(0.5f);
        // Three equal waves added up would reach 1.5. The peak must stay near the 0.5 of one,
        // though all three sources say that they are playing.
        foreach (var source in (AudioSource[])[CreateSource(blow), CreateSource(blow), CreateSource(blow)])
        {
            source.Play();
            Assert.True(source.IsPlaying);
        }
        float[] samples = new float[4400];
        driver.Engine.Audio.Fill(samples);
        Assert.InRange(samples.Max(), 0.45f, 0.55f);
        // Now one follows every 50 thousandths. Those that aren't heard mustn't silence the next ones.
        for (int i = 0; i < 3; i++)
        {
            CreateSource(blow).Play();
            driver.Engine.Audio.Fill(samples);
        }
        // One tone alone reaches 0.5, so more than 0.7 needs at least two at once.
        Assert.True(samples.Max() > 0.7f, "later it is heard beside the first");
    }

    [Fact]
    public void ASoundCanBeHigherAndBeginInTheMiddle()
    {
        driver.Engine.Audio.HasDevice = true;
        // Half a second of tone, then half a second of silence. At 1.25 times the speed the clip
        // is over after 0.8 seconds, within the one second that is filled.
        var clip = AudioClip.Load(AudioClip.Pack(Enumerable.Range(0, Rate).Select(i => i < Rate / 2 ? 0.5f * MathF.Sin(i * 0.1f) : 0).ToArray()));
        var source = CreateSource(clip);
        source.Speed = 1.25f;
        source.Play();
        float[] samples = new float[Rate * 2];
        driver.Engine.Audio.Fill(samples);
        for (int i = 2000; i < Rate / 4; i++)
            Assert.InRange(samples[2 * i] - 0.5f * MathF.Sin(((i + 1) * 1.25f - 1) * 0.1f), -0.02f, 0.02f);
        Assert.False(source.IsPlaying);

        // At 0.6 seconds the clip is already in its silent half, so hearing anything would mean
        // that it began elsewhere.
        source.Play(from: 0.6f);
        Assert.Equal(0.6f, source.Time, 3);
        Assert.False(IsHeard(0.3));
    }

    [Fact]
    public void StoppingDoesNotClick()
    {
        driver.Engine.Audio.HasDevice = true;
        // A constant 0.7 shows any jump: a hard stop would fall to 0 in one step. With steps of at
        // most 0.02 the way down takes at least 35 samples.
        var source = CreateSource(AudioClip.Load(AudioClip.Pack(Enumerable.Repeat(0.7f, Rate).ToArray())));
        source.Play();
        float[] samples = new float[4000];
        driver.Engine.Audio.Fill(samples);
        // The last sample of the left side; the right one follows it.
        float last = samples[^2];
        source.Stop();
        driver.Engine.Audio.Fill(samples);
        for (int i = 0; i < samples.Length; i += 2)
        {
            Assert.InRange(samples[i] - last, -0.02f, 0.02f);
            last = samples[i];
        }
        Assert.Equal(0, last);
    }

    [Fact]
    public void WithoutADeviceSoundsTakeTheirTime()
    {
        // HasDevice isn't set here, so only the frames of the driver move the sound: 0.4 seconds
        // are within the tone of 0.5, 0.6 are past it.
        var source = CreateSource(MakeTone(0.5f));
        source.Play();
        driver.Seconds(0.4);
        Assert.True(source.IsPlaying);
        driver.Seconds(0.2);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void MixingAllocatesNothing()
    {
        driver.Engine.Audio.HasDevice = true;
        for (int i = 0; i < 20; i++)
        {
            var source = CreateSource(MakeTone(1));
            source.Loop = true;
            source.Play();
        }
        float[] samples = new float[2048];
        // The first filling may still set up what the mixer needs, so counting begins after it.
        driver.Engine.Audio.Fill(samples);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 50; i++)
            driver.Engine.Audio.Fill(samples);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        // Twenty tones of 0.5 could add up to 10, so the mixer has to hold the sum within the
        // range.
        Assert.All(samples, sample => Assert.InRange(sample, -1f, 1f));
    }

    private static AudioClip MakeTone(float seconds) =>
        AudioClip.Load(AudioClip.Pack(Enumerable.Range(0, (int)(seconds * Rate)).Select(i => 0.5f * MathF.Sin(i * 0.1f)).ToArray()));

    private AudioSource CreateSource(AudioClip clip)
    {
        var source = new SceneObject("source", driver.Root).AddComponent<AudioSource>();
        source.Clip = clip;
        return source;
    }

    /// <summary>
    /// Plays on for the given time and tells whether either side rose above 0.01. It moves the
    /// sources forward, so a call counts even where its result isn't used.
    /// </summary>
    private bool IsHeard(double seconds)
    {
        float[] samples = new float[(int)(seconds * Rate) * 2];
        driver.Engine.Audio.Fill(samples);
        return samples.Any(sample => Math.Abs(sample) > 0.01f);
    }
}
