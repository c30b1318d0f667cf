using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Tests.Rendering;

public sealed class DepthSketchTests
{
    /// <summary>The eye stands at (0, 0, 0) and looks along z, at a wall of 4 x 4 m that is 5 m away.</summary>
    [Theory]
    [InlineData("right behind it", 0, 0, 6, true)]
    [InlineData("far behind it", 1, 1, 60, true)]
    [InlineData("before it", 0, 0, 3, false)]
    [InlineData("hung on its front", 0, 0, 4.9f, false)]
    [InlineData("looking out beside it", 2.4f, 0, 6, false)]
    [InlineData("looking out above it", 0, 2.4f, 6, false)]
    [InlineData("around the eye", 0, 0, 0, false)]
    public void A_wall_hides_only_what_lies_wholly_behind_it(string place, float x, float y, float z, bool isHidden)
    {
        var sketch = Look((Shapes.Box(4, 4, 0.2f), Matrix4x4.CreateTranslation(0, 0, 5)));

        Assert.True(isHidden == sketch.Hides(Bounds.Around(new Vector3(x, y, z), new Vector3(0.25f))), place);
    }

    [Fact]
    public void Things_are_seen_through_a_slit()
    {
        var half = Shapes.Box(4, 8, 0.2f);
        var left = (half, Matrix4x4.CreateTranslation(-2.06f, 0, 5));
        var right = (half, Matrix4x4.CreateTranslation(2.06f, 0, 5));
        var joined = (half, Matrix4x4.CreateTranslation(1.94f, 0, 5));
        var behind = Bounds.Around(new Vector3(0, 0, 9), new Vector3(0.5f));

        Assert.False(Look(left, right).Hides(behind));
        Assert.True(Look(left, joined).Hides(behind));
    }

    [Fact]
    public void A_wall_that_reaches_past_the_eye_hides_too()
    {
        // Along the eye's right side, from far behind to far ahead.
        var sketch = Look((Shapes.Box(0.2f, 10, 80), Matrix4x4.CreateTranslation(1, 0, 0)));

        Assert.True(sketch.Hides(Bounds.Around(new Vector3(8, 0, 12), new Vector3(1))));
        Assert.False(sketch.Hides(Bounds.Around(new Vector3(-8, 0, 12), new Vector3(1))));
    }

    [Fact]
    public void A_panel_hides_nothing_from_its_back()
    {
        // Panels face one way only, and from behind one looks through them.
        var turned = Matrix4x4.CreateRotationY(MathF.PI) * Matrix4x4.CreateTranslation(0, 0, 5);
        var behind = Bounds.Around(new Vector3(0, 0, 8), new Vector3(0.5f));

        Assert.NotEqual(
            Look((Shapes.Panel(6, 6), Matrix4x4.CreateTranslation(0, 0, 5))).Hides(behind),
            Look((Shapes.Panel(6, 6), turned)).Hides(behind));
    }

    private static DepthSketch Look(params (Mesh Mesh, Matrix4x4 Place)[] walls)
    {
        var sketch = new DepthSketch();
        sketch.Begin(Camera.Project(1, 16 / 9f, 0.05f, 300));
        foreach (var (mesh, place) in walls)
            sketch.Add(mesh, place);
        sketch.Finish();
        return sketch;
    }
}
