namespace Velorn.Templates;

/// <summary>
/// Red laser beams that damage, and mines with rotating, deadly arms of light. The eye of their casing is bright
/// while they are on.
/// </summary>
public static class Lasers
{
    private static readonly AudioClip hum = AudioClip.Load("Sounds/Devices/Laser.ogg");
    private static readonly AudioClip on = AudioClip.Load("Sounds/Devices/LaserOn.ogg");
    private static readonly AudioClip warns = AudioClip.Load("Sounds/Devices/LaserWarns.ogg");
    private static readonly AudioClip off = AudioClip.Load("Sounds/Devices/LaserOff.ogg");

    private static readonly Colour light = Palette.Hex("FF4A28");
    private static readonly Material field = Palette.Glowing("Danger", Palette.Hex("FF3A1C"), 0.12f);

    /// <summary>A beam from the place along the heading, up to the first obstacle. The casing is behind the place.</summary>
    public static Laser_H_Controller Beam(SceneObject parent, Vector3 at, float yaw, float pitch = 0)
    {
        var laser = new SceneObject("Laser", parent) { LocalPosition = at, LocalAngles = new Vector3(pitch, yaw, 0), Tag = "Laser" };
        laser.Moving("Casing", Shapes.BevelledBox(0.2f, 0.2f, 0.26f, 0.03f), Palette.Casing, new Vector3(0, 0, -0.13f));
        laser.Moving("Ring", Forms.Ring(0.05f, 0.075f, 0.04f, 24), Palette.Brass, new Vector3(0, 0, 0.005f), new Vector3(90, 0, 0));
        var eye = laser.Moving("Eye", Forms.Disc(0.05f, 0.02f, 20), Palette.Vermilion, new Vector3(0, 0, 0.01f), new Vector3(90, 0, 0));
        var dark = laser.Moving("Dark eye", Forms.Disc(0.05f, 0.02f, 20), Palette.Steel, new Vector3(0, 0, 0.01f), new Vector3(90, 0, 0));
        // No shadows on the floor, where they would look like dirt.
        laser.CastNoShadows();
        return Shines(laser, eye, dark);
    }

    /// <summary>
    /// A low lamp against a wall whose beams fan out over all that lies before it. Together they hurt like one, and nobody runs through them.
    /// What stands close before it keeps all of them back.
    /// </summary>
    /// <param name="at">The middle of its foot, at the wall. It shines along the heading.</param>
    /// <param name="rises">How steeply each beam rises, in degrees.</param>
    public static Laser_H_Controller[] Fan(SceneObject parent, Vector3 at, float yaw, params ReadOnlySpan<float> rises)
    {
        const float Wide = 0.4f, High = 0.46f, Deep = 0.2f, Eye = 0.24f, Lens = 0.15f;
        var lamp = parent.Group("Lamp", at, yaw);
        lamp.Block("Casing", new(-Wide / 2, 0, 0), new(Wide / 2, High, Deep), Palette.Casing, 0.03f);
        Vector3 front = new(0, Eye, Deep), facing = new(90, 0, 0);
        lamp.Detail("Ring", Forms.Ring(Lens, Lens + 0.03f, 0.04f, 32), Palette.Brass, front, facing);
        var shining = lamp.Moving("Eye", Forms.Disc(Lens, 0.02f, 32), Palette.Vermilion, front + new Vector3(0, 0, 0.008f), facing);
        var dark = lamp.Moving("Dark eye", Forms.Disc(Lens, 0.02f, 32), Palette.Steel, front + new Vector3(0, 0, 0.008f), facing);
        lamp.CastNoShadows();
        var beams = new Laser_H_Controller[rises.Length];
        for (var i = 0; i < beams.Length; i++)
        {
            // They begin inside the casing: whatever touches it stands before them.
            var laser = new SceneObject("Laser", lamp) { LocalPosition = new(0, Eye, Deep / 2), LocalAngles = new(-rises[i], 0, 0), Tag = "Laser" };
            beams[i] = i == 0 ? Shines(laser, shining, dark) : Shines(laser);
            beams[i].throwsBack = true;
            // They end close to the edge of an opening, and shall not shine over it.
            beams[i].m_currentLaserImpactScript!.flare!.Get<LensFlare>()!.Radius = 0.15f;
        }
        foreach (var beam in beams)
            beam.sameLamp = beams;
        return beams;
    }

