/*
 * Exercises the physics of a World: ray, box and capsule queries, rigid bodies, and the trigger
 * and contact hooks of components. A test places objects with Box and Cube, moves time on with Run
 * or world.Advance, then compares positions, hits or what a Listener wrote down. The objects are
 * not handed to the world by the helpers, yet its queries find them, so the world has to exist
 * before any object is made. xUnit builds a new instance of the class for each test, which gives
 * each its own world, and Dispose fails a test that left errors in the log.
 */
namespace Velorn.Engine.Tests;

/// <summary>Queries, bodies, and who is told of what touches what.</summary>
public sealed class PhysicsTests : IDisposable
{
    private readonly World world = new();

    /// <summary>
    /// The world field is initialised before this body runs, so whatever its creation logged is
    /// cleared too and does not count against the test.
    /// </summary>
    public PhysicsTests() => Log.Clear();

    public void Dispose()
    {
        // The world goes first, so that errors logged while it is torn down are still counted
        // below.
        world.Dispose();
        Assert.Equal(0, Log.ErrorCount);
    }

    private static SceneObject Box(string name, Vector3 at, Vector3 size, bool isTrigger = false)
    {
        var made = new SceneObject(name) { Position = at };
        made.Add<BoxCollider>(box =>
        {
            box.Size = size;
            box.IsTrigger = isTrigger;
        });
        return made;
    }

    /// <summary>
    /// A cube with sides of 1 that falls. Its position is its middle, so at rest it stands 0.5
    /// above whatever carries it; many expected heights below rest on that.
    /// </summary>
    private static SceneObject Cube(string name, Vector3 at)
    {
        var cube = Box(name, at, Vector3.One);
        cube.Add<RigidBody>();
        return cube;
    }

    /// <summary>
    /// Advances in frames of 1/60 s, so Run(0.1f) takes about 6. The sum of floats may round to one
    /// frame more, which is why checks after it allow some tolerance.
    /// </summary>
    private void Run(float seconds)
    {
        for (var t = 0f; t < seconds; t += 1 / 60f)
            world.Advance(1 / 60f);
    }

    /// <summary>Writes down what it is told.</summary>
    private sealed class Listener : Component
    {
        /// <summary>
        /// Kept in the order of the calls, so a test can check the sequence as well as the content.
        /// Stays are only counted, as they come again and again while a touch lasts.
        /// </summary>
        public readonly List<string> Heard = [];
        public int Stays;
        public Contact LastContact;

        protected internal override void OnTriggerEnter(Collider other) => Heard.Add("in " + other.Object.Name);
        protected internal override void OnTriggerStay(Collider other) => Stays++;
        protected internal override void OnTriggerExit(Collider other) => Heard.Add("out " + other.Object.Name);

        protected internal override void OnContactEnter(Contact contact)
        {
            Heard.Add("touch " + contact.Object.Name);
            LastContact = contact;
        }

        protected internal override void OnContactExit(Contact contact) => Heard.Add("leave " + contact.Object.Name);
    }

    [Fact]
    public void A_ray_meets_the_first_collider_of_its_mask()
    {
        var glass = Layers.Define("Glass");
        Box("Near", new(0, 0, 5), Vector3.One).Layer = glass;
        var far = Box("Far", new(0, 0, 10), new(4, 4, 2));
        Box("Zone", new(0, 0, 7), Vector3.One, isTrigger: true);

        // The direction has length 3, yet the distance comes back in world units: the near face
        // lies at 5 - 0.5 = 4.5.
        Assert.True(world.Physics.RayCast(Vector3.Zero, new(0, 0, 3), 100, out var hit, hitTriggers: false));
        Assert.Equal("Near", hit.Object.Name);
        Assert.Equal(4.5f, hit.Distance, 0.001f);

        // A layer is a bit position in the mask, so this leaves out Glass alone. Triggers are met
        // unless refused, and the zone's face at 6.5 comes before Far's at 9.
        Assert.True(world.Physics.RayCast(Vector3.Zero, Vector3.UnitZ, 100, out hit, ~(1 << glass)));
        Assert.Equal("Zone", hit.Object.Name);

        Assert.True(world.Physics.RayCast(Vector3.Zero, Vector3.UnitZ, 100, out hit, ~(1 << glass), hitTriggers: false));
        Assert.Same(far.Get<BoxCollider>(), hit.Collider);
        Assert.Equal(new Vector3(0, 0, 9), hit.Point);
        Assert.Equal(-Vector3.UnitZ, hit.Normal);

        // The reach of 4 ends before the nearest face at 4.5.
        Assert.False(world.Physics.RayCast(Vector3.Zero, Vector3.UnitZ, 4));
        Assert.False(world.Physics.RayCast(Vector3.Zero, Vector3.UnitX, 100));
    }

