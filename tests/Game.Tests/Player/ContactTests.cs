/*
 * Checks how the player's body meets the world: walls, corners, a moving belt, kinds of floor and
 * a low step. The tests build blocks around him, hold W or let the belt carry him, advance the
 * world and measure his place, speed, sounds or camera. Tests of standing still run at several
 * frame rates through Advance, let him settle first, then compare every further frame with that
 * resting place. CornerWall supplies the walls for the corners.
 */
namespace Velorn.Game.Tests.Player;

public sealed class ContactTests : PlayerTest
{
    [Fact]
    public void HeadOnWallsStopTheWalkAndSlantedOnesDoNot()
    {
        Block("Wall", new Vector3(0, 1.5f, 5), new Vector3(20, 3, 1));
        Input.Press(Key.W);
        Pass(2);
        Assert.InRange(Player.walk.Movement.Length(), 0, 1);
        Player.view.Yaw = 45;
        Pass(1);
        // Movement is the walk he intends and is whole again, but the wall leaves only the part
        // along it: 5.5 * 0.707, about 3.9, in X.
        Assert.Equal(5.5f, Player.walk.Movement.Length(), 0.01f);
        Assert.Equal(5.5f * MathF.Sqrt(0.5f), Player.character.Velocity.X, 0.05f);
    }

    /// <summary>On slow machines too: a wall takes speed off, and never sends anyone back.</summary>
    [Theory]
    [InlineData(60)]
    [InlineData(30)]
    [InlineData(15)]
    public void WhoeverPushesIntoACornerStandsStill(int framesPerSecond)
    {
        // Held down for the whole test, so he pushes on through every corner and turn.
        Input.Press(Key.W);
        // Also turned against the world's axes, and with the eyes on its left, its middle and its right.
        foreach (var corner in (int[])[60, 90, 100, 120, 150, 180])
        {
            foreach (var turn in (int[])[0, 20, 45])
            {
                SceneObject[] walls = [CornerWall(corner, turn, -1), CornerWall(corner, turn, 1)];
                Player.Object.Position = new Vector3(0, 1.01f, 0);
                Player.view.Yaw = turn;
                // The corner is 4 m off and a walk makes 5.5 m/s, so 2 s bring him there and let
                // him settle.
                Advance(framesPerSecond, 2);
                foreach (var aside in (float[])[-0.8f, 0, 0.5f])
                {
                    // A share of the angle by which each wall leans from straight across: for a 90
                    // degree corner 0.5 gives 22.5 degrees, for a flat wall always 0.
                    Player.view.Yaw = turn + aside * (180 - corner) / 2;
                    Advance(framesPerSecond, 2);
                    var rest = Player.Object.Position;
                    // The sway has its own clock; it must stop too, or the view would rock while
                    // he stands.
                    var bob = CameraBumps.Instance!.GetMyTime();
                    var farthest = 0f;
                    for (var i = 0; i < framesPerSecond; i++)
                    {
                        World.Advance(1f / framesPerSecond);
                        // Keeps the greatest distance in that second, so trembling that ends where
                        // it began is caught as well.
                        farthest = MathF.Max(farthest, Vector3.Distance(rest, Player.Object.Position));
                    }
                    var place = $"{corner} degrees, turned by {turn}, {aside} aside";
                    Assert.True(farthest < 0.003f, $"{place}: {farthest} m");
                    Assert.True(bob == CameraBumps.Instance.GetMyTime(), $"{place}: the view sways");
                }
                // Removed at once, or the next pair would stand among these walls.
                foreach (var wall in walls)
                    wall.DestroyNow();
            }
        }
    }

    /// <summary>However he looks at it, and however slow the machine.</summary>
    [Theory]
    [InlineData(60)]
    [InlineData(30)]
    [InlineData(15)]
    public void WhomABeltCarriesIntoAWallStandsStill(int framesPerSecond)
    {
        var belt = Block("Belt", new Vector3(0, 0.1f, 0), new Vector3(20, 0.2f, 8));
        belt.Tag = "MovePlayer";
        // Carries him along Z at 2 m/s, so 3 s are ample to reach the wall. No key is pressed: all
        // movement comes from the belt.
        belt.Add<MovePlayer>(made => made.moveSpeed = new Vector3(0, 0, 2));
        Block("Wall", new Vector3(0, 1.5f, 3), new Vector3(20, 3, 1));
        foreach (var yaw in (int[])[0, 25, -40, 90])
        {
            Player.Object.Position = new Vector3(0, 1.21f, 0);
            Player.view.Yaw = yaw;
            Advance(framesPerSecond, 3);
            var rest = Player.Object.Position;
            // The wall's near face is at Z 2.5, which leaves about half a metre for his body. X
            // must stay 0 wherever he looks.
            Assert.Equal(2, rest.Z, 0.2f);
            Assert.Equal(0, rest.X, 0.01f);
            for (var i = 0; i < 3 * framesPerSecond; i++)
            {
                World.Advance(1f / framesPerSecond);
                Assert.True(Vector3.Distance(rest, Player.Object.Position) < 0.003f, $"turned by {yaw}: at {Player.Object.Position}, not {rest}");
            }
        }
    }

