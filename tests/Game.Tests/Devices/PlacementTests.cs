/*
 * Follows things and the player through areas that react to them: a drop area that turns a carried
 * log into a desk, a volume that returns a thing to its stand, and an area that throws out whoever
 * is not allowed. Two helpers build the trigger volume and the movable thing. Positions are set
 * directly, and simulated time then lets the areas notice who is inside. The log test is one long
 * sequence in which each stage needs the one before it.
 */
using Velorn.Game.Tests.Player;

namespace Velorn.Game.Tests.Devices;

/// <summary>Places that wait for a thing, put it back, or throw it out.</summary>
public sealed class PlacementTests : PlayerTest
{
    /// <summary>
    /// The box reaches 2 m from its centre along x and z, so whoever is put within a metre of the
    /// middle is inside.
    /// </summary>
    private static SceneObject Volume(Vector3 at)
    {
        var volume = new SceneObject("Area") { Position = at };
        volume.Add<BoxCollider>(box => (box.Size, box.IsTrigger) = (new Vector3(4, 3, 4), true));
        return volume;
    }

    /// <summary>
    /// The tag, collider and body are in place before BlocScript is added. With its centre at 0.3
    /// and half a height of 0.25, a thing starts just above the floor.
    /// </summary>
    private static BlocScript Thing(string name, Vector3 at)
    {
        var thing = new SceneObject(name) { Tag = "Bloc", Position = at };
        thing.Add<BoxCollider>(box => box.Size = new Vector3(0.5f));
        thing.Add<RigidBody>();
        return thing.Add<BlocScript>();
    }

    [Fact]
    public void TheLogTurnsIntoADeskWhereItBelongs()
    {
        // The template is inactive and serves only as a pattern; the desk is looked up later under
        // the name PupitreLog.
        var template = new SceneObject("Desk", active: false);
        template.Add<InterrupteurController>();
        var log = Thing("Log", new Vector3(0, 0.3f, 2.5f));
        log.isLog = true;
        log.Object.Add<LogController>(made => (made.pupitreTemplate, made.dialogsToActivateWithDesk) = (template, ["Curtain"]));
        var barriers = new SceneObject("Barriers", active: false);
        var solid = new SceneObject("Colliders", barriers);
        var lamp = new SceneObject("Lamp", active: false);
        var area = Volume(new Vector3(0, 1, 10)).Add<ObjectDropArea>(made =>
            (made.requiresLog, made.barriers, made.activateOnPlayerEnterWithObject) = (true, barriers, [lamp]));

        // The first visit is made with empty hands and must not light the lamp. He then leaves,
        // picks up the log and enters anew, as it takes an entry with the log.
        Player.Object.Position = new Vector3(0, 1.01f, 10);
        Pass(0.2f);
        Assert.False(lamp.Active);
        Player.Object.Position = new Vector3(0, 1.01f, 0);
        Pass(0.2f);
        log.ActivateBloc();
        Pass(0.3f);
        Player.Object.Position = new Vector3(0, 1.01f, 10);
        Pass(0.1f);
        // The barriers appear at once, but their child with the colliders comes only up to 0.3 s
        // later.
        Assert.Equal((true, true, false), (lamp.Active, barriers.Active, solid.Active));
        Pass(0.3f);
        Assert.True(solid.Active);
        Assert.False(area.alreadyDone);

        log.DeactivateBloc();
        Pass(0.5f);
        Assert.Equal((true, false), (area.alreadyDone, log.canBeUsed));
        // The place is noted while the log still exists. Within the next 1.5 s it is removed, and
        // the desk must stand at the same x, though at a height and scale of its own.
        var place = log.Object.Position;
        Pass(1.5f);
        Assert.False(log.Exists());
        var desk = World.Find("PupitreLog")!;
        Assert.Equal((-0.78f, 1f), (desk.Position.Y, desk.LocalScale.X));
        Assert.Equal(place.X, desk.Position.X, 0.1f);
        Assert.Equal(["Curtain"], desk.Get<InterrupteurController>()!.dialogToActivate);
    }

    [Fact]
    public void AThingGoesBackToItsStandUntilItsPlateWasUsed()
    {
        var thing = Thing("Cube", new Vector3(3, 0.3f, 3));
        var stand = new SceneObject("Stand") { Position = new Vector3(-3, 0.26f, 3) };
        var plate = new SceneObject("Plate").Add<BlocSwitchScript>();
        var volume = new SceneObject("Volume").Add<PlaceObjectOnEnter>(made =>
            (made.m_object, made.m_targetPosition, made.m_switch) = (thing.Object, stand, plate));
        volume.Activate();
        Pass(0.3f);
        Assert.Equal(-3, thing.Object.Position.X, 0.01f);
        thing.Object.Position = new Vector3(3, 0.3f, 3);
        // Once the plate has been used, the same call leaves the thing at x = 3 instead of moving
        // it to the stand at -3.
        plate.m_hasBeenActivated = true;
        volume.Activate();
        Assert.Equal(3, thing.Object.Position.X, 0.01f);
    }

    [Theory]
    [InlineData(true, true)]
    [InlineData(false, false)]
    public void ADeniedAreaThrowsOutWhomItShould(bool player, bool cubes)
    {
        // The point lies at x = -10, far outside the area, so an x below -9 can only mean that
        // someone was thrown out.
        var outside = new SceneObject("Outside") { Position = new Vector3(-10, 1.1f, 0) };
        Volume(new Vector3(0, 1, 10)).Add<ForceTeleport>(made =>
            (made.considerPlayer, made.considerCubes, made.forceTPPoint_Player, made.forceTPPoint_Cubes) = (player, cubes, outside, outside));
        var cube = Thing("Cube", new Vector3(1, 0.3f, 10));
        Pass(0.2f);
        Assert.Equal(cubes, cube.Object.Position.X < -9);
        Player.Object.Position = new Vector3(-1, 1.01f, 10);
        Pass(0.2f);
        Assert.Equal(player, Player.Object.Position.X < -9);
    }
}
