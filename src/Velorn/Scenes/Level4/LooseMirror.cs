namespace Velorn.Scenes.Level4;

/// <summary>
/// The first hall's first mirror only stands on its post, and is the one that is missing in the next hall. It can be taken as soon as somebody
/// has seen that. Put back there it clicks in, and can be turned again.
/// </summary>
internal sealed class LooseMirror : Component
{
    /// <summary>Seconds after her words until it catches the light.</summary>
    private const float Patience = 45;

    private static readonly AudioClip click = AudioClip.Load("Sounds/Devices/CoreIn.ogg");

    private LightLaserController lamp = null!;
    private SceneObject near = null!, glint = null!;
    private AudioSource voice = null!;

    public BlocScript Mirror { get; private set; } = null!;

    public LightMirrorController Turning { get; private set; } = null!;

    /// <summary>Turns it while it stands on its post.</summary>
    public InterrupteurController Button { get; private set; } = null!;

    /// <param name="yaw">Its glass looks along the x axis.</param>
    public static LooseMirror Build(SceneObject room, LightLaserController lamp, Vector3 at, float yaw, float buttonYaw)
    {
        const float Foot = LightBeams.Height - LightBeams.HandMirrorTall / 2, Tall = Foot - 0.06f;
        var mirror = LightBeams.HandMirror(room, at + new Vector3(0, Foot, 0), yaw);
        var turning = mirror.Get<LightMirrorController>()!;
        var stand = LightBeams.Stand(room, at, Tall, buttonYaw);
        stand.Detail("Neck", Shapes.Cylinder(0.1f, Foot - Tall, 28), Palette.Casing, new(0, (Foot + Tall) / 2 - 0.01f, 0));
        LightBeams.Turntable(stand, new(0, Foot, 0));
        var button = LightBeams.TurningButton(stand, turning);
        lamp.makeUsableOnActivate.Add(button);
        mirror.home = room.Group("Home of the mirror", at + new Vector3(0, LightBeams.Height, 0), yaw);
        mirror.StandIn(mirror.home);
        mirror.canBeUsed = false;
        var near = mirror.Object.FindChild("Near")!;
        near.SetActive(false);
        var glint = mirror.Object.Group("Glint", new(0.12f, 0.3f, 0));
        Glint.Build(glint, LightBeams.Gleam);
        glint.SetActive(false);
        var voice = stand.Add<AudioSource>(source => (source.Is3D, source.MaxDistance) = (true, 16));
        var made = stand.Add<LooseMirror>(loose =>
        {
            (loose.lamp, loose.Mirror, loose.Turning, loose.Button) = (lamp, mirror, turning, button);
            (loose.near, loose.glint, loose.voice) = (near, glint, voice);
        });
        mirror.onPickup.Listen(made.OnTaken);
        mirror.onDrop.Listen(made.OnPutDown);
        return made;
    }

    /// <summary>From now on it can be taken, and its button no longer depends on the light.</summary>
    public void Loosen()
    {
        if (!lamp.makeUsableOnActivate.Remove(Button))
            return;
        Button.SetCanBeUsed(false);
        // What looks at the stand means the button, and everything above it the mirror.
        Switches.Reach(Button, new(0, -0.2f, -0.3f), new(0.7f, 0.7f, 0.7f));
        Mirror.canBeUsed = true;
        near.SetActive(true);
    }

    /// <summary>Whoever has searched for long sees it shine from the next hall.</summary>
    public void CatchTheLight() => CallLater(nameof(Shine), Patience);

    /// <summary>It stands where it was missing, and stays there.</summary>
    public void Keep()
    {
        Loosen();
        Mirror.StayInPlace();
        OnTaken();
    }

    private void Shine() => glint.SetActive(true);

    private void OnTaken()
    {
        CancelCalls(nameof(Shine));
        glint.SetActive(false);
        Button.SetCanBeUsed(false);
        // Whoever brings it back finds it as it stood.
        var home = Mirror.home!;
        if (Vector3.Distance(Mirror.Object.Position, home.Position) < 0.05f)
            home.LocalAngles = new(0, Turning.Heading, 0);
    }

    private void OnPutDown()
    {
        if (!Mirror.IsHome)
            return;
        voice.PlayOnce(click);
        Button.SetCanBeUsed(true);
    }
}
