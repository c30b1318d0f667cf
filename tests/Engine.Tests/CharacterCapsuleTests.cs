/*
 * Drives a CharacterCapsule over floors, stairs, ramps, walls and rubble and checks where it ends
 * up. Each test builds its course from colliders, then calls Walk, which steps the world and the
 * capsule together and can run a check after each frame. The expected figures follow from a
 * capsule 2 high and 0.8 wide that keeps 0.01 off surfaces: its centre rests 1.01 above a floor
 * and stops 0.41 from a wall. Dispose fails a test that logged an error, so the constructor clears
 * the shared log first.
 */
namespace Velorn.Engine.Tests;

/// <summary>A course for the walking capsule, run at several frame rates with the same outcome.</summary>
public sealed class CharacterCapsuleTests : IDisposable
{
    private const float WalkSpeed = 5.5f;

    /// <summary>The press that keeps a walker on the ground, and the one on slopes.</summary>
    private const float Press = -1.2f, SlopePress = -10.6f;

    private readonly World world = new();
    private readonly SceneObject player;
    private readonly CharacterCapsule capsule;

    public CharacterCapsuleTests()
    {
        Log.Clear();
        player = new SceneObject("Player") { Position = new(0, 1.01f, 0) };
        capsule = player.Add<CharacterCapsule>();
    }

    public void Dispose()
    {
        world.Dispose();
        Assert.Equal(0, Log.ErrorCount);
    }

    /// <summary>
    /// Feeds the theories that take a rate. Tests with inline data loop over it themselves in one
    /// world, so they must put the player back at the start for each rate.
    /// </summary>
    public static TheoryData<int> Rates => [30, 60, 144];

    private static SceneObject Box(Vector3 at, Vector3 size, Vector3 angles = default)
    {
        var box = new SceneObject("Box") { Position = at, LocalAngles = angles };
        box.Add<BoxCollider>(collider => collider.Size = size);
        return box;
    }

    /// <summary>
    /// The slab is 1 thick and centred at -0.5, so its top lies at y = 0, the level from which the
    /// expected heights are counted.
    /// </summary>
    private static SceneObject Floor(float size = 60) => Box(new(0, -0.5f, 0), new(size, 1, size));

    /// <summary>A ramp whose lower edge lies on the floor at z and that rises forward.</summary>
    private static void Ramp(float z, float degrees, float length = 8)
    {
        // The box is turned first, because the offset from its centre to the lower edge of its top
        // face depends on the turn. Taking that offset from the wanted edge gives the centre.
        var turn = new Vector3(-degrees, 0, 0);
        var box = Box(default, new(4, 1, length), turn);
        box.Position = new Vector3(0, 0, z) - box.DirectionToWorld(new(0, 0.5f, -length / 2));
    }

    private void Walk(Vector3 velocity, float seconds, int rate, Action? check = null)
    {
        // Velocity is in metres a second and is split evenly over the frames. The frame count is
        // rounded, as a cast alone would drop a frame when the product falls just short of a whole
        // number.
        var frames = (int)MathF.Round(seconds * rate);
        for (var i = 0; i < frames; i++)
        {
            // The world steps before the capsule moves, so the check sees the capsule's new
            // position and whatever the check moves is met only in the next frame.
            world.Advance(1f / rate);
            capsule.Move(velocity / rate);
            check?.Invoke();
        }
    }

    /// <summary>
    /// The tiles lie flush, so their inner edges must not catch the capsule. The sideways drift of
    /// 0.3 adds up to 0.9 m in 3 s, which also takes it across the seam at x = 0.55.
    /// </summary>
    [Theory, MemberData(nameof(Rates))]
    public void Walks_over_seams_as_over_one_floor(int rate)
    {
        for (var x = -3; x <= 3; x++)
        {
            for (var z = -3; z < 20; z++)
                Box(new(x * 1.1f, -0.5f, z * 1.1f), new(1.1f, 1, 1.1f));
        }
        Walk(new(0, Press, 0), 0.2f, rate);
        var height = player.Position.Y;
        Walk(new(0.3f, Press, WalkSpeed), 3, rate, () =>
        {
            Assert.Equal(height, player.Position.Y, 0.0005f);
            Assert.Equal(WalkSpeed, capsule.Velocity.Z, 0.01f);
            Assert.Equal(CapsuleSides.Below, capsule.Sides);
        });
        Assert.Equal(3 * WalkSpeed, player.Position.Z, 0.01f);
    }

