namespace Velorn.Game.Tests.FrontEnd;

/// <summary>A computer that needs so many seconds for the best picture, in one scene after another.</summary>
public sealed class PictureFittingTests
{
    private readonly List<int> places = [];

    [Theory]
    // Fast enough everywhere: nothing changes.
    [InlineData(0, new[] { 0.012f, 0.016f }, new[] { 0 })]
    // A chapter that is slower than the menu.
    [InlineData(0, new[] { 0.015f, 0.028f, 0.028f }, new[] { 0, 2 })]
    // The first start was on a busy computer.
    [InlineData(3, new[] { 0.012f, 0.012f, 0.012f }, new[] { 3, 0 })]
    // One room is light and the next one heavy, again and again: what failed once is not tried again.
    [InlineData(2, new[] { 0.012f, 0.028f, 0.012f, 0.028f, 0.012f, 0.028f, 0.012f, 0.028f }, new[] { 2, 0, 2, 1, 2 })]
    // A little heavier than the last one.
    [InlineData(2, new[] { 0.012f, 0.018f, 0.018f }, new[] { 2, 0, 1 })]
    // Too slow for everything.
    [InlineData(0, new[] { 0.5f, 0.5f }, new[] { 0, 3 })]
    public void ThePictureFollowsTheComputerWithoutGoingToAndFro(int first, float[] scenes, int[] expected)
    {
        var fitting = new PictureFitting(first);
        places.Add(first);
        foreach (var seconds in scenes)
        {
            for (var frame = 0; frame < 3000; frame++)
            {
                var work = seconds * PictureSteps.Line[fitting.Place].Cost;
                // Now and then something else has the processor.
                var time = frame % 300 < 30 ? 0.1f : Shown(work, 60);
                if (fitting.Take(time, frame % 300 < 30 ? 0.1f : work, 60, patience: 3))
                    places.Add(fitting.Place);
            }
            if (fitting.BeginScene())
                places.Add(fitting.Place);
        }
        Assert.Equal(expected, places);
    }

    /// <summary>Whatever is shown by whatever, in the menu, which is lighter, and in three chapters.</summary>
    [Fact]
    public void EveryDisplayGetsFluentPictures()
    {
        foreach (var refreshRate in (float[])[0, 30, 50, 59.94f, 60, 75, 90, 120, 144, 165, 240, 360])
        {
            for (var work = 0.005f; work < 0.0305f; work += 0.001f)
            {
                var (fitting, changes, time) = (new PictureFitting(0), 0, 0f);
                foreach (var part in (float[])[0.7f, 1, 1, 1])
                {
                    for (var frame = 0; frame < 3000; frame++)
                    {
                        var worked = work * part * PictureSteps.Line[fitting.Place].Cost;
                        time = Shown(worked, refreshRate);
                        if (fitting.Take(time, worked, refreshRate, patience: 3))
                            changes++;
                    }
                    if (fitting.BeginScene())
                        changes++;
                }
                var fewest = refreshRate switch { 0 => 40, 30 => 30, _ => 45 };
                Assert.True(1 / time > fewest - 0.1f && changes <= 2, $"{1000 * work:0} ms at {refreshRate} Hz: {1 / time:0} pictures a second after {changes} changes");
                // Nobody gets a poorer picture than he needs.
                Assert.True(work > 0.0125f || fitting.Place == 0, $"{1000 * work:0} ms at {refreshRate} Hz: picture {fitting.Place}");
            }
        }
    }

    /// <summary>How long a picture lasts that took so long: it waits for the display.</summary>
    private static float Shown(float work, float refreshRate) =>
        refreshRate == 0 ? MathF.Max(work, 1 / 60f) : MathF.Ceiling(MathF.Max(work, 1 / 250f) * refreshRate - 0.01f) / refreshRate;
}