    [Fact]
    public void A_ray_meets_turned_scaled_round_and_meshed_shapes()
    {
        // Scaled to 2 by 2 and turned by 45 degrees, it shows the ray an upright edge, half a
        // diagonal before its middle: 5 - √2, about 3.59.
        var turned = Box("Turned", new(0, 0, 5), Vector3.One);
        turned.LocalScale = new(2, 1, 2);
        turned.LocalAngles = new(0, 45, 0);
        // With radius 1, a ray 0.6 above the middle meets the ball √(1 - 0.36) = 0.8 before its
        // centre, at 4.2.
        var ball = new SceneObject("Ball") { Position = new(10, 0, 5) };
        ball.Add<SphereCollider>(sphere => sphere.Radius = 1);
        var slab = new SceneObject("Slab") { Position = new(30, 0, 5), LocalScale = new(2, 2, 2) };
        // The order of the corners decides which side is solid: (b - a) × (c - a) points to -Z
        // here, against the rays. The scale of 2 stretches the face to 2 on each side of x = 30,
        // so 31.9 still hits.
        slab.Add<MeshCollider>(mesh => mesh.Mesh = new CollisionMesh(
            [new(-1, -1, 0), new(-1, 1, 0), new(1, 1, 0), new(1, -1, 0)], [0, 1, 2, 0, 2, 3]));

        (float X, float Y, float Distance)[] expected =
            [(0, 0, 5 - MathF.Sqrt(2)), (10, 0, 4), (10, 0.6f, 4.2f), (31.9f, -1.9f, 5)];
        foreach (var (x, y, distance) in expected)
        {
            Assert.True(world.Physics.RayCast(new(x, y, 0), Vector3.UnitZ, 100, out var hit), $"{x}, {y}");
            // As an int, the 3 means decimal places. The float in other checks, such as 0.001f, is
            // a tolerance.
            Assert.Equal(distance, hit.Distance, 3);
            Assert.True(Vector3.Dot(hit.Normal, Vector3.UnitZ) < 0);
        }
        // From behind a face lets rays through.
        Assert.False(world.Physics.RayCast(new(30, 0, 10), -Vector3.UnitZ, 100));
    }

    [Fact]
    public void No_ray_slips_through_the_joint_of_two_tiles()
    {
        // Both ways along each axis, and with both zeros across it; boxes and the faces of meshes.
        var sides = new[] { 1f, 1.1f, 0.7f, 1.3f };
        // Faces up at a height of 0.5, level with the top of a box of height 1, so both kinds of
        // tile expect the same distance.
        var plate = new CollisionMesh(
            [new(-0.5f, 0.5f, -0.5f), new(-0.5f, 0.5f, 0.5f), new(0.5f, 0.5f, 0.5f), new(0.5f, 0.5f, -0.5f)], [0, 1, 2, 0, 2, 3]);
        foreach (var turn in new Vector3[] { new(0, 0, 0), new(0, 0, 90), new(90, 0, 0), new(180, 0, 0) })
        {
            var wall = new SceneObject("Wall");
            var joints = new List<float>();
            // Starting far from zero with sides such as 1.1 and 0.7 makes the sums round, so the
            // edges computed for two neighbours need not agree to the last bit.
            var at = 30f;
            for (var i = 0; i < 200; i++)
            {
                var side = sides[i % 4];
                var tile = Box("Tile", new(at + side / 2, 0, 0), new(side, 1, 4));
                tile.SetParent(wall);
                // Boxes cover z from -2 to 2 and plates from 4 to 8. A ray at z = 0 therefore
                // tests boxes alone, and one at z = 6 plates alone.
                var mesh = new SceneObject("Plate", wall) { Position = new(at + side / 2, 0, 6), LocalScale = new(side, 1, 4) };
                mesh.Add<MeshCollider>(made => made.Mesh = plate);
                at += side;
                joints.Add(at);
            }
            // Turned only after the tiles are placed, since their positions were given in world
            // space while the wall still stood unturned at the origin.
            wall.LocalAngles = turn;
            // The last entry is the outer edge of the row, with no tile beyond it.
            foreach (var joint in joints.SkipLast(1))
            {
                foreach (var z in new[] { 0f, 6f })
                {
                    // Rounding removes the small remains of the rotation, so the ray runs exactly
                    // along an axis and its other two parts are true zeros.
                    var down = Vector3.Round(wall.DirectionToWorld(-Vector3.UnitY));
                    // A zero of either sign equals 0, so both become negative zero. Dividing by it
                    // gives the opposite infinity from dividing by positive zero, which is where
                    // slab tests can go astray.
                    var zeros = new Vector3(down.X == 0 ? -0f : down.X, down.Y == 0 ? -0f : down.Y, down.Z == 0 ? -0f : down.Z);
                    foreach (var way in new[] { Vector3.Abs(down) * (down.X + down.Y + down.Z), zeros })
                    {
                        Assert.True(world.Physics.RayCast(wall.ToWorld(new(joint, 3, z)), way, 9, out var hit), $"{turn} {joint} {z}");
                        Assert.Equal(2.5f, hit.Distance, 0.001f);
                    }
                }
            }
            // Gone at once, so that the rays of the next turn cannot meet tiles of this one.
            wall.DestroyNow();
        }
    }

