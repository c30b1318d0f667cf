using Velorn.Scenes.Halloween;

namespace Velorn.Bench;

/// <summary>The garden at night with the largest wave that its rules allow, all of it in sight.</summary>
internal static class EventFigures
{
    public static void Take()
    {
        using var drawn = new DrawnWorld();
        drawn.Load("Night", () => new HalloweenScene());
        drawn.Settle(40);
        var alone = drawn.Frames(30);
        DrawnWorld.PrintMiddle("garden at night, frame", alone, "under 33 ms");
        var night = HalloweenManager.Instance!;
        while (night.allPks.Count < night.maxPksPerWave)
            night.SpawnPumpkinNow(default);
        drawn.Settle(30);
        var wave = drawn.Frames(60);
        DrawnWorld.PrintMiddle("garden at night, frame with the largest wave", wave, "under 33 ms");
        DrawnWorld.PrintLongest("garden at night, longest frame with the largest wave", wave, "under 50 ms");
    }
}
