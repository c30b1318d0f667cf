namespace Velorn.Templates;

/// <summary>Walls that move out of the floor and back.</summary>
public static class SlidingWalls
{
    private const float Thickness = 0.24f;

    private static readonly AudioClip slide = AudioClip.Load("Sounds/Devices/WallSlides.ogg");

    /// <summary>
    /// A row of walls, one at each place, across the way. Activated, they move one after the
    /// other. The floor must be open or thin below them.
    /// </summary>
    /// <param name="isGlazed">Transparent, where the way continues behind them.</param>
    public static RetractableWallGroup Row(SceneObject parent, float yaw, float width, float height, bool isGlazed, params ReadOnlySpan<Vector3> places)
    {
        var row = parent.Group("Sliding walls");
        var group = row.Add<RetractableWallGroup>(made => made.oneByOne = true);
        foreach (var at in places)
            group.walls.Add(Build(row, at, yaw, width, height, isGlazed));
        return group;
    }

    private static RetractableWallController Build(SceneObject row, Vector3 at, float yaw, float width, float height, bool isGlazed)
    {
        var place = row.Group("Sliding wall", at, yaw);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            place.Detail("Sill", Shapes.BevelledBox(width + 0.08f, 0.02f, 0.05f, 0.006f), Palette.Brass, new Vector3(0, 0.006f, side * (Thickness / 2 + 0.035f)));
        var wall = place.Group("Wall");
        // Glass ends within its frame.
        var inset = isGlazed ? 0.015f : 0;
        wall.Block("Slab", new Vector3(inset - width / 2, inset, inset - Thickness / 2), new Vector3(width / 2 - inset, height - inset, Thickness / 2 - inset), isGlazed ? Palette.Glass : Palette.Plates, isGlazed ? 0 : 0.015f);
        if (isGlazed)
            wall.Detail("Frame", Frame(width, height), Palette.Casing);
        wall.Detail("Edge", Shapes.Box(width - 0.04f, 0.03f, Thickness + 0.004f), Palette.Amber, new Vector3(0, height - 0.06f, 0));
        wall.Loosen();
        var sound = place.Add<AudioSource>(source => (source.Clip, source.Is3D, source.MaxDistance) = (slide, true, 20));
        var clip = new AnimationClip("RetractableWall_DeployAndHide").Move("Wall", (0, new Vector3(0, -height - 0.02f, 0)), (1, default));
        var motion = place.Add<ClipPlayer>().Add(clip);
        return place.Add<RetractableWallController>(made =>
        {
            made.m_animation = motion;
            made.onDeploy.Add(sound, nameof(AudioSource.Play));
            made.onRetract.Add(sound, nameof(AudioSource.Play));
        });
    }

    /// <summary>Two braces, so that the glass does not look like an opening.</summary>
    private static Mesh Frame(float width, float height)
    {
        const float Thick = 0.14f;
        var build = new MeshBuilder();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var way = new Vector3(side * (width - Thick), height - Thick, 0);
            build.Add(Shapes.Box(0.09f, 0.09f, way.Length()), new Vector3(0, height / 2, 0), Angles.Look(way));
        }
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            build.Box(new(side * (width - Thick) / 2, height / 2, 0), new(Thick, height, Thickness + 0.02f));
        foreach (var y in (ReadOnlySpan<float>)[Thick / 2, height - Thick / 2])
            build.Box(new(0, y, 0), new(width, Thick, Thickness + 0.02f));
        return build.Build("Glazed wall", isMeasured: false);
    }
}
