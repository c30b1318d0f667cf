namespace Velorn.Scenes.Level3;

/// <summary>
/// Shows where a cube has missed its funnel, so that the player can correct his timing: its ghosts on the way down. A single
/// one would look like another cube to take.
/// </summary>
internal sealed class FallTrace : Component
{
    /// <summary>How far below the rim each ghost is.</summary>
    private static readonly float[] depths = [0, 0.95f, 2.1f];

    /// <summary>Tipping over, in degrees, a little more with each.</summary>
    private static readonly Vector3 falling = new(-16, 0, 7);

    private readonly List<SceneObject> ghosts = [];

    private SceneObject cube = null!;

    /// <summary>The part of the z axis where the cube falls into the funnel.</summary>
    private float from, to;

    private float height;

    /// <param name="at">The middle of the funnel's rim.</param>
    /// <param name="length">How long it is, along the z axis.</param>
    public static void Build(SceneObject room, Vector3 at, float length, SceneObject cube)
    {
        var place = room.Group("Fallen cubes", at);
        // A cube that only touches the rim still goes in.
        var reach = (length + Cubes.Edge) / 2;
        var trace = place.Add<FallTrace>(made => (made.cube, made.from, made.to) = (cube, -reach, reach));
        for (var i = 0; i < depths.Length; i++)
        {
            var ghost = Cubes.Gone(place);
            ghost.LocalAngles = falling * (i + 1);
            ghost.SetActive(false);
            trace.ghosts.Add(ghost);
        }
    }

    protected override void OnFrame()
    {
        var (before, place) = (height, Object.ToLocal(cube.Position));
        height = place.Y;
        for (var i = 0; i < depths.Length; i++)
        {
            if (before <= -depths[i] || height > -depths[i])
                continue;
            // Those of the last fall go with the first of this one.
            if (i == 0)
                ghosts.ForEach(old => old.SetActive(false));
            ghosts[i].LocalPosition = place with { Y = -depths[i] };
            ghosts[i].SetActive(i == 0 ? place.Z < from || place.Z > to : ghosts[0].Active);
        }
    }
}
