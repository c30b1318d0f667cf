using Velorn.Game.Tests;

namespace Velorn.Tests;

public sealed class TeleporterTests : YardTest
{
    private readonly SceneObject near, far;

    public TeleporterTests()
    {
        var gates = World.Find("Yard/TeleportersBay")!.Children.Where(child => child.Name == "Teleporter").ToArray();
        (near, far) = (gates[0], gates[1]);
    }

    /// <summary>Walks in with a cube in his hands, and comes out with it, looking ahead, without falling back in.</summary>
    [Fact]
    public void TakesWhoWalksInWithWhatHeCarries()
    {
        var cube = World.Find("Yard/CarryingBay")!.Children.First(child => child.Name == "Cube");
        cube.Position = near.ToWorld(new Vector3(0, 0.4f, 2.4f));
        PassFrames(2);
        Use(cube, 0.8f);
        Assert.True(Player.belongings.HoldsCube);
        Player.Object.Position = near.ToWorld(new Vector3(0, 1.02f, 2));
        Player.view.Yaw = near.WorldAngles.Y + 180;
        Input.Press(Key.W);
        PassUntil(() => Vector3.Distance(Player.Object.Position, far.Position) < 2, 3);
        Input.Release(Key.W);
        PassFrames(1);
        Assert.InRange(Vector3.Distance(cube.Position, Player.Object.Position), 0.5f, 2.6f);
        Assert.Equal(1, Vector3.Dot(Player.Object.Forward, far.Forward), 0.01f);
        Assert.True(Vector3.Dot(cube.Position - far.Position, far.Forward) > 1, "the cube is behind him");
        Pass(2);
        Assert.True(Vector3.Distance(Player.Object.Position, far.Position) < 3);
        Assert.True(Player.belongings.HoldsCube);
    }

    [Fact]
    public void OneThatIsOffOrRestsTakesNobody()
    {
        var gate = near.Get<TeleporterController>()!;
        gate.Activate();
        Pass(0.5f);
        Assert.False(near.FindChild("FX")!.Active);
        var start = Player.Object.Position;
        gate.EnterTeleporter();
        Pass(1);
        Assert.Equal(start, Player.Object.Position);

        gate.Activate();
        gate.EnterTeleporter();
        Pass(0.5f);
        Player.Object.Position = start;
        gate.EnterTeleporter();
        Pass(0.5f);
        Assert.Equal(start.X, Player.Object.Position.X, 0.1f);
    }
}