    [Theory, MemberData(nameof(Rates))]
    public void Stands_still_on_floors_slopes_and_edges(int rate)
    {
        Floor();
        Ramp(2, 40);
        Box(new(20, 0, 0), new(2, 2, 2));
        // Flat floor, a 40 degree ramp, and the rim of a box that ends at x = 21. There the
        // capsule's centre hangs 0.2 beyond the edge, so it rests on its rounded underside.
        Vector3[] places = [new(0, 1.01f, 0), new(0, 3.5f, 4), new(21.2f, 2.2f, 0)];
        foreach (var place in places)
        {
            player.Position = place;
            // The strong press settles the capsule first. Only then is the resting place taken,
            // from which the light press may not shift it.
            Walk(new(0, SlopePress, 0), 0.5f, rate);
            var rest = player.Position;
            Walk(new(0, Press, 0), 1, rate, () =>
            {
                Assert.Equal(0, Vector3.Distance(rest, player.Position), 0.0003f);
                Assert.True(capsule.Grounded);
            });
        }
    }

    [Theory, MemberData(nameof(Rates))]
    public void Climbs_and_descends_stairs_at_walking_speed(int rate)
    {
        Floor();
        // Step i has its front at z = 2 + 0.35 * i and its top at 0.25 * (i + 1). Each box reaches
        // down to the floor and 10 back, so the flight is solid and ends at a height of 2.5.
        for (var i = 0; i < 10; i++)
            Box(new(0, (i + 1) * 0.125f, 2 + i * 0.35f + 5), new(4, (i + 1) * 0.25f, 10));
        Walk(new(0, Press, WalkSpeed), 1.5f, rate, () =>
        {
            Assert.True(capsule.Grounded, $"at {player.Position}");
            Assert.Equal(WalkSpeed, capsule.Velocity.Z, 0.05f);
        });
        Assert.Equal(2.5f + 1, player.Position.Y, 0.03f);
        Walk(new(0, Press, -WalkSpeed), 1.5f, rate, () => Assert.True(capsule.Grounded, $"at {player.Position}"));
        Assert.Equal(1f, player.Position.Y, 0.03f);
        Assert.Equal(0f, player.Position.Z, 0.1f);
    }

    [Theory]
    [InlineData(0.25f, 0.25f)]
    [InlineData(0.3f, 0.3f)]
    [InlineData(0.3f, 0.6f)]
    public void Keeps_to_steep_stairs_all_the_way_down(float height, float depth)
    {
        Floor();
        // The flight faces forward, with the front of step i at z = -2 - i * depth. The walker
        // starts on the top step and covers 3 + 10 * depth, which brings it to z = 0 on the floor.
        for (var i = 0; i < 10; i++)
            Box(new(0, (i + 1) * height / 2, -2 - i * depth - 5), new(4, (i + 1) * height, 10));
        // The 20 frames a second put in front are the hardest case: a frame's walk is then 5.5 /
        // 20 = 0.275 m, longer than a whole tread of 0.25.
        foreach (var rate in Rates.Select(row => row.Data).Prepend(20))
        {
            player.Position = new(0, height * 10 + 1.01f, -3 - depth * 10);
            Walk(new(0, Press, 0), 0.1f, rate);
            Walk(new(0, Press, WalkSpeed), (3 + depth * 10) / WalkSpeed, rate,
                () => Assert.True(capsule.Grounded, $"at {player.Position}, {rate} frames a second"));
            Assert.Equal(1.01f, player.Position.Y, 0.01f);
        }
    }

