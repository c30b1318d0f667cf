/*
 * Makes a finished lamp switchable: it finds the glowing part and the light among its children,
 * adds a dark twin, a sound source and a flicker clip, and hands lamp parts and sounds to the
 * RealtimeCeilingLight it returns. A lamp without a glowing mesh gets no twin, and one without a
 * light gets no clip.
 */
namespace Velorn.Templates;

public static partial class Lamps
{
    /// <summary>
    /// Makes a lamp controllable by switches, shots and volumes. It flickers when it is switched on.
    /// <code>Switches.Button(room, at, 180, Lamps.Switched(Lamps.Sconce(room, over, 180)).Object);</code>
    /// </summary>
    public static RealtimeCeilingLight Switched(SceneObject lamp, bool isOn = false, Action<RealtimeCeilingLight>? setup = null)
    {
        // Strip calls its glowing part Tube, the other lamps Glow.
        var glow = lamp.FindChild("Glow") ?? lamp.FindChild("Tube");
        var light = lamp.GetInChildren<Light>(includeInactive: true);
        SceneObject? dark = null;
        if (glow?.Get<MeshRenderer>() is { } shining)
        {
            // Not in the light map, because it is switched.
            shining.IsFixed = false;
            lamp.FindChild("Pane")?.SetParent(glow);
            dark = lamp.Moving("Dark", shining.Mesh!, Palette.Casing, glow.LocalPosition, glow.LocalAngles);
        }
        lamp.Add<AudioSource>(source => (source.Is3D, source.MaxDistance) = (true, 20));
        if (light != null)
            lamp.Add<ClipPlayer>().Add(Flicker(light));
        return lamp.Add<RealtimeCeilingLight>(made =>
        {
            (made.m_light, made.rendererNeonOn, made.rendererNeonOff, made.stateAtStart) = (light, glow, dark, isOn);
            (made.soundOn, made.soundOff) = (AudioClip.Load("Sounds/Devices/LampOn.ogg"), AudioClip.Load("Sounds/Devices/LampOff.ogg"));
            // Runs last, so it can override what is set above.
            setup?.Invoke(made);
        });
    }

    private static AnimationClip Flicker(Light light)
    {
        // Read once, so the intensity must be set before: a Sconce's 0.9 drops to 0.18 at 0.1 s
        // and is back at 0.5 s.
        var full = light.Intensity;
        return new AnimationClip("CeilingLight_TurnOn").Set<Light>("Light", nameof(Light.Intensity),
            (0, 0), (0.04f, full), (0.1f, full * 0.2f), (0.22f, full * 0.3f), (0.26f, full * 0.9f), (0.34f, full * 0.5f), (0.5f, full));
    }
}
