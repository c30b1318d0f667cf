namespace Velorn.Templates;

/// <summary>A destructible wall of bricks. Bricks always mean that there is a way; one shot opens the middle.</summary>
public static class Brickwork
{
    private const float Length = 0.6f, Height = 0.3f, Depth = 0.3f, Joint = 0.014f, Bevel = 0.012f;

    private static readonly Material clay = Clay("Clay", "8C5743"), darkClay = Clay("Dark clay", "74463A"), mortar = Clay("Mortar", "56473E");

    private static readonly AudioClip[] bounces = [Sound("BrickHit1"), Sound("BrickHit2"), Sound("BrickHit3")];
    private static readonly AudioClip fall = Sound("WallBreak");

    private readonly record struct Place(Vector3 Middle, float Length, float Height, bool IsDark);

    /// <summary>Closes an opening whose middle on the floor is at that place.</summary>
    /// <param name="gap">Width and height of the part that falls out.</param>
    /// <param name="hole">A brick is missing there, so that one sees what lies behind.</param>
    public static DestructibleWall Build(SceneObject parent, Vector3 at, Vector2 size, Vector2 gap, float yaw = 0, Vector2? hole = null)
    {
        var wall = parent.Group("Brick wall", at, yaw);
        var missing = hole is { } seen ? Bond(size).MinBy(brick => Vector2.Distance(seen, new(brick.Middle.X, brick.Middle.Y))) : default;
        var falling = Bond(size).Where(brick => brick != missing).ToLookup(brick => MathF.Abs(brick.Middle.X) < gap.X / 2 && brick.Middle.Y < gap.Y);
        var rest = wall.Detail("Brickwork", Masonry(falling[false]), [clay, darkClay, mortar]);
        rest.Add<MeshCollider>(solid => solid.Mesh = CollisionMesh.Of(Outline(falling[false])));
        var intact = wall.Detail("Intact Brickwork", Masonry(falling[true]), [clay, darkClay, mortar]);
        // The intact wall has one collider, without gaps for shots.
        intact.Add<BoxCollider>(whole => (whole.Centre, whole.Size) = (new(0, gap.Y / 2, 0), new(gap, Depth)));
        // All bricks share a few sounds: thirty at once would be too many.
        var voices = Enumerable.Range(0, 4).Select(_ => wall.Group("Voice", new Vector3(0, 0.4f, 0))
            .Add<AudioSource>(source => (source.Is3D, source.MaxDistance) = (true, 26))).ToArray();
        var dust = Steam.Dust(wall, new Vector3(0, gap.Y * 0.4f, 0), new Vector3(gap * 0.8f, Depth), Palette.Hex("A88672"));
        return wall.Add<DestructibleWall>(made =>
        {
            made.allParts = [.. falling[true].Select((brick, i) => Brick(made, wall, brick, voices[i % voices.Length]))];
            made.fakeBreakParts = made.allParts;
            made.originalPositions = [.. falling[true].Select(brick => brick.Middle)];
            (made.originalMesh, made.m_audioSource, made.m_generalBreakSounds) = (intact.Get<MeshRenderer>(), voices[0], [fall]);
            made.onBreak.Add(made, nameof(DestructibleWall.Collapse)).Add(dust, nameof(ParticleSystem.Play));
        });
    }

    private static BrickMaterialController Brick(DestructibleWall owner, SceneObject wall, Place place, AudioSource voice)
    {
        var size = new Vector3(place.Length - Joint, place.Height - Joint, Depth);
        var brick = wall.Moving("Brick", Shapes.BevelledBox(size, Bevel), place.IsDark ? darkClay : clay, place.Middle);
        brick.Tag = "Destructible";
        var look = brick.Get<MeshRenderer>()!;
        look.Enabled = false;
        // Slightly smaller than it looks, so that it falls freely.
        brick.Add<BoxCollider>(box => box.Size = size * 0.94f);
        brick.Add<RigidBody>(body => (body.Mass, body.AngularDrag, body.IsKinematic, body.Enabled) = (9, 0.4f, true, false));
        return brick.Add<BrickMaterialController>(part =>
            (part.associatedWall, part.m_renderer, part.m_audioSource, part.m_bounceSounds) = (owner, look, voice, bounces));
    }

    /// <summary>Rows are offset by half a brick.</summary>
    private static IEnumerable<Place> Bond(Vector2 size)
    {
        var number = 0;
        for (var (row, y) = (0, 0f); y < size.Y - 0.01f; row++, y += Height)
        {
            var height = MathF.Min(Height, size.Y - y);
            var end = row % 2 == 0 ? Length : Length / 2;
            for (var x = 0f; x < size.X - 0.01f; end += Length)
            {
                // Avoids very small bricks at the end of a row.
                var next = size.X - end < Length / 4 ? size.X : end;
                yield return new Place(new Vector3((x + next - size.X) / 2, y + height / 2, 0), next - x, height, TileNoise.Hash(number++, 3) > 0.6f);
                x = next;
            }
        }
    }

    /// <summary>Light bricks, dark ones, and the mortar between them.</summary>
    private static Mesh Masonry(IEnumerable<Place> bricks)
    {
        var build = new MeshBuilder();
        foreach (var isDark in (ReadOnlySpan<bool>)[false, true])
        {
            foreach (var brick in bricks.Where(one => one.IsDark == isDark))
                build.Add(Shapes.BevelledBox(new Vector3(brick.Length - Joint, brick.Height - Joint, Depth), Bevel), brick.Middle);
            build.NextPart();
        }
        foreach (var brick in bricks)
            build.Box(brick.Middle, new Vector3(brick.Length, brick.Height, Depth - 0.03f));
        return build.Build("Brickwork");
    }

    private static Mesh Outline(IEnumerable<Place> bricks)
    {
        var build = new MeshBuilder();
        foreach (var brick in bricks)
            build.Box(brick.Middle, new Vector3(brick.Length, brick.Height, Depth));
        return build.Build("Brickwork outline");
    }

    private static Material Clay(string name, string colour) =>
        Surfaces.Concrete.Dress(new Material(name) { Colour = Palette.Hex(colour), Smoothness = 0.2f }, 1.4f);

    private static AudioClip Sound(string name) => AudioClip.Load($"Sounds/Devices/{name}.ogg");
}
