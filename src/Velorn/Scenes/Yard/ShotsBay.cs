namespace Velorn.Scenes.Yard;

/// <summary>
/// A button plays a cinematic, in which a lamp comes on, a door opens and somebody speaks. On the way in an objective
/// begins and leads to the back wall. Beside the way hangs a recording.
/// </summary>
internal sealed class ShotsBay : Bay
{
    public override void Build(SceneObject bay)
    {
        Floor(bay);
        Wall.Build(bay, "Cross wall", new(-Width / 2, 6), new(Width / 2, 6), 0, Height, Palette.Bone, Wall.Thickness, Doorway.Opening(4));
        Doorway.Build(bay, new(0, 0, 6));
        var door = Doors.Sliding(bay, new(0, 0, 6));
        var lamp = Lamps.Switched(Lamps.Sconce(bay, new(-2, 2.6f, 5.84f), 180, 2, 8));
        var words = new SceneObject("Words", bay).Add<DialogController>(said => (said.dialogToActivate, said.canBeRepeated) = (["WellDone"], true));
        var shot = bay.Shot(Shots.Path("Look at the door", (0, new(3, 3.4f, 1), new(0, 1.6f, 6)), (4, new(-1, 2, 2), new(0, 1.4f, 6))))
            .At(0.6f, words.Object).At(1, lamp.Object).At(2, door.Object);
        Switches.Pedestal(bay, new(2.6f, 0, 3), 180, shot.Object);
        Recordings.Build(bay, 1, new(-2.6f, 1.2f, 3));
        bay.Objective("MoveForward").StartAt(new(-3, 0, 0.5f), new(3, 2, 1.5f)).LeadTo(new(0, 1, 9), 1.5f);
    }
}
