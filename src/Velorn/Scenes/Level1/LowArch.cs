namespace Velorn.Scenes.Level1;

/// <summary>
/// The low arch between the light fence and the sweep. A lamp at its foot fills it with light. The cube behind it is in reach of a hand:
/// put down before the lamp, it makes the shade in which one passes.
/// </summary>
internal static class LowArch
{
    public const float Width = 2.4f, Height = 2.2f;

    /// <summary>It goes through the walls of both rooms.</summary>
    private const float Depth = 2 * Wall.Thickness;

    /// <summary>
    /// How steeply the beams rise, in degrees. They reach up almost to the lintel, so that nobody thinks of jumping, but no higher than a cube
    /// that leaves room to pass can hold back.
    /// </summary>
    private static readonly float[] rises = [3, 11, 20, 28, 37];
    private static readonly AudioClip clang = AudioClip.Load("Sounds/Devices/GeneratorHit.ogg");

    /// <param name="at">The middle of its threshold, on the side of the hall to which it leads along its z axis.</param>
    /// <returns>Fired once the player is through.</returns>
    public static EventList Build(SceneObject level, Vector3 at, float yaw)
    {
        var arch = level.Group("Low arch", at, yaw);
        arch.Block("Arch", new(-Width / 2, Height - 0.015f, -Depth - 0.01f), new(Width / 2, Height + 0.01f, 0.01f), Palette.Casing, 0);
        BuildBrace(arch);
        // Before the slab that hides it from the beams. He wakes before the arch, and sees what bars it.
        arch.Checkpoint("Room7_Arch", new(-5, 0, -6.8f), new(5, 2, -5.8f), heading: -8).WakesAt(arch, new(1.6f, 1, -3.3f));
        // The flashing beams may have left him too little to learn by a touch what this is.
        Healing.Pack(arch, new(2.9f, 0, -1));
        var beams = Lasers.Fan(arch, new(Width / 2, 0, -Depth / 2), -90, rises);
        // A shot is not the way: the lamp rings, loses some dust, and shines on.
        var lamp = beams[0].Object.Parent!;
        lamp.Add<WrongTarget>(wrong =>
        {
            (wrong.sounds, wrong.dust) = ([clang], Steam.Dust(lamp, default, new(0.1f), Palette.Hex("8C8F8A")));
            wrong.voice = lamp.Group("Voice").Add<AudioSource>(source => (source.Is3D, source.MaxDistance) = (true, 40));
        });
        var through = arch.Trigger("Through the arch", "Trigger", new(-Width / 2, 0, 0.6f), new(Width / 2, 2, 2)).Add<TriggerScript>().onEnter;
        arch.Hint("Arch1", new(-5, 0, -5), new(5, 2, -Depth), through);

        var end = new SceneObject("Lamp goes out", arch, active: false);
        end.Add<GoesOut>(made => (made.Beams, made.Place) = (beams, arch.ToWorld(new(0, 1, -Depth / 2))));
        through.Listen(() =>
        {
            // Behind his back it harms nobody.
            foreach (var beam in beams)
                beam.layer &= ~(1 << GameLayers.Player);
            end.SetActive(true);
        });
        foreach (var beam in beams)
            arch.LeftBehind().Add(beam, nameof(beam.SwitchOff));
        return through;
    }

    /// <summary>Fills the corner over the lamp. Where the beams lie low, one would want to jump over them.</summary>
    private static void BuildBrace(SceneObject arch)
    {
        // Behind the beams: whoever runs against it has met them first.
        const float Wide = 1.1f, High = 1.25f, From = -Depth / 2 + 0.04f;
        Vector3 corner = new(Width / 2, Height - 0.015f, From), inner = corner - new Vector3(Wide, 0, 0), lower = corner - new Vector3(0, High, 0), back = new(0, 0, -From);
        var brace = new MeshBuilder().Polygon(inner, corner, lower).Polygon(lower + back, corner + back, inner + back).Polygon(inner, lower, lower + back, inner + back);
        // The hand does not heed that layer: a cube finds its place under the brace.
        arch.Solid("Brace", brace.Build("Brace"), [Palette.Casing]).Layer = GameLayers.TransparentFX;
    }

    /// <summary>
    /// One beam after the other, from above down, before his eyes: when he takes the cube away again, the arch fills with light for the last time.
    /// </summary>
    private sealed class GoesOut : Component
    {
        /// <summary>Seconds until the first one, and between them.</summary>
        private const float First = 0.5f, Apart = 0.16f;

        /// <summary>The cosine of the angle up to which the arch is well in view.</summary>
        private const float InView = 0.7f;

        /// <summary>A beam that nothing holds back is longer.</summary>
        private const float Held = 1.5f;

        public Laser_H_Controller[] Beams = [];
        public Vector3 Place;
        private int left;
        private float wait = First;

        protected override void OnStart() => left = Beams.Length;

        protected override void OnFrame()
        {
            if (left == Beams.Length && !IsSeen())
                return;
            wait -= Time.Delta;
            if (wait > 0)
                return;
            wait += Apart;
            Beams[--left].SwitchOff();
            Enabled = left > 0;
        }

        private bool IsSeen()
        {
            var (from, to) = Beams[^1].Harm.Ends;
            return Vector3.Distance(from, to) > Held && PlayerView.Instance?.LooksTowards(Place, InView) == true;
        }
    }
}