    /// <summary>One of two walls that meet 4 m ahead, where the player looks when turned like that.</summary>
    private static SceneObject CornerWall(float corner, float turn, int side)
    {
        var wall = Block("Wall", default, new Vector3(12, 3, 1));
        // For a corner of 90 each wall turns by 45 degrees to its side; for 180 by none, and the
        // two form one flat wall.
        wall.LocalAngles = new Vector3(0, turn + side * (90 - corner / 2), 0);
        var (sin, cos) = MathF.SinCos(turn * Angles.ToRadians);
        // Shifts the block by half its width and half its thickness, so that the end of its near
        // face, not its middle, lies at the meeting point.
        wall.Position = new Vector3(4 * sin, 1.5f, 4 * cos) + wall.DirectionToWorld(new Vector3(side * 6, 0, 0.5f));
        return wall;
    }

    private void Advance(int framesPerSecond, int seconds)
    {
        for (var i = 0; i < framesPerSecond * seconds; i++)
            World.Advance(1f / framesPerSecond);
    }

    [Fact]
    public void StepsAndLandingsFollowTheFloor()
    {
        var steps = Player.Get<FootStepController>()!;
        steps.m_metalSounds = [Sound("Metal")];
        steps.m_grassSounds = [Sound("Grass")];
        steps.m_grassReceptionSounds = [Sound("Thud")];
        var grass = new SceneObject("Grass").Add<FloorTypeController>(floor => floor.m_floorType = FootStepController.FloorType.GRASS);
        Player.floor.Enter(grass);
        Input.Press(Key.W);
        Pass(1);
        // Steps may sound from either of two sources, so one of them is enough.
        Assert.True(steps.footAudioSource!.IsPlayingClip(steps.m_grassSounds[0]) || steps.footAudioSource2!.IsPlayingClip(steps.m_grassSounds[0]));

        // He has not left the ground, so a landing asked for now stays silent; the jump below
        // brings the real one.
        steps.PlayReceptionSound();
        Assert.False(steps.receptionAudioSource!.IsPlaying);
        Input.Press(Key.Space);
        Pass(0.9f);
        Assert.Same(steps.m_grassReceptionSounds[0], steps.receptionAudioSource.Clip);

        Player.floor.Leave(grass);
        // Metal is what counts when no other floor has been entered.
        Assert.Equal(FootStepController.FloorType.METAL, Player.floor.Type);
    }

    [Fact]
    public void OfTwoFloorsTheLastEnteredCounts()
    {
        var wood = new SceneObject("Wood").Add<FloorTypeController>(floor => floor.m_floorType = FootStepController.FloorType.WOOD);
        var grass = new SceneObject("Grass").Add<FloorTypeController>(floor => floor.m_floorType = FootStepController.FloorType.GRASS);
        Player.floor.Enter(wood);
        Player.floor.Enter(grass);
        // Leaving the floor entered first must not take away the one entered after it.
        Player.floor.Leave(wood);
        Assert.Equal(FootStepController.FloorType.GRASS, Player.floor.Type);
        Player.floor.Leave(grass);
        Assert.Equal(FootStepController.FloorType.WOOD, Player.floor.Type);
    }

    [Fact]
    public void TheCameraSwaysWhileWalkingAndComesToRest()
    {
        var rest = Player.view.Head.LocalPosition;
        Input.Press(Key.W);
        var widest = 0f;
        for (var i = 0; i < 60; i++)
        {
            PassFrames(1);
            widest = MathF.Max(widest, MathF.Abs(Player.view.Head.LocalPosition.X));
        }
        // At least 5 mm, so that it sways at all, and at most 3 cm to either side.
        Assert.InRange(widest, 0.005f, 0.03f);
        Input.Release(Key.W);
        Pass(2);
        Assert.True(Vector3.Distance(rest, Player.view.Head.LocalPosition) < 0.001f);
    }

    [Fact]
    public void EyesFollowAStepSmoothly()
    {
        // Its top is at 0.25 m and its front edge at Z 3, near enough to be climbed within the 60
        // frames.
        Block("Step", new Vector3(0, 0.125f, 5), new Vector3(6, 0.25f, 4));
        // Takes the up and down of the sway out, so that the eyes rise only because of the step.
        CameraBumps.Instance!.multiY = 0;
        Input.Press(Key.W);
        float fastestBody = 0, fastestEyes = 0, body = Player.Object.Position.Y, eyes = Player.view.Head.Position.Y;
        for (var i = 0; i < 60; i++)
        {
            PassFrames(1);
            // The largest rise within a single frame, which is where a jolt would show.
            fastestBody = MathF.Max(fastestBody, Player.Object.Position.Y - body);
            fastestEyes = MathF.Max(fastestEyes, Player.view.Head.Position.Y - eyes);
            (body, eyes) = (Player.Object.Position.Y, Player.view.Head.Position.Y);
        }
        // Proves that the step was climbed; otherwise the comparison of speeds would say nothing.
        Assert.True(body > 1.2f);
        Assert.True(fastestEyes < fastestBody / 2, $"eyes {fastestEyes}, body {fastestBody}");
    }

    /// <summary>
    /// Silent and told apart only by which clip it is, as the tests compare the clips themselves.
    /// </summary>
    private static AudioClip Sound(string name) => AudioClip.Generate(name, 0.6f, _ => 0);
}
