using Velorn.Game.Tests;
using Velorn.Templates;

namespace Velorn.Tests;

/// <summary>Cubes on a plate that shuttles: they lie still on it, also when the player puts them down during the ride.</summary>
public sealed class CubeRideTests : GameTest
{
    [Theory]
    [InlineData(30, 0)]
    [InlineData(60, 0)]
    [InlineData(60, 8)]
    public void ACubePutDownOnTheWayRidesAlong(int framesPerSecond, float up)
    {
        GameContent.AddTo(World);
        World.Scenes.Add("Ride", () => new Ride(new Vector3(0, up, up > 0 ? 0 : 15)));
        World.Scenes.Load("Ride");
        var robot = new Robot(World, 1f / framesPerSecond);
        robot.Pass(1.5f);
        var platform = World.First<MovingPlatformController>()!;
        robot.Player.Object.Position = platform.Object.Position + new Vector3(0, 1.02f, -1);
        robot.Pass(0.5f);

        var cubes = World.All<BlocScript>();
        robot.Take(cubes[1]);
        while (!platform.currentlyMoving)
            robot.Step();
        robot.Press(Key.E);
        robot.Pass(1);
        var places = cubes.Select(cube => cube.Object.Position - platform.Object.Position).ToArray();
        Assert.All(places, place => Assert.Equal(Cubes.Edge / 2, place.Y, 0.03f));
        robot.Pass(10);
        for (var i = 0; i < places.Length; i++)
            Assert.True(Vector3.Distance(places[i], cubes[i].Object.Position - platform.Object.Position) < 0.03f, $"Cube {i} drifts");
    }

    private sealed class Ride(Vector3 far) : Scene
    {
        public override void Build(World world)
        {
            new SceneObject("Utils").Add<Utils>();
            new SceneObject("GUI").Add<GUIController>();
            var place = new SceneObject("Place");
            Platforms.Shuttle(place, new(6, 6), 3, 1, Vector3.Zero, far);
            Cubes.Build(place, new(-1, 0, 1.6f));
            Cubes.Build(place, new(1.4f, 0, 1.8f));
            PlayerTemplate.Build(world, new Vector3(0, 1.05f, -1));
        }
    }
}
