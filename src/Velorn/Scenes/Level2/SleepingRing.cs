namespace Velorn.Scenes.Level2;

/// <summary>
/// A ring for shots that wakes once somebody stands before a shut door and wonders what opens it. Not before: it would answer what he has
/// not asked yet. Whoever shoots it in its sleep sees it blink.
/// </summary>
internal sealed class SleepingRing : Component
{
    /// <summary>Seconds that he wonders.</summary>
    private const float Wonders = 1.2f;

    private const float Reach = 30;

    public InterrupteurController ring = null!;

    private PorteScript door = null!;
    private Bounds before;
    private SceneObject glow = null!;
    private AudioSource voice = null!;
    private float stood;

    /// <param name="door">What it opens.</param>
    /// <param name="before">Where one stands before that door, in the room's axes.</param>
    /// <param name="line">Said to somebody who goes on shooting at it in its sleep.</param>
    /// <param name="target">What it switches.</param>
    public static SleepingRing Build(SceneObject room, Vector3 at, PorteScript door, Bounds before, string line, SceneObject target)
    {
        var ring = Switches.Target(room, at, 0, target);
        ring.IsNowUnusable();
        var sleep = room.Group("Sleep of the ring").Add<SleepingRing>(made => (made.ring, made.door, made.before) = (ring, door, before));
        sleep.voice = ring.Object.Group("Waking").Add<AudioSource>(source =>
            (source.Clip, source.Is3D, source.MinDistance, source.MaxDistance) = (AudioClip.Load("Sounds/Devices/FieldOn.ogg"), true, 6, Reach));
        sleep.glow = ring.Object.Group("Glow");
        sleep.glow.Shine(new(0, 0, 0.9f), Palette.CyanLight, 1.6f, 5, 0.3f).IsFixed = false;
        sleep.glow.SetActive(false);
        // It lights the wall for whoever looks back, until it has been shot.
        ring.m_onActivate.Add(sleep.glow, nameof(SceneObject.SetActive), false);
        ring.m_onDeactivate.Add(sleep.glow, nameof(SceneObject.SetActive), true);

        // Drowsily: it opens its eye, and falls asleep again.
        var blink = ring.Object.Group("Blink", new(0, 0, 0.1f));
        var eye = blink.Group("Eye");
        eye.Fine("Ring", Forms.Ring(0.24f, 0.36f, 0.03f), [Palette.Cyan], default, new(90, 0, 0));
        eye.Shine(new(0, 0, 0.6f), Palette.CyanLight, 0.7f, 3, 0.3f).IsFixed = false;
        eye.SetActive(false);
        var blinks = blink.Add<ClipPlayer>().Add(new AnimationClip("Blink").Show("Eye", (0, true), (0.2f, false), (0.4f, true), (1.1f, false)));
        var shot = WrongTarget.Build(ring.Object, () => !sleep.Enabled, line, AudioClip.Load("Sounds/Devices/FieldOff.ogg"));
        shot.IsOnTarget = (_, _) => !sleep.Enabled;
        shot.onHit.Add(blinks, nameof(ClipPlayer.Play));
        return sleep;
    }

    /// <summary>For whoever starts later: it was shot, and what it switches is on.</summary>
    public void LeaveOn()
    {
        Wake();
        ring.activated = true;
        ring.SetOnMaterials();
        glow.SetActive(false);
    }

    private void Wake()
    {
        ring.IsNowUsable();
        glow.SetActive(true);
        Enabled = false;
    }

    protected override void OnFrame()
    {
        var wonders = !door.open && Controls.Instance is { } player && before.Contains(Object.ToLocal(player.Object.Position));
        stood = wonders ? stood + Time.Delta : 0;
        if (stood < Wonders)
            return;
        Wake();
        voice.Play();
    }
}
