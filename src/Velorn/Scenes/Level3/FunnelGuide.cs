namespace Velorn.Scenes.Level3;

/// <summary>Lets a cube slide to the middle of a funnel while it falls: it has only as much room as there is at its height.</summary>
internal sealed class FunnelGuide : Component
{
    private SceneObject cube = null!;

    /// <summary>Of the cube's middle: its heights at the funnel's two ends, and how far it may be from the funnel's middle there.</summary>
    private float top, low;
    private Vector2 wide, narrow;

    /// <param name="funnel">Its origin lies in the middle.</param>
    public static void Build(SceneObject funnel, SceneObject cube, float top, Vector2 wide, float low, Vector2 narrow) =>
        funnel.Add<FunnelGuide>(made => (made.cube, made.top, made.wide, made.low, made.narrow) = (cube, top, wide, low, narrow));

    protected override void OnFixedStep()
    {
        var place = Object.ToLocal(cube.Position);
        if (place.Y > top || place.Y < low || MathF.Abs(place.X) > wide.X || MathF.Abs(place.Z) > wide.Y)
            return;
        var most = Vector2.Lerp(narrow, wide, (place.Y - low) / (top - low));
        var led = new Vector3(Math.Clamp(place.X, -most.X, most.X), place.Y, Math.Clamp(place.Z, -most.Y, most.Y));
        if (led != place)
            cube.Position = Object.ToWorld(led);
    }
}