    [Theory]
    [InlineData(0.3f, true)]
    [InlineData(0.34f, false)]
    public void Steps_have_a_limit_at_every_rate(float height, bool isClimbed)
    {
        Floor();
        Box(new(0, height / 2, 6), new(4, height, 8));
        foreach (var rate in Rates.Select(row => row.Data))
        {
            player.Position = new(0, 1.01f, 0);
            Walk(new(0, Press, WalkSpeed), 1, rate);
            // The step's front is at z = 2. A climbed step costs no speed, so the walker gets the
            // full 5.5 m; otherwise it stands about 0.4 in front.
            Assert.Equal(isClimbed ? 1 + height : 1, player.Position.Y, 0.03f);
            Assert.Equal(isClimbed ? WalkSpeed : 1.6f, player.Position.Z, 0.05f);
        }
    }

    /// <summary>
    /// The limit lies between 45 and 50 degrees. Climbing must not slow the horizontal speed. On
    /// the way down at 45 degrees the ground falls away at 5.5 m a second while Press gives only
    /// 1.2, so the capsule has to keep to the ground by more than the press.
    /// </summary>
    [Theory]
    [InlineData(15, true)]
    [InlineData(30, true)]
    [InlineData(45, true)]
    [InlineData(50, false)]
    [InlineData(60, false)]
    [InlineData(70, false)]
    public void Slopes_have_a_limit_at_every_rate(float degrees, bool isClimbed)
    {
        Floor();
        Ramp(2, degrees);
        foreach (var rate in Rates.Select(row => row.Data))
        {
            player.Position = new(0, 1.01f, 0);
            Walk(new(0, SlopePress, WalkSpeed), 1, rate);
            if (isClimbed)
            {
                Assert.Equal(WalkSpeed, player.Position.Z, 0.05f);
                Assert.True(capsule.Grounded);
                // Down again without a hop.
                Walk(new(0, Press, -WalkSpeed), 1, rate, () => Assert.True(capsule.Grounded));
                Assert.Equal(0, player.Position.Z, 0.05f);
            }
            else
            {
                // Walking against a slope that is too steep may lift the capsule only a little at
                // its foot.
                Assert.InRange(player.Position.Y, 1, 1.05f);
                // Put onto it, the capsule slides down.
                player.Position = new(0, 5, 4);
                Walk(new(0, SlopePress, 0), 2, rate);
                Assert.Equal(1f, player.Position.Y, 0.03f);
            }
        }
    }

    [Theory, MemberData(nameof(Rates))]
    public void Slides_along_walls_and_stops_in_corners(int rate)
    {
        Floor();
        // A wall of many pieces to the right, a wall across at the end, an outer corner on the left.
        for (var i = 0; i < 10; i++)
            Box(new(1.5f, 1.5f, i), new(1, 3, 1));
        Box(new(0, 1.5f, 9), new(10, 3, 1));
        // The first 0.4 s carry the walker to the wall, whose face is at x = 1, before the checks
        // begin. From then on it must stay at 1 - 0.41 = 0.59 and keep its full forward speed of 3
        // across the joints.
        Walk(new(4, Press, 3), 0.4f, rate);
        Walk(new(4, Press, 3), 1, rate, () =>
        {
            Assert.Equal(0.59f, player.Position.X, 0.002f);
            Assert.Equal(3, capsule.Velocity.Z, 0.02f);
        });
        Assert.True((capsule.Sides & CapsuleSides.Sides) != 0);
        Walk(new(4, Press, 3), 3, rate);
        var corner = player.Position;
        // The end wall's face is at z = 8.5, less 0.41.
        Assert.Equal(8.09f, corner.Z, 0.002f);
        Walk(new(4, Press, 3), 1, rate, () => Assert.Equal(0, Vector3.Distance(corner, player.Position), 0.0005f));
    }

