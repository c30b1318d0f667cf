/*
 * Builds a closed room of boxes and shapes with lights, a reflection probe, a mirrored picture on
 * a screen, particles and a camera to see it all. Build sets the air and the sky, creates the room
 * object and then calls one method for each part. Everything is placed through a few helpers: Box
 * goes to Fixed, Fixed goes to Moving, and Moving makes the object under the room. Positions are
 * centres in room coordinates, so sizes and places that touch have to be changed together.
 */
namespace Velorn.Gallery;

/// <summary>One room with each kind of thing that can be drawn, for tests, figures and the eye.</summary>
public sealed class GalleryScene : Scene
{
    private static readonly Colour warm = Hex("FFB869");
    private static readonly Colour cool = Hex("A9D8E6");
    private static readonly Colour red = Hex("FF4A30");

    /// <summary>
    /// One material serves many objects, so a change here shows wherever it is used. The helpers
    /// called by these initialisers are static, since an instance isn't ready yet.
    /// </summary>
    private readonly Material wall = Surfaces.Plaster.Dress(Paint("Wall", "A39A8B", 0.35f), 3);
    private readonly Material dark = Surfaces.Concrete.Dress(Paint("Dark wall", "35535C", 0.4f), 3);
    private readonly Material floor = Surfaces.Tiles.Dress(Paint("Floor", "5A6B70", 0.8f), 2);
    private readonly Material stone = Surfaces.Concrete.Dress(Paint("Stone", "A8A296", 0.45f), 2);
    private readonly Material casing = Surfaces.Paint.Dress(Paint("Casing", "27363C", 0.6f), 1);
    private readonly Material enamel = Surfaces.Paint.Dress(Paint("Enamel", "B8452B", 0.75f), 1);
    private readonly Material brass = Surfaces.Brushed.Dress(new Material("Brass") { Colour = Hex("C99552"), Metal = 1, Smoothness = 0.75f }, 0.6f);
    private readonly Material chrome = new("Chrome") { Colour = Hex("E8ECEE"), Metal = 1, Smoothness = 0.97f };
    private readonly Material plates = Surfaces.Panels.Dress(Paint("Plates", "7E8F8C", 0.55f), 1);
    /// <summary>
    /// Used by the sconces and by the disc in the niche, so both glow alike.
    /// </summary>
    private readonly Material warmGlow = Glow("Warm lamp", warm, 3);
    private readonly Material coolGlow = Glow("Cool lamp", cool, 2.5f);

    /// <summary>
    /// Made in Build before any part of the room, because Moving and the lights take it as their
    /// parent.
    /// </summary>
    private SceneObject room = null!;

    public override void Build(World world)
    {
        var air = world.Stage.Surroundings;
        (air.Ambient, air.FogColour, air.FogDensity) = (Hex("2A363A"), Hex("24343A"), 0.006f);
        // Seen through the gaps between the pillars of the right wall.
        air.Sky = new Material("Evening") { Shading = Shading.Sky, Colour = Hex("203A5C"), Emission = Hex("E08A50") };
        room = new SceneObject(world, "Gallery");
        BuildHall();
        BuildStage();
        BuildPlinths();
        BuildScreen();
        BuildEffects();

        // Stands 0.6 in front of the inner face of the front wall, which is at z = -6, and looks
        // slightly down into the room.
        var eye = new SceneObject("Eye", room) { Position = new Vector3(0, 1.75f, -5.4f), LocalAngles = new Vector3(4, 0, 0) };
        eye.Add<Camera>(camera => camera.FieldOfView = 62);
    }

