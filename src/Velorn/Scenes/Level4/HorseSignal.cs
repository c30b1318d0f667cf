namespace Velorn.Scenes.Level4;

/// <summary>Tells whoever wants into the lane, or stands in it, when a horse comes.</summary>
internal static class HorseSignal
{
    /// <summary>How far from the lane's middle a horse still hits a player.</summary>
    private const float Reach = 0.68f;

    /// <summary>A sign over the outer gate, a green arrow once a horse has passed and a red cross before the next one, and a bell.</summary>
    public static Rhythm Build(SceneObject room, ScieScript[] horses)
    {
        var middle = room.Group("Rhythm", new(0, 0, Fair.Middle));
        var place = middle.Group("Signal", new(0, 2.75f, -Carousel.Gate));
        place.Detail("Case", Shapes.BevelledBox(0.62f, 0.46f, 0.2f, 0.05f), Palette.Casing);
        var bell = place.Add<AudioSource>(sound =>
            (sound.Clip, sound.Is3D, sound.MinDistance, sound.MaxDistance, sound.Volume) = (AudioClip.Load("Sounds/Devices/FairBell.ogg"), true, 2.5f, 14, 0.5f));
        return middle.Add<Rhythm>(rhythm =>
        {
            (rhythm.horses, rhythm.gate, rhythm.bell) = (horses, 180, bell);
            (rhythm.lane, rhythm.reach) = (Carousel.Lane, Reach);
            (rhythm.from, rhythm.to, rhythm.warning) = (Carousel.BayFront, Carousel.SafeFrom, middle.Group("Harness bell").Add<AudioSource>(sound =>
                (sound.Clip, sound.Is3D, sound.MinDistance, sound.MaxDistance, sound.Volume, sound.Pitch, sound.Group) =
                    (AudioClip.Load("Sounds/Devices/FairBell.ogg"), true, 2.5f, 14, 0.6f, 1.8f, SoundGroup.Signals)));
            (rhythm.free, rhythm.taken) = (Lamp("Free", Palette.Green, Palette.GreenLight), Lamp("Taken", Palette.Vermilion, Palette.VermilionLight));
            rhythm.free.SetActive(false);
            rhythm.ways = [.. horses.Select(_ => BuildWayAhead(middle))];
        });

        SceneObject Lamp(string name, Material glow, Colour light)
        {
            var lamp = place.Group(name);
            lamp.Fine("Sign", (name == "Free" ? Arrow() : Cross()).Build(name + " sign", isMeasured: false), [glow]);
            // The same on the floor, where the horses' way begins.
            lamp.Fine("Threshold", Shapes.Box(1.66f, 0.02f, 0.14f), [glow], new(0, 0.016f - place.LocalPosition.Y, Carousel.Gate - Carousel.SafeFrom - 0.07f));
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                lamp.Shine(new(0, -0.3f, side * 0.7f), light, 1.6f, 4, 0.3f).IsFixed = false;
            return lamp;
        }

        // As the horses run, seen from both sides.
        static MeshBuilder Arrow() => new MeshBuilder().Add(Shapes.Box(0.36f, 0.07f, 0.24f), new(0.03f, 0, 0))
            .Add(Shapes.Box(0.24f, 0.07f, 0.24f), new(-0.1f, 0.07f, 0), Angles.FromEuler(0, 0, 45))
            .Add(Shapes.Box(0.24f, 0.07f, 0.24f), new(-0.1f, -0.07f, 0), Angles.FromEuler(0, 0, -45));

        static MeshBuilder Cross() => new MeshBuilder().Add(Shapes.Box(0.4f, 0.08f, 0.24f), default, Angles.FromEuler(0, 0, 45))
            .Add(Shapes.Box(0.4f, 0.08f, 0.24f), default, Angles.FromEuler(0, 0, -45));
    }

    /// <summary>Red light that runs before a horse, from fence to fence: whoever stands there sees it coming, wherever he looks.</summary>
    private static SceneObject BuildWayAhead(SceneObject middle)
    {
        const int Parts = 16;
        const float From = 4, To = Rhythm.Near;
        var light = new MeshBuilder();
        for (var i = 0; i <= Parts; i++)
        {
            var (sin, cos) = MathF.SinCos(float.Lerp(From, To, (float)i / Parts) * Angles.ToRadians);
            var outer = light.Vertex(new Vector3(sin, 0, cos) * Carousel.Outer, Vector3.UnitY, new((float)i / Parts, 0));
            light.Vertex(new Vector3(sin, 0, cos) * Carousel.Inner, Vector3.UnitY, new((float)i / Parts, 1));
            if (i > 0)
                light.Quad(outer - 2, outer, outer + 1, outer - 1);
        }
        return middle.Moving("Way ahead", light.Build("Way ahead", isMeasured: false), wayAhead, new(0, 0.03f, 0));
    }

    /// <summary>Bright at the horse, with a sharp front.</summary>
    private static readonly Material wayAhead = new("Way ahead")
    {
        Shading = Shading.Glow, Colour = Palette.VermilionLight * 1.2f, IsTwoSided = true,
        Texture = Surfaces.Make("Way ahead", (u, v) => new SurfacePoint((0.35f + 0.65f * (1 - u)) * Smoothing.SmoothStep(1, 0.96f, u), 0, 1), 128).Colour,
        // Its ends must not meet.
        TextureScale = new(0.98f), TextureOffset = new(0.01f),
    };
}