    [Theory, MemberData(nameof(Rates))]
    public void Comes_to_rest_in_inner_corners_of_every_angle(int rate)
    {
        Floor();
        for (var angle = 60; angle < 180; angle += 10)
        {
            var walls = new[] { -1, 1 }.Select(side =>
            {
                // The corner lies at z = 4, and both walls come from there back towards the walker.
                var wall = Box(default, new(8, 3, 1), new(0, side * (90 - angle / 2f), 0));
                wall.Position = new Vector3(0, 1.5f, 4) + wall.DirectionToWorld(new(side * 4, 0, 0.5f));
                return wall;
            }).ToArray();
            foreach (var sideways in new[] { 0, 0.3f, 0.6f })
            {
                player.Position = new(0, 1.01f, 0);
                Walk(new(sideways, Press, WalkSpeed), 3, rate);
                var travel = 0f;
                var rest = player.Position;
                // The walker is held when its heading lies between the two directions that point
                // straight into the walls. At 170 degrees these are 5 degrees to either side: 0.3
                // sideways is a heading of about 3 degrees and rests, 0.6 is about 6 and slides
                // away along a wall.
                var isInCorner = MathF.Atan2(sideways, WalkSpeed) < (180 - angle) / 2f * Angles.ToRadians;
                // The old rest is read before the argument assigns the new one, so this sums the
                // path frame by frame. Jitter that returns to the same spot is counted too.
                Walk(new(sideways, Press, WalkSpeed), 0.5f, rate, () => travel += Vector3.Distance(rest, rest = player.Position));
                Assert.True(isInCorner ? travel < 0.002f : travel > 0.02f, $"{angle} degrees, {sideways}: {travel}");
            }
            // The world is reused for the next angle, so these walls must be gone before the next
            // pair is built.
            foreach (var wall in walls)
                wall.DestroyNow();
        }
    }

    /// <summary>
    /// The line where the faces meet is flatter than the faces. With 60 and 60 its slope is
    /// atan(tan 60 * sin 30), about 41 degrees, which would be climbable as a plain ramp. The
    /// capsule must still come down it, as both faces are too steep.
    /// </summary>
    [Theory]
    [InlineData(60, 60)]
    [InlineData(70, 60)]
    [InlineData(80, 60)]
    [InlineData(70, 90)]
    [InlineData(60, 150)]
    public void Slides_down_where_two_steep_faces_meet(float steepness, float corner)
    {
        Floor();
        foreach (var side in new[] { -1, 1 })
        {
            // Both faces lean back from a line that rises from the floor at z = 1.
            var face = Box(default, new(60, 1, 60), new(-steepness, side * (90 - corner / 2), 0));
            face.Position = new Vector3(0, 0, 1) - face.Up * 0.5f;
        }
        foreach (var rate in Rates.Select(row => row.Data))
        {
            player.Position = new(0, 5, 2);
            for (var jump = 0; jump < 5; jump++)
            {
                // Rises into the corner for 0.3 s, then is driven down while still walking against
                // the faces. Five rounds show that it doesn't creep up or get stuck.
                Walk(new(0, 4, WalkSpeed), 0.3f, rate);
                Walk(new(0, -8, WalkSpeed), 1.5f, rate);
                Assert.Equal(1.01f, player.Position.Y, 0.02f);
                Assert.True(capsule.Grounded);
            }
        }
    }

    /// <summary>
    /// Two faces of 70 degrees form a V. Either alone is too steep to stand on, but wedged between
    /// them the capsule can sink no further and must count as grounded.
    /// </summary>
    [Fact]
    public void Stands_in_a_ditch_too_narrow_to_reach_its_bottom()
    {
        foreach (var side in new[] { -1, 1 })
        {
            var face = Box(default, new(20, 1, 20), new(0, 0, side * 70));
            face.Position = -face.Up * 0.5f;
        }
        player.Position = new(0.3f, 5, 0);
        Walk(new(0, -8, 0), 2, 60);
        var rest = player.Position;
        Walk(new(0, Press, 0), 1, 60, () => Assert.True(capsule.Grounded));
        Assert.Equal(0, Vector3.Distance(rest, player.Position), 0.001f);
    }

    [Theory, MemberData(nameof(Rates))]
    public void Rounds_an_outer_corner(int rate)
    {
        Floor();
        Box(new(1, 1.5f, 3), new(2, 3, 2));
        // The box begins at x = 0 and z = 2. When the walker reaches it, it has drifted only about
        // 0.27 to the left, less than its radius of 0.4, so it has to slide round the corner.
        Walk(new(-0.5f, Press, 3), 3, rate);
        Assert.True(player.Position.Z > 5);
        Assert.Equal(1.01f, player.Position.Y, 0.002f);
    }

