using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Velorn.Engine.Audio;

/// <summary>
/// The computer's sound output. It fetches samples from the mixer on its own thread. Having none is no error.
/// When the device is removed, the system's next one is used.
/// </summary>
public sealed unsafe class SoundDevice(SoundSystem sound) : IDisposable
{
    /// <summary>Frames between two checks for new devices.</summary>
    private const int LookInterval = 120;

    private readonly float[] samples = new float[2048];
    private GCHandle self;
    private SDL_AudioStream* stream;
    private bool hasSystem;
    private int framesSinceLook;
    private int knownDevices;

    /// <summary>Opens the system's device.</summary>
    public void Open()
    {
        hasSystem = hasSystem || SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        if (hasSystem && TryOpen())
            return;
        Log.Info($"No sound: {SDL_GetError()}");
        knownDevices = hasSystem ? CountDevices() : 0;
    }

    /// <summary>Called each frame, because a device may be connected later.</summary>
    public void Update()
    {
        if (stream != null || !hasSystem || ++framesSinceLook < LookInterval)
            return;
        framesSinceLook = 0;
        // Only retry when the number of devices has changed.
        var devices = CountDevices();
        if (devices > knownDevices)
            TryOpen();
        knownDevices = devices;
    }

    public void Dispose()
    {
        sound.HasDevice = false;
        if (stream != null)
        {
            // Waits for a running callback.
            SDL_DestroyAudioStream(stream);
            stream = null;
        }
        if (hasSystem)
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        hasSystem = false;
        if (self.IsAllocated)
            self.Free();
    }

    private static int CountDevices()
    {
        using var devices = SDL_GetAudioPlaybackDevices();
        return devices?.Count ?? 0;
    }

    private bool TryOpen()
    {
        if (stream != null)
            return true;
        if (!self.IsAllocated)
            self = GCHandle.Alloc(this);
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = SoundMixer.SampleRate };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Feed, GCHandle.ToIntPtr(self));
        if (stream == null)
            return false;
        AudioClip.StartReadingAhead();
        sound.HasDevice = true;
        return SDL_ResumeAudioStreamDevice(stream);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Feed(nint device, SDL_AudioStream* stream, int wantedBytes, int totalBytes) =>
        ((SoundDevice)GCHandle.FromIntPtr(device).Target!).Feed(stream, wantedBytes);

    private void Feed(SDL_AudioStream* stream, int wantedBytes)
    {
        while (wantedBytes > 0)
        {
            // Whole pairs of left and right.
            var count = Math.Min((wantedBytes / sizeof(float) + 1) & ~1, samples.Length);
            sound.Mixer.Mix(samples.AsSpan(0, count));
            fixed (float* first = samples)
                SDL_PutAudioStreamData(stream, (nint)first, count * sizeof(float));
            wantedBytes -= count * sizeof(float);
        }
    }
}
