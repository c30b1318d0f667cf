/*
 * Checks what a curve returns between, on and beyond its keys, for eased, linear, stepped,
 * repeating and hand-sloped curves, by comparing sampled values with numbers worked out by hand.
 */
namespace Velorn.Engine.Tests;

public sealed class CurveTests
{
    [Fact]
    public void Keeps_its_end_values_outside_its_keys()
    {
        var curve = Curve.Eased((1, 10), (3, 20));
        Assert.Equal([10, 10, 15, 20, 20], new float[] { -5, 1, 2, 3, 100 }.Select(curve.At));
        Assert.Equal(0, new Curve().At(3));
        Assert.Equal(7, Curve.Linear((2, 7)).At(float.NaN));
    }

    [Fact]
    public void Follows_its_slopes()
    {
        // A cubic with slope 3 at the start and 0 at the end: halfway, the slope adds 0.125 * 3
        // and the rise adds 0.5 * 1, which makes 0.875.
        var curve = new Curve(new CurveKey(0, 0, 0, 3), new CurveKey(1, 1, 0, 0));
        Assert.Equal(0.875f, curve.At(0.5f), 5);
        Assert.Equal(3, curve.At(0.001f) / 0.001f, 1);
    }

    [Fact]
    public void Eased_curves_never_swing_past_their_points()
    {
        var curve = Curve.Eased((0, 0), (1, 1), (1.1f, 1), (2, 0), (2.2f, -4));
        for (var time = 0f; time < 2f; time += 0.01f)
            Assert.InRange(curve.At(time), -1e-5f, 1 + 1e-5f);
    }

    [Fact]
    public void Repeats_when_asked_to_also_before_its_start()
    {
        var curve = new Curve(new CurveKey(0, 0, 1, 1), new CurveKey(2, 2, 1, 1)) { Repeats = true };
        // The keys span 2, so 1001.5 falls on 1.5 after 500 rounds, and -0.5 + 2 is 1.5 too.
        Assert.Equal(1.5f, curve.At(1001.5f), 3);
        Assert.Equal(1.5f, curve.At(-0.5f), 4);
    }

    [Fact]
    public void Steps_hold_until_the_next_point()
    {
        var curve = Curve.Stepped((0, 1), (1, 2), (2, 3));
        Assert.Equal([1, 2, 2, 3], new[] { 0.99f, 1, 1.99f, 2 }.Select(curve.At));
    }
}