    [Fact]
    public void What_holds_the_start_of_a_ray_or_cast_is_not_met()
    {
        Box("Around", Vector3.Zero, new(2, 2, 2));
        var ball = new SceneObject("Ball around");
        ball.Add<SphereCollider>(sphere => sphere.Radius = 1);
        Box("Floor", new(0, -5, 0), new(10, 1, 10));
        Assert.True(world.Physics.RayCast(Vector3.Zero, -Vector3.UnitY, 100, out var hit));
        Assert.Equal("Floor", hit.Object.Name);
        // The floor's top is at -4.5 and the cast box reaches 0.02 below its middle, hence 4.48.
        Assert.True(world.Physics.BoxCast(Vector3.Zero, new(0.3f, 0.02f, 0.3f), Quaternion.Identity, -Vector3.UnitY, 9, out hit));
        Assert.Equal("Floor", hit.Object.Name);
        Assert.Equal(4.48f, hit.Distance, 3);
        // The two points are the ends of the capsule's axis. It reaches up to 1.5, out of the
        // surrounding box, so overlapping at the start is enough for a collider to be passed over.
        // Its lowest point is at -0.5, which leaves 4 to the floor.
        Assert.True(world.Physics.CapsuleCast(Vector3.Zero, Vector3.UnitY, 0.5f, -Vector3.UnitY, 9, out hit));
        Assert.Equal("Floor", hit.Object.Name);
        Assert.Equal(4f, hit.Distance, 3);
    }

    /// <summary>
    /// The world is never advanced here, so the queries themselves must pick up each change: a
    /// moved parent, a new size, a collider or object switched off and on, and a destroyed object.
    /// </summary>
    [Fact]
    public void Queries_see_changes_of_the_same_frame()
    {
        var parent = new SceneObject("Parent");
        var box = Box("Box", new(0, 0, 5), Vector3.One);
        box.SetParent(parent);
        bool IsHit(float x) => world.Physics.RayCast(new(x, 0, 0), Vector3.UnitZ, 100);

        Assert.True(IsHit(0));
        parent.Position = new(10, 0, 0);
        Assert.False(IsHit(0));
        Assert.True(IsHit(10));
        // Four wide around x = 10 reaches to 12, so 11.9 hits only if the new size has been
        // noticed.
        box.Get<BoxCollider>()!.Size = new(4, 1, 1);
        Assert.True(IsHit(11.9f));
        box.Get<BoxCollider>()!.Enabled = false;
        Assert.False(IsHit(10));
        box.Get<BoxCollider>()!.Enabled = true;
        parent.SetActive(false);
        Assert.False(IsHit(10));
        parent.SetActive(true);
        Assert.True(IsHit(10));
        box.DestroyNow();
        Assert.False(IsHit(10));
    }

