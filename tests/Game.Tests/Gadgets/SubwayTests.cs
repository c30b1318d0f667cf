/*
 * Sends a train off in the wrong and in the right order and follows the player, the two cubes and
 * the teleporter until all is settled. Build enters a level and wires up the train with short
 * clips for leaving and arriving and a longer one for the ride. The wrong order brings everything
 * back to where it was, while the right one takes the player through a cinematic to the arrival
 * place.
 */
using Velorn.Game.Tests.Player;

namespace Velorn.Game.Tests.Narrative;

/// <summary>A train that waits for nobody who is not in it.</summary>
public sealed class SubwayTests : LevelTest
{
    private static readonly Vector3 arrival = new(4, 1.05f, 4);

    private SubwayKinematicController train = null!;
    private BlocScript left = null!, right = null!;

    [Fact]
    public void LeavesWithoutThePlayerAndBringsAllBack()
    {
        Build();
        train.WrongOrder();
        train.SubwayLeave();
        // The cube is put away at once, within the call and before any time passes.
        Assert.False(left.Object.Active);
        Pass(3);
        Assert.False(train.teleporter1!.isUsable);
        // Asked again while it is away, it does nothing.
        train.SubwayLeave();
        Pass(8);
        Assert.True(Vector3.Distance(Player.Object.Position, new(0, 1.05f, 0)) < 0.2f);
        Assert.True(train.teleporter1.isUsable);
        // This must be false again, as the train could otherwise not be called a second time,
        // which the end of this test does.
        Assert.False(train.called);
        foreach (var cube in (ReadOnlySpan<BlocScript>)[left, right])
        {
            // The cubes return to physics as well as to their places. A cube that stayed kinematic
            // or without gravity would hang in the air.
            Assert.True(cube.Object.Active && cube.m_rigidbody is { IsKinematic: false, UsesGravity: true });
            Assert.Equal(cube.respawnPosition.Z, cube.Object.Position.Z, 0.1f);
        }
        // And it can be taken the right way.
        train.GoodOrder();
        train.SubwayLeave();
        Pass(18);
        Assert.Equal(arrival.X, Player.Object.Position.X, 0.1f);
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void CarriesThePlayerOnce(bool skips)
    {
        Build();
        train.GoodOrder();
        train.SubwayLeave();
        // The player is moved into the train within the call itself.
        Assert.Equal(-4, Player.Object.Position.X, 0.1f);
        Pass(5);
        Assert.True(Player.control.IsInCinematic);
        if (skips)
            Player.cinematics.Skip();
        // Unskipped, 5 + 13 = 18 s outlast the ride clip of 14.2 s. Skipped, a single second has
        // to do.
        Pass(skips ? 1 : 13);
        Assert.Equal(arrival.X, Player.Object.Position.X, 0.1f);
        Assert.True(Player.CanControlCharacter());
        Player.Object.Position = new Vector3(0, 1.05f, 0);
        // Another 15 s go beyond the moment when a skipped ride would have ended by itself.
        // Nothing left over from it may then move the player again.
        Pass(15);
        Assert.Equal(0, Player.Object.Position.X, 0.1f);
    }

    private void Build()
    {
        Enter(4);
        (left, right) = (Cube(6), Cube(8));
        var plate = new SceneObject("Plate").Add<BlocSwitchScript>();
        // One cube lies on the plate and the other does not, so the train has to bring back both
        // kinds.
        plate.currentDroppedBloc = left;
        var pad = new SceneObject("Pad").Add<TeleporterController>();
        var ride = World.Build(() =>
        {
            // The ride starts inactive, so its camera and clip do not run before the train leaves.
            var made = new SceneObject("Ride", active: false);
            made.Add<Camera>();
            made.Add<ClipPlayer>().Add(new AnimationClip("Ride", 14.2f));
            return made.Add<KineScript>();
        });
        train = new SceneObject("Train").Add<SubwayKinematicController>(made =>
        {
            (made.cube1, made.cube2, made.staticBlocSwitch, made.teleporter1) = (left.Object, right.Object, plate, pad);
            made.subwayAnim = new SceneObject("Cars").Add<ClipPlayer>().Add(new AnimationClip("SubwayLeave", 2)).Add(new AnimationClip("SubwayArrive", 2));
            made.playerTempPos = new SceneObject("Inside") { Position = new(-4, 1.05f, 0) };
            made.playerFinalPos = new SceneObject("Arrival") { Position = arrival };
            made.subwayLeaveCamAnim = ride.Object;
        });
        // Time for the cubes to settle: their centre is at 0.45 and their half height is 0.4, so
        // they start 5 cm above zero.
        Pass(0.5f);
    }

    private BlocScript Cube(float z)
    {
        var cube = new SceneObject("Cube") { Position = new(3, 0.45f, z), Tag = "Bloc" };
        cube.Add<BoxCollider>(box => box.Size = new Vector3(0.8f));
        cube.Add<RigidBody>();
        var made = cube.Add<BlocScript>();
        // The cube is made after the level was entered, so the test itself has to make this call.
        made.FirstInitAfterLevelLoad();
        return made;
    }
}