    [Theory, MemberData(nameof(Rates))]
    public void Passes_gaps_as_wide_as_itself_and_no_narrower_ones(int rate)
    {
        Floor();
        // These boxes leave a gap of 0.84, just over the capsule's width of 0.8, and passing it
        // must cost no speed. The second pair leaves 0.76 and has its front at z = 8, where the
        // walker must stop without being squeezed upwards.
        Box(new(-1.42f, 1.5f, 3), new(2, 3, 2));
        Box(new(1.42f, 1.5f, 3), new(2, 3, 2));
        Walk(new(0, Press, 3), 2, rate);
        Assert.Equal(6f, player.Position.Z, 0.02f);
        Box(new(-1.38f, 1.5f, 9), new(2, 3, 2));
        Box(new(1.38f, 1.5f, 9), new(2, 3, 2));
        Walk(new(0, Press, 3), 2, rate);
        Assert.InRange(player.Position.Z, 7f, 8f);
        Assert.Equal(1.01f, player.Position.Y, 0.002f);
    }

    [Theory, MemberData(nameof(Rates))]
    public void Low_ceilings_stop_the_head(int rate)
    {
        Floor();
        Box(new(0, 3, 5), new(4, 1.5f, 4));
        Box(new(0, 2.4f, 12), new(4, 1, 4));
        Walk(new(0, Press, 3), 2, rate);
        Assert.Equal(6f, player.Position.Z, 0.02f);
        Walk(new(0, 3, 0), 0.5f, rate);
        Assert.Equal(CapsuleSides.Above, capsule.Sides);
        // The first ceiling's underside is at 2.25, which leaves the centre at 2.25 - 1 - 0.01 =
        // 1.24.
        Assert.Equal(1.24f, player.Position.Y, 0.002f);
        Walk(new(0, -5, 3), 3, rate);
        Assert.Equal(1.01f, player.Position.Y, 0.002f);
        // The second ceiling is 1.9 high, lower than the capsule, and begins at z = 10. Only the
        // rounded head can reach slightly under its edge.
        Assert.InRange(player.Position.Z, 9.5f, 10f);
    }

    [Theory, MemberData(nameof(Rates))]
    public void Falls_off_ledges_without_a_dip_and_never_through_floors(int rate)
    {
        Box(new(0, 4.5f, 0), new(4, 1, 4));
        Floor();
        player.Position = new(0, 6.01f, 0);
        Walk(new(0, Press, WalkSpeed), 0.3f, rate);
        Assert.Equal(6.01f, player.Position.Y, 0.002f);
        // At 30 frames a second this is 2 m a frame, twice the thickness of the floor, so a move
        // that tested only its end point could miss the floor.
        Walk(new(0, -60, WalkSpeed), 0.5f, rate);
        Assert.Equal(1.01f, player.Position.Y, 0.002f);
        Assert.True(capsule.Grounded);
    }

    [Theory, MemberData(nameof(Rates))]
    public void Rides_what_moves_under_it_when_told_to(int rate)
    {
        var lift = Box(new(0, -0.5f, 0), new(4, 1, 4));
        capsule.RidesGround = true;
        Walk(new(0, Press, 0), 0.1f, rate);
        var time = 0f;
        Walk(new(0, Press, 0), 3, rate, () =>
        {
            Assert.True(capsule.Grounded);
            time += 1f / rate;
            // The lift moves after the capsule, which is therefore a frame behind. At 30 frames a
            // second that is up to 2 / 30 = 0.07 sideways and 4 / 30 = 0.13 in height, within the
            // tolerances below.
            lift.Position = new(time * 2, -0.5f + MathF.Sin(time * 2) * 2, 0);
        });
        Assert.Equal(6f, player.Position.X, 0.1f);
        Assert.Equal(lift.Position.Y + 1.5f, player.Position.Y, 0.2f);
    }