    /// <summary>Makes it a beam. Its eye is bright while it is on, and dark otherwise.</summary>
    private static Laser_H_Controller Shines(SceneObject laser, SceneObject? eye = null, SceneObject? dark = null)
    {
        AddLine(laser, 0.028f);
        var (loop, click) = AddSounds(laser);
        var impact = Impact(laser);
        var warning = new SceneObject("Warning", laser) { LocalPosition = new Vector3(0, 0, 0.06f) };
        warning.Add<LensFlare>(flare => (flare.Colour, flare.Brightness) = (light, 0.36f));
        warning.SetActive(false);
        return laser.Add<Laser_H_Controller>(made =>
        {
            (made.activated, made.constant, made.m_onMesh, made.m_offMesh) = (true, true, eye, dark);
            // Those without an eye belong to another one's lamp, which hums for all.
            (made.loopAudioSource, made.onOffAudioSource) = (eye == null ? null : loop, click);
            (made.laserSound, made.m_laserOn, made.m_laserOff, made.m_laserWarns) = (hum, on, off, warns);
            (made.m_currentLaserImpact, made.m_currentLaserImpactScript, made.m_warningMesh) = (impact.Object, impact, warning);
        });
    }

    /// <summary>A horizontal arm of light of that length, rotating around its post. Deadly.</summary>
    /// <param name="turns">False for an arm that something else turns.</param>
    public static Laser_H_Controller Mine(SceneObject parent, Vector3 at, float length, bool turns = true)
    {
        var mine = new SceneObject("Mine", parent) { LocalPosition = at, Tag = "Laser" };
        mine.Moving("Hub", Shapes.Cylinder(0.22f, 0.3f, 24), Palette.Casing);
        mine.Moving("Collar", Forms.Ring(0.2f, 0.26f, 0.06f, 28), Palette.Brass);
        var eye = mine.Moving("Eye", Shapes.BevelledBox(0.1f, 0.1f, 0.06f, 0.02f), Palette.Vermilion, new Vector3(0, 0, 0.22f));
        AddLine(mine, 0.05f);
        var zone = new SceneObject("KillZone", mine) { LocalPosition = new Vector3(0, 0, length / 2) };
        zone.Add<BoxCollider>(deadly => (deadly.Size, deadly.IsTrigger) = (new Vector3(0.16f, 0.16f, length), true));
        var (loop, click) = AddSounds(mine);
        var turning = turns ? mine.Add<Rotate>() : null;
        return mine.Add<Laser_H_Controller>(made =>
        {
            (made.activated, made.constant, made.isMine, made.m_onMesh, made.rotateCom) = (true, true, true, eye, turning);
            (made.armLength, made.showIfTouchesNothing) = (length, true);
            (made.loopAudioSource, made.onOffAudioSource) = (loop, click);
            (made.laserSound, made.m_laserOn, made.m_laserOff, made.m_laserWarns) = (hum, on, off, warns);
        });
    }

    /// <summary>Half the width of the strip in which a beam touches somebody, with room to spare.</summary>
    public const float Danger = PlayerTemplate.Radius + 0.1f;

    /// <summary>Makes it switch on and off periodically. The delay is for staggering several lasers.</summary>
    public static Laser_H_Controller Blinks(this Laser_H_Controller laser, float seconds, float pause, float delay = 0)
    {
        (laser.constant, laser.onDuration, laser.offDuration, laser.firstTempDelay) = (false, seconds, pause, delay);
        return laser;
    }

