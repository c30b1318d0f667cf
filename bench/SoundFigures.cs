/*
 * Fills a world with one listener and 64 looping 3D sources that share one clip, then times
 * world.Advance and counts its allocation while they play.
 */
namespace Velorn.Bench;

/// <summary>What the mixer costs. It runs on a thread of its own, beside the game.</summary>
internal static class SoundFigures
{
    private const int Voices = 64;

    public static void Take()
    {
        using var world = new World();
        // So quiet that 64 voices in step add up to 0.64 at most.
        var tone = AudioClip.Generate("Tone", 1, time => 0.01f * MathF.Sin(time * 2000));
        world.Build(() =>
        {
            new SceneObject("Ears").Add<AudioListener>();
            for (var i = 0; i < Voices; i++)
            {
                // Eight by eight, 1 m apart: speaker 63 stands at (7, 0, 7).
                var source = new SceneObject($"Speaker {i}") { Position = new Vector3(i % 8, 0, i / 8) }.Add<AudioSource>();
                (source.Clip, source.Loop, source.Is3D, source.PlaysOnEnable) = (tone, true, true, true);
            }
        });
        foreach (var source in world.All<AudioSource>())
            source.Play();
        void Frame() => world.Advance(1 / 60f);
        Figures.Print($"mixing {Voices} voices for a frame", Figures.Milliseconds(Frame), "ms", "under 1 ms");
        Figures.Print($"mixing {Voices} voices, allocation", Figures.Bytes(Frame), "bytes a frame", "0");
    }
}
