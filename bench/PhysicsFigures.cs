/*
 * Times one world of 5,000 boxes without bodies of their own, first with a single falling body,
 * then with a moving capsule, rays and 200 resting bodies. The figures share that world, so what
 * one leaves in it weighs on the next, and their order matters. Level and rays draw from one
 * generator with seed 1, so one more number drawn while building also moves the rays.
 */
namespace Velorn.Bench;

/// <summary>What physics costs in a large level.</summary>
internal static class PhysicsFigures
{
    public static void Take()
    {
        using var world = new World();
        var random = new Random(1);
        world.Scenes.Add("Boxes", () => new Boxes(random));
        world.Scenes.Load("Boxes");
        for (var i = 0; i < 5; i++)
            world.Advance(0.02f);
        var first = Box(new(0, 20, 0), Vector3.One);
        first.Add<RigidBody>();
        // A warm-up would use up the first frame with a body, which is the one wanted here.
        Figures.Print("first body in 5,000 boxes, frame", Figures.Milliseconds(() => world.Advance(0.02f), runs: 1, warmUp: 0), "ms",
            "under 16 ms");
        first.DestroyNow();
        var player = new SceneObject("Player") { Position = new(0, 4, 0) };
        var capsule = player.Add<CharacterCapsule>();
        world.Advance(0.02f);

        var frame = 0;
        void Move()
        {
            // Round in circles through all that stands about.
            var angle = frame++ * 0.01f;
            // At 5.5 m/s and 0.01 rad a call, an unhindered round takes about 628 calls and has a
            // radius of about 9 m.
            capsule.Move(new Vector3(MathF.Sin(angle) * 5.5f, -1.2f, MathF.Cos(angle) * 5.5f) / 60f);
        }
        void Moves()
        {
            for (var i = 0; i < 100; i++)
                Move();
        }
        // A run is 100 moves, so milliseconds times 1,000 and divided by 100 are microseconds a
        // move: 0.3 ms give 3 us.
        Figures.Print("capsule move in 5,000 boxes", Figures.Milliseconds(Moves, warmUp: 500) * 10, "us", "under 50 us");
        Figures.Print("capsule move, allocation", Figures.Bytes(Move), "bytes", "0");

        var rays = new (Vector3 From, Vector3 Way)[200];
        for (var i = 0; i < rays.Length; i++)
        {
            var angle = random.NextSingle() * MathF.Tau;
            rays[i] = (new(random.NextSingle() * 80 - 40, 1.7f, random.NextSingle() * 80 - 40),
                new(MathF.Sin(angle), random.NextSingle() * 0.1f, MathF.Cos(angle)));
        }
        void Rays()
        {
            foreach (var (from, way) in rays)
                world.Physics.RayCast(from, way, 100, out _);
        }
        Figures.Print("200 rays of 100 m in 5,000 boxes", Figures.Milliseconds(Rays, warmUp: 1000), "ms", "under 0.5 ms");
        Figures.Print("200 rays, allocation", Figures.Bytes(Rays), "bytes", "0");

        void Step() => world.Advance(0.02f);
        // Taken before the 200 bodies exist, as it is subtracted below to leave only what they
        // add.
        var before = Figures.Milliseconds(Step, warmUp: 1000);
        // 20 by 10 places, 4 m and 8 m apart: i = 57 gives x = 28, z = -24. Undersides start at
        // 5.5 m, above the level's tallest boxes of 3.2 m.
        for (var i = 0; i < 200; i++)
            Box(new(i % 20 * 4 - 40, 6, i / 20 * 8 - 40), Vector3.One).Add<RigidBody>();
        // 10 seconds to fall and settle, so that the figures below meet bodies at rest.
        for (var i = 0; i < 500; i++)
            Step();
        Figures.Print("200 bodies at rest, frame", Figures.Milliseconds(Step, warmUp: 1000) - before, "ms more", "next to nothing");
        Figures.Print("200 bodies at rest, allocation", Figures.Bytes(Step), "bytes", "0");
        Figures.Print("bodies still awake", world.All<RigidBody>().Count(body => !body.IsAsleep), "", "0");
    }

    private sealed class Boxes(Random random) : Scene
    {
        /// <summary>
        /// Tile centres run from -49 to 49 and their tops lie at y = 0, so a box placed half its
        /// height up stands on them.
        /// </summary>
        public override void Build(World world)
        {
            // Floors of tiles, and walls, steps and crates on them: 5,000 boxes over 100 by 100 metres.
            for (var i = 0; i < 2500; i++)
                Box(new((i % 50 - 25) * 2 + 1, -0.5f, (i / 50 - 25) * 2 + 1), new(2, 1, 2));
            for (var i = 0; i < 2500; i++)
            {
                var size = new Vector3(0.2f + random.NextSingle() * 2, 0.2f + random.NextSingle() * 3, 0.2f + random.NextSingle() * 2);
                var place = new Vector3(random.NextSingle() * 100 - 50, size.Y / 2, random.NextSingle() * 100 - 50);
                Box(place, size).LocalAngles = new(0, random.Next(8) * 45, 0);
            }
        }
    }

    private static SceneObject Box(Vector3 at, Vector3 size)
    {
        var box = new SceneObject("Box") { Position = at };
        box.Add<BoxCollider>(collider => collider.Size = size);
        return box;
    }
}