    /// <summary>
    /// A strip on the floor below beams along x: whoever stands beside it is safe from them. Between its edges it is red, but not
    /// while they rest and one may cross it.
    /// </summary>
    /// <param name="beam">One of them.</param>
    public static SceneObject Strip(SceneObject parent, float from, float to, float z, Laser_H_Controller beam)
    {
        var strip = parent.Group("Danger strip", new((from + to) / 2, 0, z));
        // It goes on and off with the beam's eye.
        strip.Fine("Field", Shapes.Box(to - from, 0.01f, 2 * Danger), [field], new(0, 0.002f, 0)).SetParent(beam.m_onMesh);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            strip.Fine("Edge", Shapes.Box(to - from, 0.012f, 0.04f), [Palette.Vermilion], new(0, 0.004f, side * Danger));
        return strip;
    }

    /// <summary>Makes it move to another place, in its parent's axes, and back, with a pause at both ends.</summary>
    public static Laser_H_Controller Wanders(this Laser_H_Controller laser, Vector3 to, float speed, float rest)
    {
        var nodes = Paths.Round(laser.Object.Parent!, rest, laser.Object.LocalPosition, to);
        (laser.movingLaser, laser.movingSpeed, laser.currentWaypoint) = (true, speed, nodes[1].Object);
        laser.timerBeforeNextWaypoint = rest;
        var approach = laser.m_approach = new SceneObject("Approach", laser.Object, active: false);
        approach.Add<Light>(shine => (shine.Colour, shine.Range, shine.Size) = (Palette.VermilionLight, 7, 0.3f));
        approach.Add<AudioSource>(source =>
            (source.Clip, source.PlaysOnEnable, source.Is3D, source.MinDistance, source.MaxDistance, source.Pitch) = (warns, true, true, 2, 18, 0.8f));
        return laser;
    }

    private static void AddLine(SceneObject laser, float width) => laser.Add<LineRenderer>(line =>
    {
        (line.StartWidth, line.EndWidth, line.Glow) = (width, width, 4);
        (line.StartColour, line.EndColour) = (light, light);
    });

    private static (AudioSource Loop, AudioSource Click) AddSounds(SceneObject laser)
    {
        var loop = laser.Add<AudioSource>(source =>
            (source.Group, source.Is3D, source.Loop, source.MinDistance, source.MaxDistance, source.Volume) = (SoundGroup.Signals, true, true, 1, 12, 0.7f));
        var click = laser.Add<AudioSource>(source => (source.Is3D, source.MaxDistance) = (true, 18));
        return (loop, click);
    }

    /// <summary>The impact: a bright spot with a star, and sparks.</summary>
    private static LaserPoint Impact(SceneObject laser)
    {
        var impact = new SceneObject("Impact", laser);
        var spot = impact.Moving("Spot", Forms.Disc(0.045f, 0.006f, 16), Palette.Vermilion, default, new Vector3(90, 0, 0));
        var star = new SceneObject("Flare", impact) { LocalPosition = new Vector3(0, 0, 0.04f) };
        star.Add<LensFlare>(flare => (flare.Colour, flare.Brightness) = (light, 0.22f));
        var sparks = new SceneObject("Sparks", impact).Add<ParticleSystem>(system =>
        {
            (system.Rate, system.Capacity, system.Lifetime, system.Speed, system.Spread) = (9, 12, new(0.2f, 0.55f), new(0.6f, 1.8f), 55);
            (system.Pull, system.Stretch, system.StartSize, system.EndSize) = (new Vector3(0, -6, 0), 0.05f, 0.012f, 0.004f);
            (system.StartColour, system.EndColour) = (Palette.AmberLight, light.WithAlpha(0));
        });
        return impact.Add<LaserPoint>(point => (point.hitTexture, point.flare, point.particles) = (spot, star, sparks));
    }
}
