using Velorn.Game.Tests;

namespace Velorn.Tests;

/// <summary>Someone plays chapter 1 with mouse and keyboard, from waking up to its last checkpoint.</summary>
public sealed class Level1WalkTests : GameTest
{
    /// <summary>Where to walk; a jump starts when the place is reached.</summary>
    private static readonly (Vector2 Place, bool Jumps)[] way =
    [
        (new(0, 7), false), (new(8, 7), false), (new(24.2f, 7), false), (new(24.2f, 42.6f), false), (new(24.2f, 44), false),
        (new(21.1f, 44), true), (new(14, 44), false), (new(11, 44.8f), false),
        (new(8.9f, 45), true), (new(5, 45), false), (new(4.5f, 45.5f), true), (new(1.6f, 47), false),
        (new(0.7f, 47.4f), true), (new(-2.6f, 48.8f), false), (new(-3.5f, 49.2f), true), (new(-6.8f, 50.8f), false),
        (new(-7.7f, 51), true), (new(-11.5f, 51.5f), false), (new(-12, 53), false),
        (new(-27, 53), false), (new(-27, 55.5f), true), (new(-27, 59), false), (new(-27, 69.5f), false),
        (new(0, 69.5f), false), (new(0, 73), false),
    ];

    [Fact]
    public void IsWalkedFromTheCellToTheLodestar()
    {
        var player = Enter();
        Input.Press(Key.W);
        foreach (var (place, jumps) in way)
        {
            var waited = 0f;
            for (; Distance(player, place) > 0.35f; waited += Frame)
            {
                Assert.True(waited < 12, $"Stuck at {player.Object.Position} on the way to {place}");
                Assert.True(player.Object.Position.Y > -2, $"Fell at {player.Object.Position} on the way to {place}");
                Steer(player, place);
                World.Advance(Frame);
            }
            if (!jumps)
                continue;
            Input.Press(Key.Space);
            PassFrames(6);
            Input.Release(Key.Space);
        }
        Input.Release(Key.W);
        Assert.Equal("Room4", VelornSave.GetString("Last_Checkpoint", "", true));
        // The sleepers' lights answer.
        Assert.True(World.Find("LevelDesign/Waking")!.ActiveInHierarchy);
    }

    [Fact]
    public void WhoFallsIntoTheWellComesBackToItsRim()
    {
        VelornSave.SaveKey("Last_Checkpoint", "Room2", true);
        var player = Enter();
        var start = player.Object.Position;
        Assert.InRange(start.X, 9, 14);
        player.Object.Position = new Vector3(3.5f, 1, 43);
        Pass(3.5f);
        Assert.False(player.alive);
        Pass(6);
        Assert.NotSame(player, Controls.Instance);
        Assert.True(Vector3.Distance(start, Controls.Instance!.Object.Position) < 0.1f);
    }

    private Controls Enter()
    {
        GameContent.AddTo(World);
        FrontEndTemplate.Build(World);
        World.Scenes.Load("Level1");
        Pass(1.5f);
        return Controls.Instance!;
    }

    private static float Distance(Controls player, Vector2 place) =>
        Vector2.Distance(new Vector2(player.Object.Position.X, player.Object.Position.Z), place);

    /// <summary>Turns the mouse until the place lies ahead.</summary>
    private void Steer(Controls player, Vector2 place)
    {
        const float DegreesPerPixel = 0.1f;
        var wanted = MathF.Atan2(place.X - player.Object.Position.X, place.Y - player.Object.Position.Z) * Angles.ToDegrees;
        Input.MoveMouse(new Vector2(Angles.Difference(player.Object.WorldAngles.Y, wanted) / DegreesPerPixel, 0));
    }
}
