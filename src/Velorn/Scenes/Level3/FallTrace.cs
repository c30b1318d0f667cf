namespace Velorn.Scenes.Level3;

/// <summary>Shows where a cube has missed its funnel, as its ghost on the way down, so that the player can correct his timing.</summary>
internal sealed class FallTrace : Component
{
    /// <summary>Tipping over, in degrees.</summary>
    private static readonly Vector3 falling = new(-16, 0, 7);

    private SceneObject cube = null!, trace = null!;

    /// <summary>The part of the z axis where the cube falls into the funnel.</summary>
    private float from, to;

    private bool wasUp;

    /// <param name="at">The middle of the funnel's rim.</param>
    /// <param name="length">How long it is, along the z axis.</param>
    public static void Build(SceneObject room, Vector3 at, float length, SceneObject cube)
    {
        var place = room.Group("Fallen cubes", at);
        var trace = Cubes.Gone(place);
        trace.LocalAngles = falling;
        trace.SetActive(false);
        // A cube that only touches the rim still goes in.
        var reach = (length + Cubes.Edge) / 2;
        place.Add<FallTrace>(made => (made.cube, made.trace, made.from, made.to) = (cube, trace, -reach, reach));
    }

    protected override void OnFrame()
    {
        var place = Object.ToLocal(cube.Position);
        var isUp = place.Y > 0;
        if (wasUp && !isUp)
        {
            trace.LocalPosition = place with { Y = 0 };
            trace.SetActive(place.Z < from || place.Z > to);
        }
        wasUp = isUp;
    }
}