    /// <summary>
    /// The capsule only presses down here, so any sideways movement comes from the wall. It ends
    /// 0.91 from the wall's centre: 0.5 for half the wall, 0.4 for the radius and 0.01 of gap.
    /// </summary>
    [Fact]
    public void What_rises_into_the_capsule_lifts_it_and_what_comes_from_the_side_pushes_it()
    {
        var floor = Floor();
        var wall = Box(new(-2, 1.5f, 0), new(1, 3, 3));
        for (var i = 0; i < 60; i++)
        {
            floor.Position += new Vector3(0, 0.02f, 0);
            wall.Position += new Vector3(0.04f, 0.02f, 0);
            Walk(new(0, Press, 0), 1 / 60f, 60);
            Assert.Equal(floor.Position.Y + 1.51f, player.Position.Y, 0.002f);
        }
        Assert.Equal(wall.Position.X + 0.91f, player.Position.X, 0.002f);
    }

    /// <summary>
    /// Records what its object is told. React runs inside the capsule's move, so a test can
    /// interfere halfway through it.
    /// </summary>
    private sealed class Feeler : Component
    {
        public readonly List<CapsuleContact> Felt = [];
        public readonly List<string> Heard = [];
        public Action<CapsuleContact>? React;

        protected internal override void OnCapsuleContact(CapsuleContact contact)
        {
            Felt.Add(contact);
            React?.Invoke(contact);
        }

        protected internal override void OnTriggerEnter(Collider other) => Heard.Add("in " + other.Object.Name);
        protected internal override void OnTriggerExit(Collider other) => Heard.Add("out " + other.Object.Name);
        protected internal override void OnContactEnter(Contact contact) => Heard.Add("touch " + contact.Object.Name);
    }

    [Fact]
    public void Contacts_tell_floors_from_walls()
    {
        Floor().Name = "Floor";
        Box(new(0, 1.5f, 1.5f), new(4, 3, 2)).Name = "Wall";
        var feeler = player.Add<Feeler>();
        Walk(new(0, Press, 3), 0.1f, 60);
        // The walker has reached the wall by now. Clearing leaves just the contacts of the single
        // frame that follows.
        feeler.Felt.Clear();
        Walk(new(0, Press, 3), 1 / 60f, 60);
        Assert.Equal(["Wall", "Floor"], feeler.Felt.Select(contact => contact.Object.Name));
        // The contacts show that the move is made in parts, first forward and then down, and each
        // contact carries the direction of its own part. The normals point from the obstacle to
        // the capsule.
        Assert.Equal([Vector3.UnitZ, -Vector3.UnitY], feeler.Felt.Select(contact => contact.MoveDirection));
        Assert.Equal(-1, feeler.Felt[0].Normal.Z, 3);
        Assert.Equal(1, feeler.Felt[1].Normal.Y, 3);
        Assert.Equal(0, feeler.Felt[1].Point.Y, 3);
    }

    [Fact]
    public void A_teleport_in_a_contact_or_between_moves_holds()
    {
        Floor();
        var feeler = player.Add<Feeler>();
        // The move is still under way when this sets the position. It must not write its own end
        // position over it, hence the exact comparison below.
        feeler.React = _ => player.Position = new(9, 4, 9);
        Walk(new(0, Press, 0), 1 / 60f, 60);
        Assert.Equal(new Vector3(9, 4, 9), player.Position);
        feeler.React = null;
        player.Position = new(0, 1.2f, 0);
        // The floor is 0.2 below the capsule's underside. A move of zero must neither pull it down
        // nor report ground.
        Walk(Vector3.Zero, 0.5f, 60);
        Assert.Equal(new Vector3(0, 1.2f, 0), player.Position);
        Assert.Equal(Vector3.Zero, capsule.Velocity);
        Assert.False(capsule.Grounded);
    }