    private void BuildHall()
    {
        // The centre lies half a thickness below zero, so the top of the floor is at y = 0. In the
        // same way the inner faces are at x = -7 and 7, z = -6 and 7, and the ceiling at y = 4.2.
        Box("Floor", new(0, -0.1f, 0.5f), new(14, 0.2f, 13), floor);
        Box("Ceiling", new(0, 4.3f, 0.5f), new(14, 0.2f, 13), dark);
        Box("Left wall", new(-7.1f, 2.1f, 0.5f), new(0.2f, 4.2f, 13), wall);
        // Reaches from x = -7 to -1.8 and its counterpart from 1.8 to 7. The opening of 3.6
        // between them leads to the niche, whose sides have their inner faces at the same -1.8 and
        // 1.8.
        Box("Back wall, left", new(-4.4f, 2.1f, 7.1f), new(5.2f, 4.2f, 0.2f), dark);
        Box("Back wall, right", new(4.4f, 2.1f, 7.1f), new(5.2f, 4.2f, 0.2f), dark);
        Box("Back wall, above", new(0, 4, 7.1f), new(3.6f, 0.4f, 0.2f), dark);
        Box("Back wall, behind", new(0, 2.1f, 8.4f), new(3.6f, 4.2f, 0.2f), wall);
        Box("Niche, left", new(-1.9f, 2.1f, 7.75f), new(0.2f, 4.2f, 1.5f), wall);
        Box("Niche, right", new(1.9f, 2.1f, 7.75f), new(0.2f, 4.2f, 1.5f), wall);
        Box("Front wall", new(0, 2.1f, -6.1f), new(14, 4.2f, 0.2f), wall);
        // The right wall has windows to the evening.
        Box("Right wall, below", new(7.1f, 0.5f, 0.5f), new(0.2f, 1, 13), wall);
        // The lower part ends at y = 1 and this one begins at 3.4, so the windows are 2.4 high,
        // the height of the pillars.
        Box("Right wall, above", new(7.1f, 3.8f, 0.5f), new(0.2f, 0.8f, 13), wall);
        // The first pillar begins at z = -6 and the last ends at 7, flush with the room. Steps of
        // 3.05 less the width of 0.8 leave windows 2.25 wide.
        for (var i = 0; i < 5; i++)
            Box("Pillar", new(7.1f, 2.2f, -5.6f + i * 3.05f), new(0.2f, 2.4f, 0.8f), wall);
        for (var i = 0; i < 3; i++)
        {
            // The frame reaches from the ceiling at 4.2 down to 4.14. The strip's underside is at
            // 4.115, so it stands out below the frame and can be seen.
            Box("Strip frame", new(0, 4.17f, -3.5f + i * 3.6f), new(5.2f, 0.06f, 0.3f), casing, 0.01f);
            Box("Strip", new(0, 4.13f, -3.5f + i * 3.6f), new(5, 0.03f, 0.16f), coolGlow);
        }
        for (var i = 0; i < 3; i++)
            Sconce(new(-6.94f, 2.3f, -3.4f + i * 3.4f));
        // Pitched down by 20 degrees, as a low sun, and marked fixed like the other lamps of the
        // hall.
        var sun = new SceneObject("Sun", room) { LocalAngles = new Vector3(20, -62, 0) };
        sun.Add<Light>(light => (light.Kind, light.Colour, light.Intensity, light.Size, light.IsFixed) = (LightKind.Directional, Hex("FF9C5A"), 1.8f, 0.2f, true));
        // Covers the ground plan of the hall, 14 by 13, around the same middle as the floor.
        Probe(new(0, 1.9f, 0.5f), new(14, 4.2f, 13));
    }

    private void BuildStage()
    {
        // The top is at y = 0.8 and the front edge at z = 5.4 - 1.6 = 3.8. Stairs and ramp rise by
        // the same 0.8 and end at that edge: 2.4 + 1.4 and 1.6 + 2.2 both give 3.8.
        Box("Stage", new(0, 0.4f, 5.4f), new(10, 0.8f, 3.2f), stone, 0.03f);
        Fixed("Stairs", Shapes.Stairs(2, 0.8f, 1.4f, 4), new(-3.4f, 0, 2.4f), stone);
        Fixed("Ramp", Shapes.Ramp(2, 0.8f, 2.2f), new(3.4f, 0, 1.6f), plates);
        // Runs for -1 and 1, so the columns mirror each other about x = 0.
        for (var side = -1; side <= 1; side += 2)
        {
            // A height of 3.4 around y = 2.5 fills the space from the stage at 0.8 to the ceiling
            // at 4.2.
            Fixed("Column", Shapes.Cylinder(0.28f, 3.4f, 28), new(2.4f * side, 2.5f, 6.4f), stone);
            Fixed("Collar", Shapes.Cylinder(0.33f, 0.12f, 28), new(2.4f * side, 0.86f, 6.4f), brass);
            Fixed("Collar", Shapes.Cylinder(0.33f, 0.12f, 28), new(2.4f * side, 4.12f, 6.4f), brass);
        }
        // A lamp that hangs in the niche, with its flare.
        Fixed("Sun disc", Shapes.Sphere(0.42f, 32), new(0, 2.5f, 7.7f), warmGlow);
        // The disc of radius 0.42 reaches forward to z = 7.28; the light stands at 7.2, just
        // outside it, so that it isn't enclosed by the sphere.
        var lamp = new SceneObject("Niche light", room) { Position = new Vector3(0, 2.5f, 7.2f) };
        lamp.Add<Light>(light => (light.Colour, light.Intensity, light.Range, light.Size, light.IsFixed) = (warm, 1.4f, 8, 0.4f, true));
        lamp.Add<LensFlare>(flare => (flare.Colour, flare.Brightness) = (warm, 0.5f));
    }