    [Fact]
    public void Rays_through_thousands_of_boxes_agree_with_testing_each_one()
    {
        // The fixed seed gives the same boxes and rays on every run, so a failure can be repeated.
        var random = new Random(5);
        Vector3 Somewhere(float size) => new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle()) * size;
        var all = new List<BoxCollider>();
        for (var i = 0; i < 2000; i++)
        {
            var box = Box($"Box {i}", Somewhere(60), Somewhere(3) + new Vector3(0.1f));
            box.LocalAngles = Somewhere(360);
            all.Add(box.Get<BoxCollider>()!);
            // Queries in between make the world take up the boxes in small groups, not all 2000 at
            // once.
            if (i % 7 == 0)
                world.Physics.RayCast(Vector3.Zero, Vector3.UnitX, 1);
        }
        for (var i = 0; i < 300; i++)
            all[random.Next(all.Count)].Object.Position = Somewhere(60);
        // The colliders are asked directly before the world is, so the moves above are brought in
        // here and not left to the world's own query.
        world.Physics.CatchUp();
        for (var i = 0; i < 300; i++)
        {
            var origin = Somewhere(60);
            var direction = Vector3.Normalize(Somewhere(2) - Vector3.One);
            // The plain answer to compare with: ask all the boxes in turn and keep the nearest
            // hit. Only distances are compared, so it does not matter which of two boxes at the
            // same distance is reported.
            var nearest = all.Select(box => (box, IsHit: box.RayCast(origin, direction, 100, out var distance, out _), distance))
                .Where(candidate => candidate.IsHit).OrderBy(candidate => candidate.distance).ToArray();
            Assert.Equal(nearest.Length > 0, world.Physics.RayCast(origin, direction, 100, out var hit));
            if (nearest.Length > 0)
                Assert.Equal(nearest[0].distance, hit.Distance, 0.001f);
        }
    }

    [Fact]
    public void Boxes_overlap_and_cast_as_they_are_turned()
    {
        // Spans x from 1 to 2. A box with half size 0.99 stops short of it unturned, but turned by
        // 45 degrees its edge reaches 0.99 × √2, about 1.4.
        var pillar = Box("Pillar", new(1.5f, 0, 0), new(1, 10, 1));
        var half = new Vector3(1, 1, 1);
        var turn = Angles.FromEuler(0, 45, 0);
        Assert.False(world.Physics.BoxOverlaps(Vector3.Zero, half * 0.99f, Quaternion.Identity));
        Assert.True(world.Physics.BoxOverlaps(Vector3.Zero, half * 0.99f, turn));
        Assert.False(world.Physics.BoxOverlaps(Vector3.Zero, half * 0.99f, turn, 1 << Layers.IgnoreRaycast));
        Span<Collider> found = new Collider[4];
        // Returns how many were found and fills the span from its start.
        Assert.Equal(1, world.Physics.BoxOverlaps(Vector3.Zero, half, turn, found));
        Assert.Same(pillar.Get<BoxCollider>(), found[0]);
        Assert.Equal(new Vector3(1, 2, 0), found[0].ClosestPoint(new(0, 2, 0)));

        // The pillar's face is 6 away from the start and the turned box leads with an edge √2
        // ahead of its middle, so it travels about 4.59.
        Assert.True(world.Physics.BoxCast(new(-5, 0, 0), half, turn, Vector3.UnitX, 10, out var hit));
        Assert.Equal(6 - MathF.Sqrt(2), hit.Distance, 3);
        Assert.Equal(1f, hit.Point.X, 3);
        // The box reaches 0.7 × √2, about 0.99, to the side. At z = 2 that leaves 1.01, clear of
        // the pillar's side at 0.5.
        Assert.False(world.Physics.BoxCast(new(-5, 0, 2), half * 0.7f, turn, Vector3.UnitX, 10, out _));
    }

    [Fact]
    public void Bodies_fall_stack_and_come_to_rest()
    {
        Box("Floor", new(0, -0.5f, 0), new(20, 1, 20));
        // The cubes start with gaps of 0.1, so they must land on each other and settle before they
        // can sleep.
        var cubes = Enumerable.Range(0, 4).Select(i => Cube($"Cube {i}", new(0, 0.6f + i * 1.1f, 0))).ToArray();
        Run(4);
        for (var i = 0; i < 4; i++)
        {
            Assert.Equal(0.5f + i, cubes[i].Position.Y, 0.04f);
            Assert.Equal(0, cubes[i].Position.X, 0.05f);
            Assert.True(cubes[i].Get<RigidBody>()!.IsAsleep);
        }
        // Pulled out from below, it lets the others fall.
        cubes[0].Position = new(5, 3, 0);
        Run(2);
        Assert.Equal(0.5f, cubes[1].Position.Y, 0.03f);
        Assert.Equal(0.5f, cubes[0].Position.Y, 0.03f);
        Assert.Equal(5f, cubes[0].Position.X, 0.05f);
    }

    [Fact]
    public void A_body_lands_on_what_came_or_moved_while_there_was_none()
    {
        var moved = Box("Moved", new(0, -0.5f, 0), new(4, 1, 4));
        // Once this cube is gone, the world runs without any body. The next changes happen in that
        // time and must not be lost for the bodies that come later.
        Cube("First", new(0, 0.5f, 0)).Destroy(0.1f);
        Run(0.3f);
        // The top is now at 2, so the cube dropped on it later rests at 2.5.
        moved.Position = new(0, 1.5f, 0);
        Box("New", new(9, -0.5f, 0), new(4, 1, 4));
        Run(0.1f);
        var onMoved = Cube("On moved", new(0, 3, 0));
        var onNew = Cube("On new", new(9, 1, 0));
        Run(2);
        Assert.Equal(2.5f, onMoved.Position.Y, 0.03f);
        Assert.Equal(0.5f, onNew.Position.Y, 0.03f);
    }

    [Fact]
    public void Forces_act_as_told()
    {
        var body = Cube("Cube", Vector3.Zero).Get<RigidBody>()!;
        body.UsesGravity = false;
        body.Mass = 2;
        // An impulse changes the velocity at once, without a step: 4 / mass 2 = 2.
        body.AddImpulse(new(4, 0, 0));
        Assert.Equal(new Vector3(2, 0, 0), body.Velocity);
        Run(1);
        Assert.Equal(2f, body.Object.Position.X, 0.05f);
        body.Velocity = Vector3.Zero;
        // Pushing towards +Z at an arm of 0.5 along X gives (0.5, 0, 0) × (0, 0, 1) = (0, -0.5,
        // 0), a spin about -Y. The point's own speed is then 1 / 2 from the push plus the spin's
        // share.
        body.AddImpulseAt(new(0, 0, 1), new Vector3(0.5f, 0, 0) + body.Object.Position);
        Assert.True(body.AngularVelocity.Y < -0.5f);
        Assert.Equal(0.5f - body.AngularVelocity.Y * 0.5f, body.VelocityAt(body.Object.Position + new Vector3(0.5f, 0, 0)).Z, 3);

        body.Velocity = body.AngularVelocity = Vector3.Zero;
        // Unlike an impulse, a force needs time to act: 100 / 2 × 0.02 s = 1.
        body.AddForce(new(0, 100, 0));
        world.Advance(0.02f);
        Assert.Equal(1f, body.Velocity.Y, 0.01f);
        body.Velocity = Vector3.Zero;
        body.AddExplosion(10, body.Object.Position - new Vector3(1.5f, 0, 0), 2);
        Assert.Equal(2.5f, body.Velocity.X, 0.01f);
        body.Velocity = Vector3.Zero;
        // Even the nearest face of the cube is 2.5 away, beyond the radius of 2, so there must be
        // no push at all.
        body.AddExplosion(10, body.Object.Position - new Vector3(3, 0, 0), 2);
        Assert.Equal(0f, body.Velocity.X);

        body.IsKinematic = true;
        body.AddImpulse(Vector3.One);
        Assert.Equal(Vector3.Zero, body.Velocity);
    }

    [Fact]
    public void A_kinematic_body_pushes_and_carries_when_it_is_moved_to_a_place()
    {
        var lift = Box("Lift", new(0, -0.5f, 0), new(4, 1, 4));
        var body = lift.Add<RigidBody>(added => added.IsKinematic = true);
        var cube = Cube("Cube", new(0, 0.5f, 0));
        Run(0.5f);
        for (var i = 1; i <= 100; i++)
        {
            // A target 0.02 further each 0.02 s, to the right and up, is a speed of 1 along both.
            // The cube is moved only by its contact with the lift, so its tolerance is wider.
            body.MoveTo(new(i * 0.02f, -0.5f + i * 0.02f, 0));
            world.Advance(0.02f);
        }
        // The position shown lies between two steps, so one more is needed before the lift is seen
        // at its last target.
        world.Advance(0.02f);
        Assert.Equal(2f, lift.Position.X, 0.001f);
        Assert.Equal(2f, cube.Position.X, 0.15f);
        Assert.Equal(2.5f, cube.Position.Y, 0.05f);
    }

    [Fact]
    public void What_lies_on_a_platform_goes_up_and_down_with_it_and_stays_awake()
    {
        var lift = Box("Lift", new(0, -0.5f, 0), new(4, 1, 4));
        var cube = Cube("Cube", new(0, 0.5f, 0));
        // Long enough for the cube to come to rest, so the lift has to move something that may
        // already sleep.
        Run(3);
        for (var i = 0; i < 240; i++)
        {
            // The lift has no body and is simply put elsewhere each frame. The wave runs through
            // almost a full turn, at up to 60 / 40 = 1.5 units per second both up and down.
            lift.Position = new(0, -0.5f + MathF.Sin(i / 40f), 0);
            world.Advance(1 / 60f);
            Assert.Equal(lift.Position.Y + 1, cube.Position.Y, 0.1f);
        }
        // Losing its support without any movement must let the cube fall as well.
        lift.Get<BoxCollider>()!.Enabled = false;
        Run(1);
        Assert.True(cube.Position.Y < -2);
    }

    [Fact]
    public void A_body_that_is_moved_on_every_step_travels_as_told()
    {
        Box("Belt", new(0, -0.5f, 0), new(20, 1, 4));
        var cube = Cube("Cube", new(-5, 0.5f, 0));
        cube.Add<Conveyed>();
        Run(3);
        Assert.Equal(-2f, cube.Position.X, 0.1f);
        Assert.Equal(0.5f, cube.Position.Y, 0.03f);
    }

    private sealed class Conveyed : Component
    {
        /// <summary>
        /// One unit per second, whatever the length of a step: three seconds lead from -5 to -2.
        /// The body is not kinematic, so gravity and the belt still decide its height.
        /// </summary>
        protected internal override void OnFixedStep() =>
            Get<RigidBody>()!.MoveTo(Object.Position + new Vector3(Time.Delta, 0, 0));
    }

    [Fact]
    public void Loose_meshes_land_on_meshes_and_fast_things_do_not_pass_walls()
    {
        // A floor of two triangles, and a pyramid without any box to help it.
        new SceneObject("Ground").Add<MeshCollider>(mesh => mesh.Mesh = new CollisionMesh(
            [new(-9, 0, -9), new(-9, 0, 9), new(9, 0, 9), new(9, 0, -9)], [0, 1, 2, 0, 2, 3]));
        // The base of the pyramid lies at the object's own height, so resting on the ground means
        // a height of 0.
        var shard = new SceneObject("Shard") { Position = new(0, 1, 0) };
        shard.Add<MeshCollider>(mesh => mesh.Mesh = new CollisionMesh(
            [new(-0.5f, 0, -0.5f), new(0.5f, 0, -0.5f), new(0, 0, 0.5f), new(0, 0.5f, 0)], [0, 1, 2, 0, 3, 1, 1, 3, 2, 2, 3, 0]));
        shard.Add<RigidBody>();

        Box("Wall", new(5, 2, 0), new(0.1f, 4, 4));
        var shot = new SceneObject("Shot") { Position = new(-5, 2, 0) };
        shot.Add<SphereCollider>(ball => ball.Radius = 0.1f);
        // At 150 units per second it covers 2.5 in a frame of 1/60 s, 25 times the thickness of
        // the wall, so checking only where it stands after a move would miss it.
        shot.Add<RigidBody>(body => body.Velocity = new(150, 0, 0));
        Run(2);
        Assert.Equal(0f, shard.Position.Y, 0.03f);
        Assert.True(shot.Position.X < 5);
    }

    [Theory]
    [InlineData("mesh")]
    [InlineData("thin box")]
    public void Small_things_do_not_fall_through_floors(string floor)
    {
        var ground = new SceneObject("Ground");
        if (floor == "mesh")
        {
            ground.Add<MeshCollider>(mesh => mesh.Mesh = new CollisionMesh(
                [new(-50, 0, -50), new(-50, 0, 50), new(50, 0, 50), new(50, 0, -50)], [0, 1, 2, 0, 2, 3]));
        }
        else
        {
            // Lowered by half its thickness, so its top is at 0 like the mesh and both cases share
            // the same limits.
            ground.Add<BoxCollider>(box => (box.Size, box.Centre) = (new(100, 0.02f, 100), new(0, -0.01f, 0)));
        }
        var things = new List<SceneObject>();
        foreach (var size in new[] { 0.05f, 0.1f, 0.3f, 0.6f })
        {
            for (var height = 1; height < 20; height++)
            {
                // The columns are 2 apart and the rows, at z = size × 40, lie at 2, 4, 12 and 24,
                // so the things do not land on each other. Height and angles vary, giving
                // different speeds and corners at impact.
                var thing = Box("Thing", new(height * 2 - 20, height, size * 40), new(size));
                thing.LocalAngles = new(height * 50, height * 80, 0);
                thing.Add<RigidBody>();
                things.Add(thing);
            }
        }
        Run(4);
        // Whatever fell through would be below 0, while even the largest thing rests with its
        // middle at about 0.3.
        Assert.All(things, thing => Assert.InRange(thing.Position.Y, 0, 1));
    }

    /// <summary>
    /// The ball's lowest point falls 3 units, and the return height goes with the square of the
    /// bounciness: 0.8² × 3 = 1.92. It is the same whether floor or ball has the 0.8, so the two
    /// values are neither averaged nor multiplied.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(0.8f, 0, 1.92f)]
    [InlineData(0, 0.8f, 1.92f)]
    public void Bouncy_things_bounce(float floor, float ball, float height)
    {
        Box("Floor", new(0, -0.5f, 0), new(20, 1, 20)).Get<BoxCollider>()!.Bounciness = floor;
        var thing = new SceneObject("Ball") { Position = new(0, 3.3f, 0) };
        thing.Add<SphereCollider>(sphere => (sphere.Radius, sphere.Bounciness) = (0.3f, ball));
        thing.Add<RigidBody>();
        // Falling 3 units takes about 0.78 s under ordinary gravity, so the first landing is over
        // and the loop below sees the rebound, not the drop.
        Run(0.82f);
        var top = 0f;
        for (var i = 0; i < 60; i++)
        {
            world.Advance(1 / 60f);
            top = MathF.Max(top, thing.Position.Y - 0.3f);
        }
        Assert.Equal(height, top, 0.05f);
    }

    [Fact]
    public void A_copy_of_a_body_has_its_own_life()
    {
        Box("Floor", new(0, -0.5f, 0), new(20, 1, 20));
        var cube = Cube("Cube", new(0, 3, 0));
        var child = Box("Child", new(0, 4, 0), new(0.5f, 0.5f, 0.5f));
        child.SetParent(cube);
        // The copy is taken from a body that has already been moving in the world, not from one
        // just made.
        Run(0.1f);
        var copy = cube.Copy();
        copy.Position = new(5, 3, 0);
        Run(0.2f);
        cube.DestroyNow();
        Run(2);
        Assert.Equal(0.5f, copy.Position.Y, 0.03f);
        // The child's collider must belong to the copied body. Were it still tied to the first
        // cube's, destroying that one would break the copy.
        Assert.Same(copy.Get<RigidBody>(), copy.Children[0].Get<BoxCollider>()!.Body);
        Assert.True(world.Physics.RayCast(new(5, 9, 0), -Vector3.UnitY, 20, out var hit));
        // A hit names the object that carries the collider, here the child on top, while its body
        // is the one on the parent.
        Assert.Same(copy.Children[0], hit.Object);
        Assert.Same(copy.Get<RigidBody>(), hit.Body);
    }

    [Fact]
    public void A_body_is_shown_evenly_between_steps_and_its_steps_do_not_depend_on_frames()
    {
        var body = Cube("Cube", Vector3.Zero).Get<RigidBody>()!;
        body.UsesGravity = false;
        body.Velocity = new(10, 0, 0);
        world.Advance(0.05f);
        var last = body.Object.Position.X;
        for (var i = 0; i < 60; i++)
        {
            // These frames are shorter than a step. Without blending between steps the cube would
            // stand still in some frames and jump in others, instead of moving about 0.069 in
            // each.
            world.Advance(1 / 144f);
            Assert.Equal(10 / 144f, body.Object.Position.X - last, 0.002f);
            last = body.Object.Position.X;
        }
    }

    [Fact]
    public void Triggers_tell_both_sides_once_and_notice_teleports()
    {
        var zone = Box("Zone", Vector3.Zero, new(4, 4, 4), isTrigger: true);
        var listener = zone.Add<Listener>();
        // A disabled component is still told: the listener stays off for the whole test and hears
        // everything below.
        listener.Enabled = false;
        Box("Wall", new(0.9f, 0, 0), Vector3.One);
        var hand = new SceneObject("Hand") { Position = new(50, 0, 0) };
        // Carried things are kinematic, with a trigger for a collider, and must be noticed all the same.
        var cube = Cube("Cube", new(10, 0, 0));
        cube.Get<RigidBody>()!.IsKinematic = true;
        cube.Get<BoxCollider>()!.IsTrigger = true;
        var own = cube.Add<Listener>();
        Run(0.1f);
        // The wall stands inside the zone from the start, but neither has a body, so nothing is
        // told.
        Assert.Empty(listener.Heard);

        cube.Position = Vector3.Zero;
        Run(0.2f);
        Assert.Equal(["in Cube"], listener.Heard);
        // The order in which two touches of the same moment are told is not fixed, so they are
        // sorted first.
        Assert.Equal(["in Zone", "in Wall"], own.Heard.OrderByDescending(heard => heard));
        // Told once per step: 0.2 s in steps of 0.02 s makes about 10.
        Assert.InRange(listener.Stays, 8, 12);

        // The local position of zero is kept, so the cube jumps to the hand at x = 50 and leaves
        // the zone without its own position being set.
        cube.SetParent(hand, keepWorldPose: false);
        Run(0.1f);
        Assert.Equal(["in Cube", "out Cube"], listener.Heard);

        cube.SetParent(null);
        cube.Position = Vector3.Zero;
        Run(0.1f);
        cube.Get<BoxCollider>()!.Enabled = false;
        Run(0.1f);
        cube.Get<BoxCollider>()!.Enabled = true;
        Run(0.1f);
        // Switching the collider off ends the touch without an "out", and switching it on again
        // counts as a new entry. Hence two entries in a row.
        Assert.Equal(["in Cube", "out Cube", "in Cube", "in Cube"], listener.Heard);

        // Layer 0 no longer meets itself. Unlike a disabled collider, this does tell the listener
        // that the cube is out.
        world.Physics.IgnoreLayers(0, 0);
        Run(0.1f);
        Assert.Equal("out Cube", listener.Heard[^1]);
    }

    [Fact]
    public void Who_is_put_from_one_volume_into_another_leaves_first()
    {
        Box("First", Vector3.Zero, Vector3.One, isTrigger: true);
        Box("Second", new(10, 0, 0), Vector3.One, isTrigger: true);
        var listener = new SceneObject("Visitor").Add<Listener>();
        listener.Object.Add<BoxCollider>();
        listener.Object.Add<RigidBody>().IsKinematic = true;
        Run(0.1f);
        // Both changes fall into the same step, so the old volume has to be left before the new
        // one is entered.
        listener.Object.Position = new(10, 0, 0);
        Run(0.1f);
        Assert.Equal(["in First", "out First", "in Second"], listener.Heard);
    }

    [Fact]
    public void A_change_of_layer_reaches_what_rests()
    {
        var ghost = Layers.Define("Ghost");
        world.Physics.IgnoreLayers(0, ghost);
        var floor = Box("Floor", new(0, -0.5f, 0), new(20, 1, 20));
        var cubes = Enumerable.Range(0, 3).Select(i => Cube("Cube", new(i * 3, 0.5f, 0))).ToArray();
        var zone = Box("Zone", new(6, 0.5f, 0), new(2, 2, 2), isTrigger: true);
        var listener = zone.Add<Listener>();
        Run(3);
        Assert.All(cubes, cube => Assert.True(cube.Get<RigidBody>()!.IsAsleep));

        // The cube sleeps on the floor and must be woken to fall through it. The zone's change
        // ends its touch with the third cube, though neither moves.
        cubes[0].Layer = ghost;
        zone.Layer = ghost;
        Run(1);
        Assert.True(cubes[0].Position.Y < -1);
        Assert.Equal(0.5f, cubes[1].Position.Y, 0.03f);
        Assert.Equal(["in Cube", "out Cube"], listener.Heard);
        zone.Layer = 0;
        Run(0.1f);
        Assert.Equal("in Cube", listener.Heard[^1]);
        Run(2);
        floor.Layer = ghost;
        Run(0.3f);
        Assert.All(cubes, cube => Assert.True(cube.Position.Y < 0.2f));
        // The floor is still a ghost, so the new cube can only land because the two layers meet
        // again.
        world.Physics.IgnoreLayers(0, ghost, ignore: false);
        var last = Cube("Last", new(-5, 0.5f, 0));
        Run(3);
        Assert.Equal(0.5f, last.Position.Y, 0.03f);
        // This time no object changes, only the rule between layers, and the resting cube must
        // still fall.
        world.Physics.IgnoreLayers(0, ghost);
        Run(1);
        Assert.True(last.Position.Y < -1);
    }

    [Fact]
    public void A_trigger_that_code_moves_notices_fixed_things_and_tells_the_body_above()
    {
        var platform = new SceneObject("Platform");
        // The listener sits on the object with the body, while the trigger is on a child. The
        // kinematic body above is also what lets the trigger notice a wall that has none.
        var listener = platform.Add<Listener>();
        platform.Add<RigidBody>(body => body.IsKinematic = true);
        var zone = Box("Zone", Vector3.Zero, Vector3.One, isTrigger: true);
        zone.SetParent(platform);
        Box("Wall", new(10, 0, 0), Vector3.One);
        Run(0.1f);
        platform.Position = new(10, 0, 0);
        Run(0.1f);
        Assert.Equal(["in Wall"], listener.Heard);
    }

    [Fact]
    public void Contacts_begin_and_end_also_by_picking_up()
    {
        var floor = Box("Floor", new(0, -0.5f, 0), new(20, 1, 20));
        var below = floor.Add<Listener>();
        var cube = Cube("Cube", new(0, 0.6f, 0));
        var listener = cube.Add<Listener>();
        Run(3);
        Assert.Equal(["touch Floor"], listener.Heard);
        Assert.Equal(["touch Cube"], below.Heard);
        // The normal points towards the one who is told: up for the cube, down for the floor.
        Assert.True(listener.LastContact.Normal.Y > 0.99f);
        Assert.True(below.LastContact.Normal.Y < -0.99f);

        // What picking up does: the cube turns into a kinematic trigger and is taken away. The
        // contact it had as a solid must still be ended with a "leave".
        cube.Get<BoxCollider>()!.IsTrigger = true;
        cube.Get<RigidBody>()!.IsKinematic = true;
        cube.Position = new(0, 3, 0);
        Run(0.1f);
        Assert.Equal(["touch Floor", "leave Floor"], listener.Heard);
    }

    private sealed class Breaker : Component
    {
        protected internal override void OnTriggerEnter(Collider other) => other.Object.DestroyNow();
        protected internal override void OnContactEnter(Contact contact) => Object.DestroyNow();
    }

    [Fact]
    public void Hooks_may_destroy_what_they_are_told_of()
    {
        Box("Floor", new(0, -0.5f, 0), new(20, 1, 20));
        Box("Zone", new(0, 2, 0), new(2, 1, 2), isTrigger: true).Add<Breaker>();
        var first = Cube("First", new(0, 4, 0));
        var second = Cube("Second", new(5, 2, 0));
        second.Add<Breaker>();
        // The first of the two destroys the cube while the contact is being told, so the second
        // one's turn comes when its object is already gone.
        second.Add<Breaker>();
        Run(2);
        Assert.False(first.Exists());
        Assert.False(second.Exists());
    }

    private sealed class Sleeper : Component
    {
        /// <summary>
        /// Static, because the component is made inside the level and the test holds no reference
        /// to it. It outlives a test, so it has to be emptied before use.
        /// </summary>
        public static string Order = "";
        protected internal override void OnStart() => Order += "start ";
        protected internal override void OnTriggerEnter(Collider other) => Order += "trigger ";
    }

    [Fact]
    public void Nothing_is_told_between_creation_and_start()
    {
        Sleeper.Order = "";
        world.Scenes.Add("Level", () => new Level());
        world.Scenes.Load("Level");
        world.Advance(0.1f);
        world.Advance(0.1f);
        // Zone and cube overlap from the moment they are built, so a trigger told too early would
        // come before "start".
        Assert.StartsWith("start trigger", Sleeper.Order);
    }

    [Fact]
    public void A_level_is_ready_for_bodies_before_its_first_step()
    {
        world.Scenes.Add("Level", () => new Level());
        world.Scenes.Load("Level");
        // One frame of 1/60 s is shorter than a step of 0.02 s, so the floor's anchor must come
        // from loading the level and not from a step.
        world.Advance(1 / 60f);
        Assert.NotNull(world.Find("Floor")!.Get<BoxCollider>()!.Anchor);
    }

    private sealed class Level : Scene
    {
        public override void Build(World world)
        {
            Box("Floor", new(0, -2, 0), Vector3.One);
            Box("Zone", Vector3.Zero, Vector3.One, isTrigger: true).Add<Sleeper>();
            Cube("Cube", Vector3.Zero);
        }
    }
}