    [Fact]
    public void Enters_triggers_once_a_crossing_and_touches_loose_things()
    {
        Floor().Name = "Floor";
        var zone = Box(new(0, 1, 3), new(2, 2, 2));
        zone.Name = "Zone";
        zone.Get<BoxCollider>()!.IsTrigger = true;
        var cube = Box(new(0, 0.5f, 8), Vector3.One);
        cube.Name = "Cube";
        cube.Add<RigidBody>();
        var other = cube.Add<Feeler>();
        var feeler = player.Add<Feeler>();
        Walk(new(0, Press, 3), 3, 60);
        Assert.Equal(["in Zone", "out Zone", "touch Cube"], feeler.Heard);
        Assert.Contains("touch Player", other.Heard);
        // It pushes nothing by itself.
        Assert.Equal(8f, cube.Position.Z, 0.02f);

        // A zone that is switched off around the capsule sends no exit, so the last thing heard
        // stays the entry.
        player.Position = zone.Position;
        Walk(new(0, Press, 0), 0.1f, 60);
        zone.SetActive(false);
        Walk(new(0, Press, 0), 0.1f, 60);
        Assert.Equal("in Zone", feeler.Heard[^1]);
    }

    [Fact]
    public void Layers_that_ignore_each_other_let_the_capsule_through()
    {
        Floor();
        var ghost = Layers.Define("Ghost");
        Box(new(0, 1, 3), new(9, 2, 1)).Layer = ghost;
        // The player was given no layer and so is on layer 0. The wall is 9 wide, so the full 6 m
        // can only be reached through it.
        world.Physics.IgnoreLayers(0, ghost);
        Walk(new(0, Press, 3), 2, 60);
        Assert.Equal(6f, player.Position.Z, 0.02f);
    }

    /// <summary>The walker stands this far behind the front of a wall of that thickness; 0 is a single sheet.</summary>
    [Theory]
    [InlineData(3, 0.05f, true)]
    [InlineData(3, 0.3f, true)]
    [InlineData(3, -0.1f, true)]
    [InlineData(0, 0.05f, true)]
    [InlineData(0, 0.25f, true)]
    [InlineData(0, 0.4f, false)]
    [InlineData(0.2f, 0.05f, true)]
    [InlineData(0.2f, 0.15f, false)]
    [InlineData(0.2f, 0.4f, false)]
    public void Whoever_is_in_a_mesh_wall_gets_out_on_the_nearer_side(float thickness, float depth, bool toTheFront)
    {
        Floor();
        var wall = new SceneObject("Wall") { Position = new(0, 0, 2) };
        Vector3[] corners = [new(-5, 0, 0), new(-5, 4, 0), new(5, 4, 0), new(5, 0, 0)];
        int[] sheet = [0, 1, 2, 0, 2, 3];
        Vector3[] back = [.. corners.Select(corner => corner + new Vector3(0, 0, thickness))];
        // The back's indices are reversed, which turns its triangles to face the other way, and
        // moved on by 4 to the second set of corners. The mesh has no side faces.
        wall.Add<MeshCollider>(mesh => mesh.Mesh = thickness == 0
            ? new CollisionMesh(corners, sheet)
            : new CollisionMesh([.. corners, .. back], [.. sheet, .. sheet.Reverse().Select(corner => corner + 4)]));
        player.Position = new(0, 1.01f, 2 + depth);
        Walk(new(0, Press, 0), 0.1f, 60);
        // The front is at z = 2 and the back at 2 + thickness, each with 0.41 of distance. In the
        // wall of 0.2, a depth of 0.15 is only 0.05 from the back, so the capsule leaves there.
        Assert.Equal(toTheFront ? 1.59f : 2.41f + thickness, player.Position.Z, 0.01f);
        Assert.Equal(1.01f, player.Position.Y, 0.01f);
    }