    private void BuildPlinths()
    {
        // The plinths stand at x = -2.1, 0 and 2.1 with their tops at y = 0.8; what is put on them
        // below floats 0.01 above, so that no faces share a plane.
        for (var i = -1; i <= 1; i++)
            Box("Plinth", new(i * 2.1f, 0.4f, -0.4f), new(0.8f, 0.8f, 0.8f), casing, 0.02f);
        Moving("Chrome ball", Shapes.Sphere(0.36f, 36), new(0, 1.17f, -0.4f), chrome);
        var outlined = new Material("Chosen") { Colour = Hex("D8CFBE"), Smoothness = 0.5f, OutlineWidth = 0.012f, OutlineColour = Hex("36E0F0") };
        // The result isn't needed: Dress works on the material it is given.
        Surfaces.Panels.Dress(outlined, 0.5f);
        Moving("Chosen box", Shapes.BevelledBox(0.5f, 0.5f, 0.5f, 0.03f), new(2.1f, 1.06f, -0.4f), outlined).LocalAngles = new Vector3(0, 28, 0);
        // Sits within the glass case, which has the same middle in x and z. The case is thus drawn
        // around something that can be seen through it.
        Moving("Kernel", Shapes.BevelledBox(0.2f, 0.2f, 0.2f, 0.02f), new(-2.1f, 1.1f, -0.4f), Glow("Kernel", Hex("58E07A"), 2.4f)).LocalAngles = new Vector3(35, 40, 0);
        var glass = new Material("Glass") { Shading = Shading.Glass, Colour = Hex("9FD0C8").WithAlpha(0.14f), Smoothness = 0.95f };
        Moving("Glass case", Shapes.Box(0.56f, 0.6f, 0.56f), new(-2.1f, 1.11f, -0.4f), glass);
        Moving("Red crate", Shapes.BevelledBox(0.9f, 0.9f, 0.9f, 0.05f), new(4, 0.45f, -0.9f), enamel).LocalAngles = new Vector3(0, -24, 0);
        Fixed("Barrel", Shapes.Cylinder(0.36f, 1.0f, 28), new(5.7f, 0.5f, 0.1f), brass);
        // Lies 0.01 in front of the back wall's face at z = 7, so that the two don't fight for the
        // same depth.
        Fixed("Mark", Shapes.Panel(1.6f, 0.5f), new(-4.6f, 2.2f, 6.99f), new Material("Mark") { Shading = Shading.Decal, Colour = Hex("E8E0D0").WithAlpha(0.6f), Texture = Stripes() });
    }

