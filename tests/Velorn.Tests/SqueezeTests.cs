using Velorn.Game.Tests;
using Velorn.Templates;

namespace Velorn.Tests;

/// <summary>Between a machine and a thin wall, floor or ceiling: people are crushed, cubes stay, and nothing comes out behind.</summary>
public sealed class SqueezeTests : GameTest
{
    private static readonly Vector3 away = new(20, 1.01f, 0);

    private readonly SceneObject room;
    private readonly Controls player;

    public SqueezeTests()
    {
        GameLayers.Apply(World.Physics);
        room = new SceneObject("Room");
        room.Barrier("Floor", new(-50, -0.3f, -50), new(50, 0, 50));
        room.Barrier("Wall", new(-4, 0, 5), new(4, 4, 5.2f));
        room.Barrier("Ceiling", new(-4, 4, -4), new(4, 4.2f, 4));
        new SceneObject("GUI").Add<GUIController>();
        player = PlayerTemplate.Build(World, away);
        Pass(1.1f);
    }

    [Theory]
    [InlineData("wall", 0, 3.2f)]
    [InlineData("ceiling", -0.3f, 0)]
    [InlineData("press", 0, 0)]
    public void NobodyIsPressedThrough(string what, float x, float z)
    {
        var floor = Start(what);
        player.Object.Position = new Vector3(x, floor + 1.01f, z);
        for (var frame = 0; frame < 180 && player.health.IsAlive; frame++)
            PassFrames(1);
        Assert.False(player.health.IsAlive);
        // There is no level to come back to.
        player.CancelAllCalls();
        AssertInside(player.Object);

        var cube = Cubes.Build(room, new(x, floor, z));
        player.Object.Position = away;
        Pass(6);
        AssertInside(cube.Object);
    }

    /// <summary>He looks away from it, and has no way of seeing it.</summary>
    [Theory, InlineData(0.5f), InlineData(0.6f), InlineData(0.75f)]
    public void APressPushesAsideWhoHasAllButLeftIt(float behindItsMiddle)
    {
        Presses.Build(room, default, new(3, 1.3f), 2.4f);
        player.Object.Position = new Vector3(0, 1.01f, behindItsMiddle);
        Pass(4);
        Assert.True(player.health.IsAlive);
        Assert.True(player.Object.Position.Z > 1);
    }

    [Fact]
    public void APressThatComesUpHurtsNobody()
    {
        var press = Presses.Build(room, default, new(3, 1.3f), 2.4f, rest: 1);
        while (press.Object.Position.Y > 0.01f)
            PassFrames(1);
        while (press.Object.Position.Y < 2.2f)
            PassFrames(1);
        player.Object.Position = new Vector3(0, 1.01f, 0);
        Pass(0.6f);
        Assert.True(player.health.IsAlive);
    }

    /// <summary>Answers how high the floor is where the victim stands.</summary>
    private float Start(string what)
    {
        switch (what)
        {
            case "wall":
                Platforms.Shuttle(room, new(2, 2), 2, 1, new Vector3(0, 0.9f, 0), new Vector3(0, 0.9f, 3.9f));
                return 0;
            case "ceiling":
                Platforms.Shuttle(room, new(2, 2), 2, 1, new Vector3(0, 0.3f, 0), new Vector3(0, 3.9f, 0));
                return 0.3f;
            default:
                Presses.Build(room, default, new(3, 3), 2.8f);
                return 0;
        }
    }

    private static void AssertInside(SceneObject one)
    {
        Assert.InRange(one.Position.Z, -5, 5);
        Assert.InRange(one.Position.Y, 0, 4);
    }
}
