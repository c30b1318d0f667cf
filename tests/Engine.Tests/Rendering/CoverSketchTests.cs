using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Tests.Rendering;

public sealed class CoverSketchTests
{
    /// <summary>The eye stands at (0, 0, 0) and looks along z, at two walls that are drawn one after the other.</summary>
    [Theory]
    [InlineData("the near one last", 9, 5, 0, true)]
    [InlineData("the near one first", 5, 9, 0, false)]
    [InlineData("side by side", 9, 5, 7, false)]
    public void What_is_drawn_later_and_nearer_spares_what_it_covers(string order, float first, float second, float aside, bool spares)
    {
        var sketch = new CoverSketch();
        sketch.Begin(Camera.Project(1, 16 / 9f, 0.05f, 300));
        sketch.Add(Shapes.Box(4, 4, 0.2f), Matrix4x4.CreateTranslation(-aside, 0, first));
        sketch.Add(Shapes.Box(4, 4, 0.2f), Matrix4x4.CreateTranslation(0, 0, second));

        var things = new (int Seen, int Spared)[2];
        sketch.Count(things);

        Assert.True(things[0].Spared == 0 && things[1].Spared > 0 == spares, order);
        Assert.True(things[1].Seen >= things[1].Spared, order);
    }
}
