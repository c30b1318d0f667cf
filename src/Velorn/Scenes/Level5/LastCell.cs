using Velorn.Scenes.Level1;

namespace Velorn.Scenes.Level5;

/// <summary>
/// The end of the loop: a copy of the first cell. When the player puts the box on the marked place,
/// he faints and chapter 1 begins again.
/// </summary>
internal static class LastCell
{
    /// <summary>The first cell's door lies there, and looks east.</summary>
    private static readonly Vector3 size = new(7, 3.4f, 9.5f), door = new(size.X / 2 + Wall.Thickness / 2, 0, 7);

    /// <summary>Far enough from the bed for putting something down.</summary>
    private static readonly Vector3 shadow = new(-1.05f, 0, 2.9f);

    /// <param name="at">The middle of its door's threshold, in the way's axes. The entrance is in the west.</param>
    public static SceneObject Build(SceneObject way, Vector3 at, BlocScript box, SceneObject shots)
    {
        var end = way.Group("End room", at);
        var room = Room.Build(end, "Cell", door, 180, size, new() { SideWalls = Palette.Teal, Open = [Side.North] }, Way.Hole(Side.East, door.Z, 0, Doorway.Width, Doorway.Height));
        Cell.BuildSlits(room);
        Cell.BuildBed(room, isLater: true);
        Lamps.Strip(room, new(-2.2f, size.Y - 0.03f, 2.2f), 1.6f, 90, 0.45f, 7);
        room.Beam(new(0.6f, 12, 34), new(0, 0, 5), Palette.AmberLight, 9, 60, 14, 0.2f);
        room.Dust(new(-2.5f, 0.2f, 2), new(2.5f, 2.6f, 9), Palette.AmberLight);
        room.Hum("Ambience/Cell", new(0, 2, 5), 16, 0.7f, 6);
        Lodestar.Build(room, new(0, 9, 62));

        BuildWelcome(end);

        var place = room.Trigger("Shadow", "Untagged", shadow - new Vector3(1, 0, 1), shadow + new Vector3(1, 1, 1));
        Keepsakes.Mark(place, "Dark square", new(0.56f, 0.012f, 0.56f));
        var ending = end.Group("Loop ending");
        ending.Add<FinalLoopEndingKineController>(made => (made.finalPandorasBox, made.finalKineToActivate) = (box, Faint(room, shots, box)));
        place.Add<ObjectDropArea>(area => (area.requiresPandora, area.activateOnDroppedObject) = (true, [ending]));
        end.SetActive(false);
        return end;
    }

    /// <summary>
    /// The light to which one runs: in front of the wall that is seen from the corridor, on which it has no edges, and far from the pale one
    /// with the slits, which would be burnt out. For whoever has come in it goes down slowly, and never quite out.
    /// </summary>
    private static void BuildWelcome(SceneObject end)
    {
        const float Strength = 4;
        var lamp = end.Shine(new(4.6f, 1.9f, 0.9f), Palette.Hex("FFE9C4"), Strength, 7, 0.5f);
        lamp.Object.Name = "Welcome";
        // Eyes take half the light for little less: it goes fast at first, or all of the dark would come in the last second.
        var fading = lamp.Object.Add<ClipPlayer>().Add(new AnimationClip("Fade").Set<Light>("", nameof(Light.Intensity),
            (0, Strength), (3, Strength * 0.6f), (7, Strength * 0.3f), (12, Strength * 0.12f)));
        end.Trigger("Inside", "Trigger", new(1.2f, 0, -3), new(3, 2.4f, 3)).Add<TriggerScript>().onEnter.Listen(() => fading.Play());
    }

    /// <summary>The player falls, and the picture turns black.</summary>
    private static KineScript Faint(SceneObject room, SceneObject shots, BlocScript box)
    {
        Vector3 Place(float x, float y, float z) => shots.ToLocal(room.ToWorld(new Vector3(x, y, z)));
        Vector3 standing = Place(0.7f, 1.66f, 3.6f), sinking = Place(-0.9f, 1.1f, 2.9f), lying = Place(-2.5f, 0.75f, 1.5f);
        var clip = Shots.Path("Faint", (0, standing, Place(shadow.X, 0.2f, shadow.Z)), (3.5f, standing, Place(shadow.X, 0.2f, shadow.Z)),
            (6, sinking, Place(-2.4f, 0.5f, 2.2f)), (9, lying, Place(-1.2f, 1.6f, 8)), (14, lying, Place(-1.6f, 3.4f, 5)), (24, lying, Place(-1.8f, 3.4f, 3.4f)));
        clip.Call(1.2f, nameof(FinalKineController.SavePandoraPosition)).Call(4.5f, nameof(FinalKineController.StartFaintEffects));
        return shots.Shot(clip, shot =>
        {
            (shot.finalKine, shot.fadeAtEnd) = (true, false);
            // Once he has seen it to its end.
            shot.skippable = GameProgress.HasAchieved("loopEnding").Value;
            shot.Object.Add<AudioSource>(breath => (breath.Clip, breath.Loop, breath.Volume) = (AudioClip.Load("Sounds/Ambience/Breath.ogg"), true, 0.7f));
            shot.Object.Add<FinalKineController>(faint => faint.finalPandorasBox = box.Object);
        });
    }
}
