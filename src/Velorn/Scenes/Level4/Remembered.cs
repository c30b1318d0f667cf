/*
 * Shows a glowing outline of the mirror while the player stands by the footprints, with a chime as
 * it appears. Build hands the outline and the voice to a component on the ring itself, which keeps
 * running while the outline is switched off. OnFrame moves one strength between 0 and 1, and both
 * the outline's visibility and the colours of the two shared materials follow from it.
 */
namespace Velorn.Scenes.Level4;

/// <summary>Whoever stands in the footprints sees what used to stand before them: the outline of the missing mirror, over its ring.</summary>
internal sealed class Remembered : Component
{
    /// <summary>Metres from the footprints, and seconds in which it comes and goes.</summary>
    private const float Near = 1.15f, Comes = 0.7f, Goes = 1.8f;

    private static readonly AudioClip chime = AudioClip.Load("Sounds/Devices/FairBell.ogg");

    private static readonly Material line = new("Remembered frame") { Shading = Shading.Glow, IsTwoSided = true }, pane = new("Remembered glass") { Shading = Shading.Glow, IsTwoSided = true };

    private BlocScript mirror = null!;
    private SceneObject ring = null!, outline = null!;
    private AudioSource voice = null!;
    private Vector3 feet;
    private float strength;
    private bool wasThere;

    /// <param name="feet">Where the footprints are, in the ring's axes.</param>
    public static void Build(SceneObject ring, BlocScript mirror, Vector3 feet)
    {
        var outline = ring.Fine("Outline", Outline(), [line, pane], new(0, LightBeams.Height, 0));
        outline.SetActive(false);
        // The voice hangs beside the outline and not under it, since the outline is still switched
        // off at the moment the chime starts.
        var voice = outline.Parent!.Group("Chime", new(0, LightBeams.Height, 0)).Add<AudioSource>(source => (source.Is3D, source.MaxDistance, source.Volume, source.Pitch) = (true, 12, 0.3f, 0.75f));
        ring.Add<Remembered>(made => (made.mirror, made.ring, made.outline, made.voice, made.feet) = (mirror, ring, outline, voice, feet));
    }

    /// <summary>Its frame, its feet, and the post below.</summary>
    private static Mesh Outline()
    {
        const float Thin = 0.012f, Half = LightBeams.HandMirrorWidth / 2, Up = LightBeams.HandMirrorTall / 2, Edge = 0.06f, Foot = 0.15f;
        var build = new MeshBuilder();
        foreach (var inner in (ReadOnlySpan<float>)[0, Edge])
        {
            var (x, y) = (Half - inner, Up - inner);
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                build.Add(Shapes.Box(2 * x, Thin, Thin), new(0, side * y, 0));
                build.Add(Shapes.Box(Thin, 2 * y, Thin), new(side * x, 0, 0));
            }
        }
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            build.Add(Shapes.Box(Thin, Thin, 2 * Foot), new(side * (Half - Edge / 2), -Up, 0));
            // The origin is the mirror's middle, LightBeams.Height above the ring, so the posts
            // run from the lower edge at -Up down to the ring's own level.
            build.Add(Shapes.Box(Thin, LightBeams.Height - Up, Thin), new(side * 0.1f, -(LightBeams.Height + Up) / 2, 0));
        }
        // A second part, so that the glass takes the second material given in Build and can glow
        // more faintly than the frame.
        build.NextPart().Add(Shapes.Panel(2 * (Half - Edge), 2 * (Up - Edge)), default);
        return build.Build("Remembered mirror", isMeasured: false);
    }

    protected override void OnFrame()
    {
        // With the mirror in his hands, it is there itself.
        var isThere = !mirror.IsInPlace && Controls.Instance is { belongings.HoldsCube: false } player
            && (ring.ToLocal(player.Object.Position) - feet) is var off && new Vector2(off.X, off.Z).Length() < Near;
        // Whoever steps out and back in before it has quite faded hears no second chime.
        if (isThere && !wasThere && strength == 0)
            voice.PlayOnce(chime);
        wasThere = isThere;
        // From half strength it needs 0.35 s to be full, but 0.9 s to vanish.
        strength = Smoothing.MoveTowards(strength, isThere ? 1 : 0, Time.Delta / (isThere ? Comes : Goes));
        outline.SetActive(strength > 0);
        (line.Colour, pane.Colour) = (LightBeams.Gleam * (0.28f * strength), LightBeams.Gleam * (0.05f * strength));
    }
}