    /// <summary>A second camera shows the plinths from the side, on a screen.</summary>
    private void BuildScreen()
    {
        // 256 by 160 has the ratio 1.6, the same as the panel's 2.1 by 1.3125, so the picture
        // isn't stretched. Change one and the other must follow.
        var picture = new RenderTexture(256, 160);
        var watcher = new SceneObject("Watcher", room) { Position = new Vector3(-5.6f, 2.7f, -3.4f) };
        watcher.LookAt(new Vector3(0.3f, 0.9f, -0.2f));
        // A target makes this camera draw into the picture, which the screen's material then uses
        // as its texture.
        watcher.Add<Camera>(camera => (camera.Target, camera.FieldOfView) = (picture, 42));
        Box("Screen frame", new(4.6f, 2.3f, 6.96f), new(2.3f, 1.5f, 0.1f), casing, 0.02f);
        // The panel is 0.01 in front of the frame, whose face is at z = 6.96 - 0.05 = 6.91. The
        // texture scale is one over each side of the panel, so that the picture fills it once.
        Moving("Screen", Shapes.Panel(2.1f, 1.3125f), new(4.6f, 2.3f, 6.9f), new Material("Screen")
        {
            Shading = Shading.Unlit, Texture = picture, TextureScale = new Vector2(1 / 2.1f, 1 / 1.3125f), Emission = new Colour(0.5f, 0.5f, 0.5f),
        });
    }

    private void BuildEffects()
    {
        Box("Emitter", new(-6.9f, 1.1f, 2.2f), new(0.2f, 0.24f, 0.24f), casing, 0.02f);
        Box("Receiver", new(6.9f, 1.1f, 2.2f), new(0.2f, 0.24f, 0.24f), casing, 0.02f);
        var beam = new SceneObject("Beam", room);
        beam.Add<LineRenderer>(line =>
        {
            // The ends lie on the faces of emitter and receiver: -6.9 + 0.1 and 6.9 - 0.1, at
            // their height and depth.
            line.SetPoints(new Vector3(-6.8f, 1.1f, 2.2f), new Vector3(6.8f, 1.1f, 2.2f));
            (line.StartWidth, line.EndWidth, line.StartColour, line.EndColour) = (0.03f, 0.03f, red, red);
        });
        // A lamp that is carried about: it throws its light on everything as it goes.
        var carried = new SceneObject("Carried lamp", room) { Position = new Vector3(3.1f, 1.9f, 3.3f) };
        // Not marked as fixed, unlike the lamps on the walls, because it is meant to move.
        carried.Add<Light>(light => (light.Colour, light.Intensity, light.Range) = (Hex("4C8DFF"), 1.5f, 4));
        carried.Add<MeshRenderer>(ball => (ball.Mesh, ball.Material) = (Shapes.Sphere(0.06f, 12), Glow("Blue", Hex("6FA4FF"), 3)));

        // A torch that somebody left on the floor: things that move throw shadows in it.
        var torch = new SceneObject("Torch", room) { Position = new Vector3(1.5f, 0.05f, -2.9f) };
        torch.LookAt(new Vector3(4.6f, 0.45f, -1));
        torch.Add<Light>(light => (light.Kind, light.Colour, light.Intensity, light.Range, light.SpotAngle) = (LightKind.Spot, Hex("FFF0D8"), 1.3f, 12, 56));
        // The housing surrounds the light, so it would throw its own shadow over the beam if it
        // cast any.
        torch.Add<MeshRenderer>(tube => (tube.Mesh, tube.Material, tube.CastsShadows) = (Shapes.BevelledBox(0.07f, 0.07f, 0.24f, 0.02f), enamel, false));

        // Just in front of the receiver's face at x = 6.8, turned back into the room and slightly
        // upwards, so the sparks fly from where the beam strikes.
        var sparks = new SceneObject("Sparks", room) { Position = new Vector3(6.7f, 1.1f, 2.2f), LocalAngles = new Vector3(-20, -90, 0) };
        sparks.Add<ParticleSystem>(system =>
        {
            (system.Rate, system.Lifetime, system.Speed, system.Spread) = (60, new(0.3f, 0.9f), new(1, 3.2f), 38);
            (system.Pull, system.StartSize, system.EndSize, system.Stretch) = (new(0, -6, 0), 0.025f, 0.005f, 0.03f);
            (system.StartColour, system.EndColour) = (Hex("FFD9A0"), red.WithAlpha(0));
        });
        Box("Vent", new(-5.2f, 0.02f, 0.6f), new(0.8f, 0.04f, 0.8f), brass, 0.01f);
        // Pitched by -90 degrees, so that the smoke rises. It starts above the vent's top at y =
        // 0.04, in an area of 0.5 that stays within the vent's 0.8. Its alpha ends at 0, so puffs
        // fade away and don't vanish suddenly.
        var smoke = new SceneObject("Smoke", room) { Position = new Vector3(-5.2f, 0.1f, 0.6f), LocalAngles = new Vector3(-90, 0, 0) };
        smoke.Add<ParticleSystem>(system =>
        {
            (system.Rate, system.Lifetime, system.Speed, system.Spread, system.Area) = (14, new(2.5f, 4), new(0.4f, 0.7f), 8, new(0.5f, 0.5f, 0));
            (system.StartSize, system.EndSize) = (0.3f, 1.3f);
            (system.StartColour, system.EndColour) = (Hex("B4C2C4").WithAlpha(0.16f), Hex("B4C2C4").WithAlpha(0));
            system.Material = new Material("Smoke") { Shading = Shading.Decal };
        });
    }