    [Theory, MemberData(nameof(Rates))]
    public void Meshes_feel_like_boxes(int rate)
    {
        // A floor of triangles that rises by a step and then by a ramp.
        var profile = new (float Y, float Z)[] { (0, -5), (0, 2), (0.25f, 2), (0.25f, 4), (2.25f, 7), (2.25f, 12) };
        // Each profile point gives a left and a right vertex, so strip i uses vertices 2 * i to 2
        // * i + 3 for its two triangles. The points at z = 2 with heights 0 and 0.25 make the
        // upright face of the step.
        var vertices = profile.SelectMany(point => new Vector3[] { new(-3, point.Y, point.Z), new(3, point.Y, point.Z) }).ToArray();
        var indices = Enumerable.Range(0, profile.Length - 1)
            .SelectMany(i => new[] { 0, 2, 3, 0, 3, 1 }.Select(corner => corner + i * 2)).ToArray();
        new SceneObject("Ground").Add<MeshCollider>(mesh => mesh.Mesh = new CollisionMesh(vertices, indices));
        Walk(new(0, Press, WalkSpeed), 1.8f, rate, () => Assert.True(capsule.Grounded, $"at {player.Position}"));
        Assert.Equal(1.8f * WalkSpeed, player.Position.Z, 0.1f);
        Assert.Equal(3.26f, player.Position.Y, 0.02f);
    }

    [Theory, MemberData(nameof(Rates))]
    public void Wanders_through_rubble_without_entering_anything(int rate)
    {
        // Seeded with the rate, so a failing run can be repeated exactly.
        var random = new Random(rate);
        float Any(float from, float to) => from + random.NextSingle() * (to - from);
        Box(new(0, -0.5f, 0), new(40, 1, 40));
        for (var i = 0; i < 150; i++)
        {
            var size = new Vector3(Any(0.1f, 4), Any(0.05f, 2.5f), Any(0.1f, 4));
            var place = new Vector3(Any(-12, 12), Any(-0.3f, 1) * size.Y, Any(-12, 12));
            // Keeps the middle free, since the capsule starts there and must not begin inside a
            // box.
            if (place.Length() > 4)
                Box(place, size, i % 2 == 0 ? new(0, Any(0, 360), 0) : new(Any(-60, 60), Any(0, 360), Any(-60, 60)));
        }

        var way = Vector3.UnitZ;
        var fall = Press;
        var stood = 0;
        for (var frame = 0; frame < rate * 20; frame++)
        {
            // Turns back towards the middle before the floor ends at 20. Otherwise the heading
            // changes about once a second, and one change in four is a stop.
            if (MathF.Max(MathF.Abs(player.Position.X), MathF.Abs(player.Position.Z)) > 15)
                way = Vector3.Normalize(-player.Position with { Y = 0 });
            else if (random.Next(rate) == 0)
                way = random.Next(4) == 0 ? Vector3.Zero : Vector3.Normalize(new(Any(-1, 1), 0, Any(-1, 1)));
            // In the air the fall gains 12 m/s each second. On the ground the capsule jumps about
            // once a second and is pressed down the rest of the time.
            fall = !capsule.Grounded ? fall - 12f / rate : random.Next(rate) == 0 ? 6 : Press;
            var before = player.Position;
            Walk(way * WalkSpeed + new Vector3(0, fall, 0), 1f / rate, rate);

            Assert.True(player.Position.Y > 1);
            Assert.True(Clearance() > 0, $"inside something at {player.Position}");
            // Counts the frames of unbroken standing. After half a second of it the capsule must
            // have settled, and may no longer creep by more than 0.1 mm a frame.
            stood = way == Vector3.Zero && capsule.Grounded && fall == Press ? stood + 1 : 0;
            if (stood > rate / 2)
                Assert.Equal(0, Vector3.Distance(before, player.Position), 0.0001f);
        }
    }

    /// <summary>The distance from the capsule to the nearest thing.</summary>
    private float Clearance()
    {
        capsule.Reshape();
        Assert.True(Capsule.TryFrom(capsule.Shape, out var shape));
        // The result when nothing is near. Only things within 0.1 of the capsule's bounds are
        // gathered, so the value is exact just for close obstacles, which is enough to tell
        // whether it is above 0.
        var nearest = 1f;
        foreach (var obstacle in world.Physics.Gather(shape.Bounds.Grown(0.1f), Layers.All, hitTriggers: false))
        {
            // The capsule's own collider is skipped, as it would always count as an overlap.
            if (obstacle.Collider != capsule)
                nearest = MathF.Min(nearest, shape.GapTo(obstacle).Distance);
        }
        return nearest;
    }
}
