/*
 * Opens the default playback device as an SDL stream whose callback pulls samples from the mixer.
 * TryOpen builds the object and starts it, and disposes it again if that fails. The callback gets
 * the object through a GC handle, which has to outlive the stream.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Feeds the system's sound device from the mixer. The system asks for samples on a thread of its own.</summary>
internal sealed unsafe class SoundDevice : IDisposable
{
    private readonly AudioMixer mixer;
    private readonly float[] samples = new float[2048];
    private readonly GCHandle self;
    private SDL_AudioStream* stream;

    private SoundDevice(AudioMixer mixer)
    {
        this.mixer = mixer;
        // Native code holds only this handle; it keeps the object from being collected until
        // Dispose frees it.
        self = GCHandle.Alloc(this);
    }

    /// <summary>Null, with a line in the log, on a machine without sound.</summary>
    public static SoundDevice? TryOpen(AudioMixer mixer)
    {
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            var device = new SoundDevice(mixer);
            if (device.Start())
                return device;
            device.Dispose();
        }
        Log.Warning($"Playing without sound: {SDL_GetError()}");
        return null;
    }

    public void Dispose()
    {
        mixer.HasDevice = false;
        // The stream goes before the handle, because Feed looks the object up through that handle.
        if (stream is not null)
            SDL_DestroyAudioStream(stream);
        stream = null;
        self.Free();
    }

    private bool Start()
    {
        var form = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = AudioClip.SampleRate };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &form, &Feed, GCHandle.ToIntPtr(self));
        // SDL opens the stream paused, so it must be resumed before any sound plays.
        return stream is not null && (mixer.HasDevice = SDL_ResumeAudioStreamDevice(stream));
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Feed(nint device, SDL_AudioStream* stream, int wanted, int total)
    {
        var target = (SoundDevice)GCHandle.FromIntPtr(device).Target!;
        // SDL asks in bytes: 20000 are 5000 floats, sent as 2048, 2048 and 904.
        for (int left = wanted / sizeof(float); left > 0; left -= target.samples.Length)
        {
            // An odd rest is rounded up, so that left and right samples stay paired.
            var part = target.samples.AsSpan(0, Math.Min(left + (left & 1), target.samples.Length));
            target.mixer.Fill(part);
            fixed (float* data = part)
                SDL_PutAudioStreamData(stream, (nint)data, part.Length * sizeof(float));
        }
    }
}
