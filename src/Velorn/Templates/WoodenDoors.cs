namespace Velorn.Templates;

/// <summary>Doors of boards, whose two wings slide into the wall. Light falls through the gaps between their boards.</summary>
public static class WoodenDoors
{
    private const float Thickness = 0.07f, Gap = 0.014f, Wider = 0.012f;

    private static readonly AudioClip opening = AudioClip.Load("Sounds/Devices/DoorOpen.ogg");

    /// <summary>In an opening of that size. The middle of the door stands on the floor, and its knobs are on the side from which it looks along its z axis.</summary>
    /// <param name="behind">What shines through the gaps.</param>
    public static PorteScript Build(SceneObject parent, Vector3 at, float yaw, float width, float height, Material wood, Material behind)
    {
        var door = parent.Group("Wooden door", at, yaw);
        door.Tag = "Porte";
        var wings = new SceneObject("Mesh", door);
        var clip = new AnimationClip("Open");
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var name = side < 0 ? "Left" : "Right";
            var wing = new SceneObject(name, wings) { LocalPosition = new Vector3(side * width / 2, 0, 0) };
            AddBoards(wing, -side, width / 2, height, wood, behind);
            // What shines through is behind the door, and not in its open wings.
            clip.Show($"{name}/Cracks", (0, true), (0.25f, false));
            // A little further than into the frame, where its dark edge would look like a slit.
            clip.Move(name, (0, wing.LocalPosition), (1.4f, wing.LocalPosition * 2.03f));
        }
        var moving = wings.Add<ClipPlayer>().Add(clip);
        var bar = door.Add<BoxCollider>(box => (box.Centre, box.Size) = (new Vector3(0, height / 2, 0), new Vector3(width, height, 0.1f)));
        var sound = door.Add<AudioSource>(source => (source.Is3D, source.MaxDistance) = (true, 26));
        return door.Add<PorteScript>(made =>
        {
            (made.m_animationToUse, made.instantCollider, made.useInstantCollider) = (moving, bar, true);
            (made.m_audioSource, made.openSound, made.closeSound) = (sound, opening, opening);
        });
    }

    /// <summary>From the frame towards the middle.</summary>
    private static void AddBoards(SceneObject wing, int way, float width, float height, Material wood, Material behind)
    {
        var count = Math.Max(2, (int)MathF.Round(width / 0.22f));
        var board = width / count;
        var boards = new MeshBuilder();
        // Down to the floor: what lies behind the door would shine through below it as a dashed line.
        var high = height - 0.015f;
        for (var i = 0; i < count; i++)
            boards.Box(new Vector3(way * (i + 0.5f) * board, high / 2, 0), new(board, high, Thickness));
        // Close together: their joints are those of the wood's texture.
        wing.Moving("Boards", boards.Build("Boards"), wood);
        // It holds people up until it is out of their way.
        wing.Group("Barrier").Add<BoxCollider>(box => (box.Centre, box.Size) = (new(way * width / 2, height / 2, 0), new(width, height, Thickness)));
        var cracks = new MeshBuilder();
        for (var i = 1; i <= count; i++)
        {
            // Flush with both faces: further in, the boards would cut them to dashes from afar. There they are wider,
            // because lines narrower than a pixel are wavy.
            foreach (var face in (ReadOnlySpan<int>)[-1, 1])
            {
                var middle = new Vector3(way * (i * board - Gap / 2), height / 2, face * (Thickness / 2 + 0.003f));
                AddLine(cracks.From(Seen.Near), middle, face, Gap);
                AddLine(cracks.From(Seen.Afar, off: Wider / 2), middle, face, Gap + Wider);
            }
        }
        // From afar, or on a picture of few pixels, the light takes up no more than a third of the door.
        wing.Fine("Cracks", cracks.Build("Cracks", isMeasured: false, room: (board / 3 - Gap - Wider) / 2), [behind]);
        foreach (var up in (ReadOnlySpan<float>)[0.15f, 0.85f])
            wing.Moving("Band", Shapes.BevelledBox(width * 0.86f, 0.06f, Thickness + 0.02f, 0.006f), Palette.WornBrass, new Vector3(way * width * 0.45f, up * height, 0));
        wing.Moving("Knob", Shapes.Sphere(0.04f), Palette.Brass, new Vector3(way * (width - 0.1f), MathF.Min(1.05f, height / 2), -0.08f));

        // Flat: from aslant one would see the sides of a box, which would cover the boards between them.
        void AddLine(MeshBuilder to, Vector3 middle, int face, float wide)
        {
            var (right, down) = (new Vector3(-face * wide, 0, 0), new Vector3(0, 0.08f - height, 0));
            to.Rectangle(middle - (right + down) / 2, right, down);
        }
    }
}