    /// <summary>
    /// Fits a wall on the left side: glow and light are shifted towards positive X, into the room.
    /// </summary>
    private void Sconce(Vector3 at)
    {
        Box("Sconce", at, new(0.08f, 0.5f, 0.16f), brass, 0.02f);
        // The glow is 0.04 taller than the brass and reaches 0.015 further out, so it shows as a
        // lit edge above and below and a band in front.
        Box("Sconce glow", at + new Vector3(0.03f, 0, 0), new(0.05f, 0.54f, 0.08f), warmGlow);
        var lamp = new SceneObject("Sconce light", room) { Position = at + new Vector3(0.25f, 0, 0) };
        lamp.Add<Light>(light => (light.Colour, light.Intensity, light.Range, light.IsFixed) = (warm, 0.8f, 5, true));
    }

    private void Probe(Vector3 at, Vector3 size) =>
        new SceneObject("Probe", room) { Position = at }.Add<ReflectionProbe>(probe => probe.Size = size);

    /// <summary>
    /// A bevel of 0 takes the plain box, which needs no rounded edges.
    /// </summary>
    private void Box(string name, Vector3 at, Vector3 size, Material material, float bevel = 0) =>
        Fixed(name, bevel > 0 ? Shapes.BevelledBox(size, bevel) : Shapes.Box(size), at, material);

    /// <summary>
    /// Moving adds the renderer in every case, so looking it up can't give null here.
    /// </summary>
    private void Fixed(string name, Mesh mesh, Vector3 at, Material material) =>
        Moving(name, mesh, at, material).Get<MeshRenderer>()!.IsFixed = true;

    /// <summary>
    /// Returns the object so that the caller can turn it; despite the name nothing here sets it in
    /// motion, it is merely not marked as fixed.
    /// </summary>
    private SceneObject Moving(string name, Mesh mesh, Vector3 at, Material material)
    {
        var made = new SceneObject(name, room) { Position = at };
        made.Add<MeshRenderer>(renderer => (renderer.Mesh, renderer.Material) = (mesh, material));
        return made;
    }

    private static Texture Stripes()
    {
        const int side = 64;
        var pixels = new byte[side * side * 4];
        // Column plus row, modulo 16, gives slanting bands 8 pixels wide: column 3 in row 4 gives
        // 7 and is filled, column 4 gives 8 and is empty. All four bytes get the same value, so
        // the gaps are transparent too. As 64 is a multiple of 16, the pattern repeats without a
        // seam.
        for (var i = 0; i < side * side; i++)
            pixels.AsSpan(i * 4, 4).Fill((byte)((i % side + i / side) % 16 < 8 ? 255 : 0));
        return new Texture(side, side, pixels);
    }

    private static Material Paint(string name, string colour, float smoothness) =>
        new(name) { Colour = Hex(colour), Smoothness = smoothness };

    /// <summary>
    /// The surface itself is nearly black, so its look comes from the emission. A strength above 1
    /// makes it brighter than the plain colour.
    /// </summary>
    private static Material Glow(string name, Colour light, float strength) =>
        new(name) { Colour = Hex("202020"), Emission = light * strength };

    /// <summary>
    /// Throws if the digits can't be read as a colour, so a slip in one of the constants shows as
    /// soon as it is used.
    /// </summary>
    private static Colour Hex(string digits) => Colour.FromHex(digits)!.Value;
}
