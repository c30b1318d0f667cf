/*
 * Tests that a player who stays in a trigger volume gets the camera's far plane changed first and
 * three hidden objects shown only after the delay.
 */
using Velorn.Game.Tests.Player;

namespace Velorn.Game.Tests.Devices;

public sealed class WhiteDoorTests : PlayerTest
{
    [Fact]
    public void ADoorStandsBehindWhoeverHasReachedTheWhiteForSomeTime()
    {
        var far = new SceneObject("Eye").Add<Camera>();
        SceneObject[] hidden = [.. new[] { "Door", "End", "Wellies" }.Select(name => new SceneObject(name, active: false))];
        // Three metres ahead and two wide, so the player starts outside and enters only when
        // moved.
        var volume = new SceneObject("White") { Position = Player.Object.Position + new Vector3(0, 0, 3), Tag = "Trigger" };
        volume.Add<BoxCollider>(box => (box.Size, box.IsTrigger) = (new Vector3(2), true));
        volume.Add<TriggerScript>();
        volume.Add<ShowWhiteDoorController>(white =>
            (white.delay, white.envCam, white.whiteDoor, white.endCheckpoint, white.wellies) = (4, far, hidden[0], hidden[1], hidden[2]));

        Player.Object.Position = volume.Position;
        // Half a second short of the delay of 4 s; the second that follows goes past it.
        Pass(3.5f);
        Assert.Equal(500, far.FarPlane);
        Assert.DoesNotContain(hidden, thing => thing.Active);
        Pass(1);
        Assert.All(hidden, thing => Assert.True(thing.Active));
    }
}
