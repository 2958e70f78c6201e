using Engine;

namespace ContentBuilder.Sound;

/// <summary>Turns recipe files into what <see cref="AudioClip.Load"/> reads, and into WAV files for other programs.</summary>
public static class SoundBuilder
{
    /// <exception cref="ContentException">the recipe has a slip</exception>
    public static byte[] Build(string recipeFile)
    {
        var recipe = RecipeReader.Read(recipeFile);
        var sound = Mixer.Render(recipe);
        if (recipe.Loop && !recipe.Mono)
            return AudioClip.PackMusic(sound.Left, sound.Right);
        return recipe.Mono ? AudioClip.Pack(Middle(sound)) : AudioClip.Pack(sound.Left, sound.Right);
    }

    /// <summary>Writes the sound as it will be heard in the game: packed and unpacked again.</summary>
    public static int WriteWave(string recipeFile, string waveFile)
    {
        var clip = AudioClip.Load(Build(recipeFile));
        using var writer = new BinaryWriter(File.Create(waveFile));
        int size = clip.Frames * 4;
        writer.Write("RIFF"u8);
        writer.Write(36 + size);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)2);
        writer.Write(AudioClip.SampleRate);
        writer.Write(AudioClip.SampleRate * 4);
        writer.Write((short)4);
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(size);
        float[] samples = new float[clip.Frames * 2];
        clip.Read(0, samples);
        foreach (float sample in samples)
            writer.Write((short)Math.Clamp(sample * 32768, short.MinValue, short.MaxValue));
        return 0;
    }

    private static float[] Middle(Stereo sound) => sound.Left.Zip(sound.Right, (left, right) => (left + right) / 2).ToArray();
}
