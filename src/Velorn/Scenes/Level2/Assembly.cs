/*
 * Stages a cell being put together, as one animation clip that starts by itself and carries the
 * spoken lines on its own time. Build creates the parts as groups below one place, and writes a
 * track for them into the clip while doing so. Tracks find their group by its name, so names must
 * be unique within the place. Walls come first, then the bed with its hook, then the three slits,
 * all timed by the constants at the top.
 */
namespace Velorn.Scenes.Level2;

/// <summary>
/// The assembly of a cell behind a pane: walls come down on chains, a bed is added, and the slits
/// are cut, each while she speaks of it.
/// </summary>
internal static class Assembly
{
    /// <summary>Starts after the chapter's title has disappeared.</summary>
    private const float Begin = 4, Down = 9.1f, BedDown = 13.3f, FirstSlit = 48 * Workshop.Eighth, BetweenSlits = 3 * Workshop.Eighth;

    /// <summary>What is said of it.</summary>
    private static readonly (string, float)[] spoken =
        [("WhatsThisPlace1", 1), ("WhatsThisPlace2", 6.6f), ("WhatsThisPlace3", 11.2f), ("WhatsThisPlace4", 15.6f), ("WhatsThisPlace5", 20.2f)];

    /// <summary>
    /// The height top is measured from the place's own origin, and it is both where the chains end
    /// and how far up the parts wait.
    /// </summary>
    public static void Build(SceneObject room, Vector3 at, float top)
    {
        var place = room.Group("Assembly", at);
        Workshop.HangingCell(place, default, 1, top);
        var clip = new AnimationClip("Assembly");

        // Mind the order of the arguments: arrival first, then departure. The walls leave at 4 and
        // arrive at 9.1; the bed leaves 0.7 later, at 9.8.
        var walls = Lowered("Walls", Down, Begin);
        walls.Moving("Shell", Workshop.Shell(3, isWhole: false), [Palette.Teal, Palette.WornBrass]);
        var bed = Lowered("Bed", BedDown, Down + 0.7f, new(1.5f, 0, 0.2f));
        Workshop.HangUp(walls, Workshop.Cell.Y, top - Workshop.Cell.Y);
        bed.Moving("Base", Shapes.BevelledBox(1, 0.4f, 2.2f, 0.03f), Palette.Bone, new(0, 0.24f, 0));
        bed.Moving("Mattress", Shapes.BevelledBox(0.96f, 0.14f, 2.1f, 0.05f), Palette.Cloth, new(0, 0.5f, 0));
        bed.Moving("Blanket", Shapes.BevelledBox(1, 0.06f, 0.8f, 0.02f), Palette.Blanket, new(0, 0.56f, -0.6f));

        // The chain comes down with it and goes up again without it.
        Vector3 set = new(1.5f, 0, 0.2f), away = set + new Vector3(0, top, 0);
        var hook = place.Group("Hook", away);
        Workshop.Chain(hook, new(0, top, 0), top - 0.6f);
        // Repeats the bed's place and times, so that both move as one from 9.8 to 13.3. The hook
        // then rests until 14.1 and is up again at 17.3. Whoever changes the bed's call must
        // change this too.
        clip.Move(hook.Name, AnimationClip.Curves(Curve.Eased, (0, away), (Down + 0.7f, away), (BedDown, set), (BedDown + 0.8f, set), (BedDown + 4, away)));

        // A cover disappears from each slit, with light behind it.
        for (var i = -1; i <= 1; i++)
        {
            // For i = -1, 0, 1 the slits open 48, 51 and 54 eighths into the clip.
            var time = FirstSlit + (i + 1) * BetweenSlits;
            var slit = new Vector3(i * 1.1f, 1.53f, Workshop.Cell.Z / 2 - 0.1f);
            var plate = place.Group($"Plate {i}");
            // 0.01 larger than the glow on every side and just in front of it, so that no amber
            // shows around a closed slit.
            plate.Moving("Plate", Shapes.Box(0.42f, 1.96f, 0.17f), Palette.Teal, slit);
            var light = place.Group($"Slit {i}");
            light.Fine("Glow", Shapes.Box(0.4f, 1.94f, 0.02f), [Palette.Amber], slit + new Vector3(0, 0, 0.1f));
            light.Shine(slit - new Vector3(0, 0, 0.7f), Palette.AmberLight, 1.1f, 5, 0.4f).IsFixed = false;
            light.Add<ParticleSystem>(sparks =>
            {
                (sparks.Area, sparks.Burst, sparks.Rate, sparks.Duration, sparks.Capacity) = (new(0.4f, 1.9f, 0.1f), 40, 0, 0.1f, 40);
                (sparks.Lifetime, sparks.Speed, sparks.Spread) = (new(0.4f, 1.1f), new(0.8f, 3), 180);
                (sparks.Pull, sparks.Stretch, sparks.StartSize, sparks.EndSize) = (new(0, -6, 0), 0.05f, 0.03f, 0.008f);
                (sparks.StartColour, sparks.EndColour) = (Palette.AmberLight, Workshop.FurnaceLight.WithAlpha(0));
            });
            // Plays on enabling, so showing the group in the clip is what sounds the press; no
            // separate event is needed.
            light.Add<AudioSource>(source =>
                (source.Clip, source.PlaysOnEnable, source.Is3D, source.MaxDistance) = (AudioClip.Load("Sounds/Devices/Press.ogg"), true, true, 34));
            plate.SetActive(false);
            light.SetActive(false);
            // The plates belong to the place, not to the moving walls. Shown before Down, they
            // would hang in the air without a wall.
            clip.Show(plate.Name, (0, false), (Down, true), (time, false));
            clip.Show(light.Name, (0, false), (time, true));
        }
        var player = place.Add<ClipPlayer>(made => made.PlaysOnEnable = true).Add(clip);
        // Reads the player's default clip, so the clip has to be added before.
        place.Add<SpokenAlong>(voice => (voice.clip, voice.lines) = (player.Default!, spoken));

        SceneObject Lowered(string name, float arrives, float leaves, Vector3 to = default)
        {
            var part = place.Group(name);
            // Holds still above until it leaves, then eases down to its place. Without the second
            // key it would start sinking at 0.
            clip.Move(name, AnimationClip.Curves(Curve.Eased, (0, to + new Vector3(0, top, 0)), (leaves, to + new Vector3(0, top, 0)), (arrives, to)));
            // The same position as the first key, so that the part is already up before the clip
            // has played a frame.
            part.LocalPosition = to + new Vector3(0, top, 0);
            return part;
        }
    }
}
