/*
 * Builds cardboard boxes that can be pushed and destroyed. Build puts two meshes, a collider, a
 * rigid body and a sound source on one group, then gives its destruction script the collider, the
 * sounds and an inactive group of scraps as the explosion effect. OpenBox and Flaps make new
 * meshes for the given size, while the materials and sound clips are shared by all boxes.
 */
namespace Velorn.Templates;

/// <summary>Cardboard boxes, which can be kicked and shot.</summary>
public static class Cardboard
{
    private static readonly Material board = Surfaces.Paint.Dress(new Material("Cardboard") { Colour = Palette.Hex("B98F5E"), Smoothness = 0.15f }, 0.7f);
    private static readonly Material scrap = new("Scrap")
    {
        Shading = Shading.Decal,
        Texture = Surfaces.Make("Scrap", (u, v) =>
        {
            // A torn square.
            var edge = 0.36f + 0.1f * TileNoise.Cloud(u, v, 4, 3, 61);
            // With an edge of 0.4, the last value is 1 for u from 0.1 to 0.9 and v from 0.18 to
            // 0.82; the noise shifts this border to make it ragged.
            return new SurfacePoint(0.8f + 0.2f * v, 0, MathF.Abs(u - 0.5f) < edge && MathF.Abs(v - 0.5f) < edge * 0.8f ? 1 : 0);
        }, 64).Colour,
    };

    private static readonly AudioClip burst = Sound("BoxBurst");
    private static readonly AudioClip[] hits = [Sound("BoxHit1"), Sound("BoxHit2")];

    /// <param name="id">A unique name in the whole game, because each box is counted once.</param>
    /// <param name="size">Width, height and depth.</param>
    public static Destructible_Physics Build(SceneObject parent, Vector3 at, string id, Vector3 size, float yaw = 0)
    {
        // The meshes are centred on the group, so it is raised by half the height: a box 0.6 high
        // has its origin 0.3 above the given place.
        var box = parent.Group("Cardboard box", at + new Vector3(0, size.Y / 2, 0), yaw);
        box.Moving("Box", OpenBox(size), board);
        // The dark spot below a thing is as large as its mesh: under the flaps, it would look as if the box were in the air.
        box.Moving("Flaps", Flaps(size), board).Get<MeshRenderer>()!.HasGroundShadow = false;
        // The collider is one solid block although the mesh is open, and the flaps hang outside
        // it.
        var shape = box.Add<BoxCollider>(collider => collider.Size = size);
        box.Add<RigidBody>(body => (body.Mass, body.AngularDrag, body.Drag) = (2, 1, 0.3f));
        box.Add<UniqueId>(name => name.uniqueId = id);
        var sound = box.Add<AudioSource>(source => (source.Is3D, source.MaxDistance) = (true, 14));
        return box.Add<Destructible_Physics>(made =>
        {
            (made.isCardboardBox, made.m_collider, made.explosionEffectGO) = (true, shape, Scraps(parent, size));
            (made.hitSource, made.hitSounds) = (sound, hits);
        });
    }

    private const float Thick = 0.014f;

    /// <summary>Open and empty: a closed one looks as if it were to be taken along.</summary>
    private static Mesh OpenBox(Vector3 size)
    {
        // The plates lie within the outer size: at a height of 0.5 the floor's centre is at -0.243
        // and its underside at -0.25.
        var build = new MeshBuilder().Box(new(0, (Thick - size.Y) / 2, 0), size with { Y = Thick });
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            build.Box(new(side * (size.X - Thick) / 2, 0, 0), size with { X = Thick }).Box(new(0, 0, side * (size.Z - Thick) / 2), size with { Z = Thick });
        return build.Build("Cardboard box", isMeasured: false);
    }

    private static Mesh Flaps(Vector3 size)
    {
        const float Part = 0.42f;
        var build = new MeshBuilder();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // The first size is the one along the flap's direction, the second the one across it,
            // so they swap for the z sides. Unequal angles keep the four flaps from looking alike.
            AddFlap(new(side, 0, 0), size.X, size.Z, side > 0 ? 38 : 16);
            AddFlap(new(0, 0, side), size.Z, size.X, side > 0 ? 62 : 30);
        }
        return build.Build("Cardboard flaps", isMeasured: false);

        void AddFlap(Vector3 outwards, float deep, float wide, float hangs)
        {
            // Degrees below the horizontal: 30 gives 0.5 down and 0.87 outwards, so the direction
            // keeps a length of 1.
            var (down, away) = MathF.SinCos(hangs * Angles.ToRadians);
            var way = outwards * away - new Vector3(0, down, 0);
            // Moved by half its own length from the wall's upper edge, the flap starts at that
            // edge.
            build.Add(Shapes.Box(wide - 2 * Thick, Thick / 2, deep * Part), outwards * (deep / 2) + new Vector3(0, size.Y / 2, 0) + way * (deep * Part / 2), Angles.Look(way));
        }
    }

    private static SceneObject Scraps(SceneObject parent, Vector3 size)
    {
        var scraps = parent.Group("Scraps");
        // Inactive before the sound source is added, because that one plays as soon as it is
        // enabled.
        scraps.SetActive(false);
        scraps.LocalAngles = new Vector3(-90, 0, 0);
        scraps.Add<ParticleSystem>(pieces =>
        {
            (pieces.Area, pieces.Burst, pieces.Rate, pieces.Duration, pieces.Capacity) = (size * 0.7f, 34, 0, 0.1f, 34);
            (pieces.Lifetime, pieces.Speed, pieces.Spread) = (new(0.7f, 1.9f), new(1, 4.2f), 100);
            (pieces.Drag, pieces.Pull, pieces.Material) = (1.6f, new Vector3(0, -4.5f, 0), scrap);
            (pieces.StartSize, pieces.EndSize) = (0.15f, 0.08f);
            (pieces.StartColour, pieces.EndColour) = (board.Colour, board.Colour.WithAlpha(0.4f));
        });
        scraps.Add<AudioSource>(source => (source.Clip, source.PlaysOnEnable, source.Is3D, source.MaxDistance) = (burst, true, true, 24));
        return scraps;
    }

    private static AudioClip Sound(string name) => AudioClip.Load($"Sounds/Devices/{name}.ogg");
}
