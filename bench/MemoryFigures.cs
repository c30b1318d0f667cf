using System.Diagnostics;

namespace Velorn.Bench;

/// <summary>
/// What the whole program holds on its way through all chapters and back, as the system counts it. It goes on while
/// light is still being worked out, as players do. Nothing else may be measured in the same program before, as it would leave something behind.
/// </summary>
internal static class MemoryFigures
{
    private static readonly GameScene[] way =
        [GameScene.Menu, GameScene.Level1, GameScene.Level2, GameScene.Level3, GameScene.Level4, GameScene.Level5, GameScene.TreeEnding, GameScene.Menu, GameScene.Level1];

    public static void Take()
    {
        // Light that other measurements have kept would not have to be worked out.
        using var light = new TemporaryFolder();
        using var drawn = new DrawnWorld();
        drawn.World.Stage.KeptLight = new KeptLight(light.Path);
        // Sounds are only read when there are loudspeakers.
        SDL.SDL3.SDL_SetHint(SDL.SDL3.SDL_HINT_AUDIO_DRIVER, "dummy"u8);
        using var speakers = new SoundDevice(drawn.World.Sound);
        speakers.Open();
        foreach (var scene in way)
        {
            drawn.World.Scenes.Load(scene);
            for (var i = 0; i < 20; i++)
                drawn.Advance();
            using var program = Process.GetCurrentProcess();
            Console.WriteLine(FormattableString.Invariant(
                $"whole program in {scene}: {program.WorkingSet64 / 1e6:0} MB, at most so far {program.PeakWorkingSet64 / 1e6:0} MB, asked: under 700 MB"));
        }
        drawn.World.Background.Finish();
    }
}
