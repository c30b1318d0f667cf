namespace Velorn.Scenes;

/// <summary>
/// A test course for the player's movement: parallel lanes, each walked along z from
/// <see cref="Start"/>. Numbers in the names are metres or degrees.
/// </summary>
public sealed class MovementCourse : Scene
{
    public const float Flat = 0, Stairs = 10, Ramps = 20, Gaps = 30, Crates = 40, Tower = 50, Tunnel = 60;
    public const float StepHeight = 0.2f, StepDepth = 0.35f;
    public const int Steps = 10;

    private const float LaneWidth = 6;

    /// <summary>Where the player stands at the beginning of a lane.</summary>
    public static Vector3 Start(float lane) => new(lane, PlayerTemplate.Height / 2 + 0.05f, 0);

    public override void Build(World world)
    {
        new SceneObject("Utils").Add<Utils>();
        new SceneObject("GUI").Add<GUIController>();
        new SceneObject("Sun") { LocalRotation = Angles.FromEuler(50, -30, 0) }.Add<Light>(light =>
        {
            light.Kind = LightKind.Directional;
            (light.Colour, light.Intensity) = (Palette.Hex("FFE9CF"), 0.5f);
        });
        var air = world.Stage.Surroundings;
        (air.Ambient, air.FogColour, air.FogDensity) = (Palette.Hex("2A363D"), Palette.Hex("5C7883"), 0.004f);
        air.Sky = new Material("Sky") { Shading = Shading.Sky, Colour = Palette.Hex("2E5468"), Emission = Palette.Hex("5C7883") };

        foreach (var lane in new[] { Flat, Stairs, Ramps, Crates, Tower, Tunnel })
            Block("Floor", new Vector3(lane, -0.5f, 20), new Vector3(LaneWidth, 1, 50), Palette.Teal);
        // The jetpack helps out of the pit.
        Block("Bottom", new Vector3(30, -4.5f, 20), new Vector3(100, 1, 80), Palette.DarkTeal);
        BuildWall();
        BuildStairs();
        BuildRamps();
        BuildGaps();
        BuildCrates();
        BuildTower();
        BuildTunnel();

        PlayerTemplate.Build(world, Start(Flat), player =>
        {
            player.belongings.HasJetPack = true;
            player.guiController = world.First<GUIController>();
        });
    }

    private static void BuildWall() =>
        Block("Wall", new Vector3(Flat, 1.5f, 40), new Vector3(LaneWidth, 3, 0.5f), Palette.Bone);

    private static void BuildStairs()
    {
        var top = Steps * StepHeight;
        for (var i = 0; i < Steps; i++)
        {
            var height = (i + 1) * StepHeight;
            var size = new Vector3(LaneWidth, height, StepDepth);
            Block("Step", new Vector3(Stairs, height / 2, 5 + i * StepDepth), size, Palette.Bone);
            Block("Step", new Vector3(Stairs, height / 2, 19 - i * StepDepth), size, Palette.Bone);
        }
        var from = 5 + (Steps - 0.5f) * StepDepth;
        var to = 19 - (Steps - 0.5f) * StepDepth;
        Block("Landing", new Vector3(Stairs, top / 2, (from + to) / 2), new Vector3(LaneWidth, top, to - from), Palette.Teal);
    }

    /// <summary>Up and down again, 20 degrees on one side of the lane and 35 on the other.</summary>
    private static void BuildRamps()
    {
        foreach (var (side, degrees) in new[] { (-1.5f, 20f), (1.5f, 35f) })
        {
            var slope = degrees * Angles.ToRadians;
            const float length = 6;
            var (rise, run) = (MathF.Sin(slope) * length, MathF.Cos(slope) * length);
            foreach (var direction in new[] { 1, -1 })
            {
                var ramp = Block($"Ramp{degrees}", Vector3.Zero, new Vector3(3, 0.5f, length), Palette.Bone);
                ramp.LocalRotation = Angles.FromEuler(-degrees * direction, 0, 0);
                // The upper face starts at the floor and ends at the top.
                var middle = new Vector3(Ramps + side, rise / 2, direction > 0 ? 5 + run / 2 : 9 + run * 1.5f);
                ramp.Position = middle - ramp.Up * 0.25f;
            }
            Block("Top", new Vector3(Ramps + side, rise - 0.25f, 7 + run), new Vector3(3, 0.5f, 4), Palette.Teal);
        }
    }

    private static void BuildGaps()
    {
        var from = -5f;
        foreach (var gap in new[] { 2f, 3f, 3.5f })
        {
            var length = from < 0 ? 10 : 6;
            Block("Slab", new Vector3(Gaps, -0.5f, from + length / 2f), new Vector3(LaneWidth, 1, length), Palette.Teal);
            from += length + gap;
        }
        Block("Slab", new Vector3(Gaps, -0.5f, from + 3), new Vector3(LaneWidth, 1, 6), Palette.Teal);
    }

    private static void BuildCrates()
    {
        var at = 6f;
        foreach (var height in new[] { 0.25f, 0.6f, 0.9f })
        {
            Block($"Crate{height}", new Vector3(Crates, height / 2, at), new Vector3(2, height, 2), Palette.Bone);
            at += 6;
        }
    }

    private static void BuildTower() =>
        Block("Tower", new Vector3(Tower, 5, 12), new Vector3(LaneWidth, 10, 8), Palette.Teal);

    private static void BuildTunnel() =>
        Block("Ceiling", new Vector3(Tunnel, 3, 15), new Vector3(LaneWidth, 1, 14), Palette.Bone);

    private static SceneObject Block(string name, Vector3 centre, Vector3 size, Material material)
    {
        var block = new SceneObject(name) { Position = centre };
        block.Add<BoxCollider>(box => box.Size = size);
        block.Add<MeshRenderer>(shape =>
        {
            (shape.Mesh, shape.Material) = (Shapes.BevelledBox(size), material);
            shape.IsFixed = true;
        });
        return block;
    }
}
