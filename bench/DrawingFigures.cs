using Velorn.Gallery;

namespace Velorn.Bench;

/// <summary>
/// What a frame of the gallery costs at 1280 x 720. In software drawing the processor's work is the honest figure:
/// shared out over all cores it is what a frame takes on a machine that has nothing else to do.
/// </summary>
internal static class DrawingFigures
{
    private const int Frames = 30;

    public static void Take()
    {
        using var drawn = new DrawnWorld();
        var world = drawn.World;
        drawn.Load("Gallery", () => new GalleryScene());
        drawn.Advance();
        Console.WriteLine($"drawing on {drawn.Context.Device}");
        var median = Figures.Milliseconds(drawn.Advance, Frames, warmUp: 30);
        Figures.Print("gallery, frame", median, "ms", "under 33 ms in software drawing, on 8 free cores");
        Figures.Print("gallery, frame rate", 1000 / median, "frames a second", "30 or more");
        Figures.Print("gallery, allocation", Figures.Bytes(drawn.Advance, 30, warmUp: 0), "bytes a frame", "0");
        drawn.Renderer.Times.IsOn = true;
        var lamps = world.All<Light>().Where(light => light.IsFixed).ToArray();
        for (var i = 0; i < Frames; i++)
        {
            foreach (var lamp in lamps)
                lamp.Intensity = 0.8f + i % 7 * 0.05f;
            drawn.Advance();
        }
        Figures.Print("gallery, following all lamps while they flicker", drawn.Renderer.Times.Milliseconds["light"].Passed / Frames, "ms", "under 3 ms");
        drawn.Renderer.Times.Clear();
        for (var i = 0; i < Frames; i++)
            drawn.Advance();
        var all = 0.0;
        foreach (var (pass, (passed, worked)) in drawn.Renderer.Times.Milliseconds)
        {
            all += worked / Frames;
            Console.WriteLine(FormattableString.Invariant($"  {pass}: {passed / Frames:0.00} ms, work for all cores {worked / Frames:0.00} ms"));
        }
        Figures.Print("gallery, work of a frame for all cores", all, "ms", "under 33 ms");
    }
}
