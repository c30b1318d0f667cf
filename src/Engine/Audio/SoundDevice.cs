using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Velorn.Engine.Audio;

/// <summary>
/// The computer's loudspeakers: fetches samples from the mixer on a thread of its own. Having none is no error.
/// When the device in use goes away the system's next one takes over.
/// </summary>
public sealed unsafe class SoundDevice(SoundSystem sound) : IDisposable
{
    private readonly float[] samples = new float[2048];
    private GCHandle self;
    private SDL_AudioStream* stream;

    /// <summary>Opens the system's device unless that has been done. Ask again when a device was plugged in.</summary>
    public void Open()
    {
        if (stream != null)
            return;
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            Log.Info($"No sound: {SDL_GetError()}");
            return;
        }
        if (!self.IsAllocated)
            self = GCHandle.Alloc(this);
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = SoundMixer.SampleRate };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Feed, GCHandle.ToIntPtr(self));
        if (stream == null)
        {
            Log.Info($"No sound: {SDL_GetError()}");
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
            return;
        }
        AudioClip.StartReadingAhead();
        sound.HasDevice = true;
        SDL_ResumeAudioStreamDevice(stream);
    }

    public void Dispose()
    {
        sound.HasDevice = false;
        if (stream != null)
        {
            // Waits for a running callback.
            SDL_DestroyAudioStream(stream);
            stream = null;
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        }
        if (self.IsAllocated)
            self.Free();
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
