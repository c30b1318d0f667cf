/*
 * Finds the player's limits by trial. For each figure, Limit halves a span of lengths and asks
 * Reaches, which moves the target block and lets the player run and jump with fed keys until he
 * stands on it or the tries run out. One world serves all trials, so each try puts the player back
 * and lets go of the keys.
 */
using Velorn.Scenes;

namespace Velorn.Bench;

/// <summary>How far the player comes. The rooms are built to these lengths, so they must not drift.</summary>
internal static class ReachFigures
{
    private const float Frame = 1 / 60f;
    private const float Soles = PlayerTemplate.Height / 2;

    public static void Take()
    {
        using var world = GameWorld.Open(new Leap(), frames: 60);
        Print("highest ledge from the floor", "1.4", Limit(0.5f, 3, height => Reaches(world, 0, height)));
        Print("widest gap, level", "5.25", Limit(2, 9, gap => Reaches(world, gap, 0)));
        Print("widest gap, 0.8 m up", "4.5", Limit(1, 9, gap => Reaches(world, gap, 0.8f)));
        Print("widest gap, 2 m down", "6", Limit(2, 10, gap => Reaches(world, gap, -2)));
        Print("widest flight", "27", Limit(10, 40, gap => Reaches(world, gap, 0, flies: true)));
        Print("highest flight", "12.5", Limit(5, 20, height => Reaches(world, 0, height, flies: true)));
    }

    private static void Print(string name, string asked, float metres) =>
        Figures.Print(name, metres, "m", $"about {asked} m");

    /// <summary>
    /// Halves the span until it is at most 0.01 m wide. The first bound must be within reach and
    /// the second beyond it, as neither is tried. From 0.5 to 3 it tries 1.75, then 1.125 if that
    /// failed, and ends after 8 tries.
    /// </summary>
    private static float Limit(float possible, float impossible, Func<float, bool> succeeds)
    {
        while (impossible - possible > 0.01f)
        {
            var middle = (possible + impossible) / 2;
            if (succeeds(middle))
                possible = middle;
            else
                impossible = middle;
        }
        return possible;
    }

    /// <summary>Runs up to the edge at z = 0 and jumps, each time a frame later, until one jump arrives.</summary>
    private static bool Reaches(World world, float gap, float height, bool flies = false)
    {
        var player = Controls.Instance!;
        player.belongings.HasJetPack = flies;
        // Blocks are 20 m high and deep, so the target's top lies at height and its near edge at
        // gap: a gap of 5 and a height of 0.8 give the centre (0, -9.2, 15).
        world.Find("Target")!.Position = new Vector3(0, height - 10, gap + 10);
        for (var jump = 30; jump <= 70; jump += flies ? 8 : 1)
        {
            player.Object.Position = new Vector3(0, Soles + 0.01f, -5);
            Pass(world, flies ? 8 : 0.3f);
            world.Input.Feed.Press(Key.W);
            for (var frame = 0; frame < (flies ? 420 : 130); frame++)
            {
                if (frame == jump)
                    world.Input.Feed.Press(Key.Space);
                // Even the latest jump lets go before the loop ends, at 75 of 130 frames or 400 of
                // 420, so Space is not still down in the next try.
                if (frame == jump + (flies ? 330 : 5))
                    world.Input.Feed.Release(Key.Space);
                world.Advance(Frame);
            }
            world.Input.Feed.Release(Key.W);
            Pass(world, 0.2f);
            // His centre must be past the edge and within 5 cm of standing height, so a fall into
            // the gap does not count.
            if (player.Object.Position.Z > gap && MathF.Abs(player.Object.Position.Y - Soles - height) < 0.05f)
                return true;
        }
        return false;
    }

    private static void Pass(World world, float seconds)
    {
        for (var left = seconds; left > 0; left -= Frame)
            world.Advance(Frame);
    }

    private sealed class Leap : Scene
    {
        public override void Build(World world)
        {
            new SceneObject("Utils").Add<Utils>();
            new SceneObject("GUI").Add<GUIController>();
            Block("Start", new Vector3(0, -10, -10));
            Block("Target", new Vector3(0, -10, 60));
            PlayerTemplate.Build(world, new Vector3(0, Soles, -5), player => player.guiController = world.First<GUIController>());
        }

        private static void Block(string name, Vector3 centre) =>
            new SceneObject(name) { Position = centre }.Add<BoxCollider>(box => box.Size = new Vector3(8, 20, 20));
    }
}
