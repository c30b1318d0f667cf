namespace Velorn.Tests;

/// <summary>The carriage that goes through the hall of the hanging cells.</summary>
public sealed class Chapter2CarriageTests : Chapter2Test
{
    /// <summary>It leaves with whoever steps on it, and comes for whoever stands at the other end.</summary>
    [Fact]
    public void NobodyWaitsLongForTheCarriage()
    {
        var room = Enter("NewRoom1", "Hanging cells");
        var carriage = room.GetInChildren<Ferry>()!.Object;
        float At() => carriage.LocalPosition.Z;
        var near = At();
        Stand(room, 0, 0, near);
        PassUntil(() => At() > near + 0.2f, 2);
        PassUntil(() => At() > near + 17.9f, 14);
        Stand(room, 2.5f, 0, 2);
        PassUntil(() => At() < near + 0.1f, 13);
    }

    /// <summary>Whoever hits the target on his way back is taken on, and it stays at the landing where one may come back.</summary>
    [Fact]
    public void TheCarriageNeverGoesBackFirst()
    {
        var room = Enter("NewRoom1", "Hanging cells");
        var carriage = room.GetInChildren<Ferry>()!.Object;
        float At() => carriage.LocalPosition.Z;
        Stand(room, 0, 0, At());
        PassUntil(() => At() > 24.3f, 14);
        PassUntil(() => At() < 22, 9);
        room.GetAllInChildren<InterrupteurController>().Single(one => one.Object.Name == "Target").ActivateSwitch();
        robot.Pass(0.2f);
        Assert.True(At() > 21, "It goes on back");
        PassUntil(() => At() > 24.3f, 2);
        Stand(World.Find("LevelDesign/Regulator")!, 0, 0, 1.5f);
        for (var i = 0; i < 8; i++)
        {
            robot.Pass(1);
            Assert.True(At() > 24.3f, "It has left");
        }
    }

    [Fact]
    public void TheCarriageWaitsAtTheOpenDoor()
    {
        var room = Enter("NewRoom1", "Hanging cells");
        var carriage = room.GetInChildren<Ferry>()!.Object;
        room.GetAllInChildren<InterrupteurController>().Single(one => one.Object.Name == "Target").ActivateSwitch();
        Stand(room, 0, 0, carriage.LocalPosition.Z);
        PassUntil(() => carriage.LocalPosition.Z > 24.3f, 14);
        robot.Pass(9);
        Assert.True(carriage.LocalPosition.Z > 24.3f && room.GetInChildren<PorteScript>()!.open);
    }

    [Fact]
    public void WhoFallsAfterTheHitFindsTheExitOpen()
    {
        var room = Enter("NewRoom1", "Hanging cells");
        var carriage = room.GetInChildren<Ferry>()!.Object;
        Stand(room, 0, 0, carriage.LocalPosition.Z);
        PassUntil(() => carriage.LocalPosition.Z > 14, 12);
        room.GetAllInChildren<InterrupteurController>().Single(one => one.Object.Name == "Target").ActivateSwitch();
        robot.Pass(0.5f);
        Stand(room, 4.5f, -1, 12);
        PassUntil(() => robot.Player.respawn.HasWoken, 20);
        robot.Pass(3);
        room = World.Find("LevelDesign/Hanging cells")!;
        // On board, close to the checkpoint before, which must not take the later one's place.
        Assert.InRange(Place(room).Z - room.GetInChildren<Ferry>()!.Object.LocalPosition.Z, -2, 2);
        Assert.Equal("NewRoom1_1", robot.Player.Journey.Checkpoint);
        Assert.True(room.GetInChildren<PorteScript>()!.open);
        Assert.True(room.FindChild("Line/On")!.Active);
    }
}
