namespace Velorn.Scenes.Level1;

/// <summary>
/// Shade is a place: whoever stands wholly in it, behind a pillar or behind the cube that he holds, finds a small night there. The hall grows
/// dark and quiet around him, and its stars come out, which light drowns. Once the beam is off, they are there wherever he stands in the hall.
/// </summary>
internal static class SmallNight
{
    /// <summary>How many to a square metre, how large, and how bright: many faint ones, a few bright.</summary>
    private static readonly (float Density, float Size, Colour Light)[] kinds =
        [(3, 0.08f, Palette.Hex("A9C6FF") * 5), (0.6f, 0.13f, Palette.Hex("DCE8FF") * 9), (0.12f, 0.22f, Palette.Hex("FFDDB0") * 14)];

    private static readonly Texture dot = Surfaces.Make("Star", (u, v) =>
    {
        var away = 2 * new Vector2(u - 0.5f, v - 0.5f).Length();
        return new SurfacePoint(MathF.Min(1, Smoothing.SmoothStep(0.4f, 0.1f, away) + 0.16f * MathF.Pow(MathF.Max(0, 1 - away), 2)), 0, 1);
    }, 64).Colour;

    /// <param name="size">Of the hall.</param>
    /// <param name="low">How high up the walls the stars begin.</param>
    /// <param name="beyond">From there on along the hall, the beam never comes.</param>
    /// <param name="day">What the windows shine with.</param>
    /// <param name="hum">The hall's own sound.</param>
    public static void Build(SceneObject room, Vector3 size, float low, float beyond, Laser_H_Controller beam, Material day, AudioSource hum)
    {
        const float Off = 0.03f;
        var (x, y, z) = (size.X / 2 - Off, size.Y - Off, size.Z - Off);
        var sky = room.Group("Small night");
        var stars = kinds.Select((kind, seed) =>
        {
            var build = new MeshBuilder();
            Strew(build, kind.Density, kind.Size, seed, new(-x, y, Off), new(0, 0, size.Z - 2 * Off), new(2 * x, 0, 0));
            Strew(build, kind.Density, kind.Size, seed + 10, new(-x, y, z), new(2 * x, 0, 0), new(0, low - y, 0));
            Strew(build, kind.Density, kind.Size, seed + 20, new(x, y, z), new(0, 0, 2 * Off - size.Z), new(0, low - y, 0));
            Strew(build, kind.Density, kind.Size, seed + 30, new(x, y, Off), new(-2 * x, 0, 0), new(0, low - y, 0));
            return sky.Fine("Stars", build.Build("Stars", isMeasured: false), [new Material("Stars") { Shading = Shading.Glow, Colour = kind.Light, Texture = dot }]).Get<MeshRenderer>()!;
        }).ToArray();
        sky.Add<Falling>(made => (made.Stars, made.Beam, made.Day, made.Hum, made.Hall, made.Beyond) = (stars, beam, day, hum, size, beyond));
    }

    /// <summary>Over a surface, given by a corner and its sides to the right and down, as seen from the hall.</summary>
    private static void Strew(MeshBuilder build, float density, float size, int seed, Vector3 corner, Vector3 right, Vector3 down)
    {
        var (across, along) = (Vector3.Normalize(right), Vector3.Normalize(down));
        for (var i = 0; i < density * right.Length() * down.Length(); i++)
        {
            float Random(int which) => TileNoise.Hash(i, which, 60 + seed);
            // Fewer and fewer towards the ground.
            var (at, half) = (corner + right * Random(1) + down * (down.Y < 0 ? Random(2) * Random(4) : Random(2)), size * (0.35f + 0.3f * Random(3)));
            int Corner(float x, float y) => build.Vertex(at + half * (x * across + y * along), Vector3.Cross(across, along), new Vector2(x + 1, y + 1) / 2);
            build.Quad(Corner(-1, -1), Corner(1, -1), Corner(1, 1), Corner(-1, 1));
        }
    }

    private sealed class Falling : Component
    {
        /// <summary>Seconds until it is there, and until it is gone.</summary>
        private const float Falls = 0.3f, Breaks = 0.35f;

        /// <summary>How much of the hall's light, of its windows' and of its sound is left.</summary>
        private const float Light = 0.42f, Window = 0.12f, Sound = 0.2f;

        /// <summary>What is far off sinks into it.</summary>
        private const float Haze = 0.085f;
        private static readonly Colour blue = Palette.Hex("14264E");

        public MeshRenderer[] Stars = [];
        public Laser_H_Controller Beam = null!;
        public Material Day = null!;
        public AudioSource Hum = null!;
        public Vector3 Hall;

        /// <summary>From there on, the beam comes no farther.</summary>
        public float Beyond;

        private Colour[] lights = [];
        private Colour daylight, fog;
        private float exposure, density, volume, night, passed;

        protected override void OnStart()
        {
            lights = [.. Stars.Select(kind => kind.Material!.Colour)];
            var air = World.Stage.Surroundings;
            (exposure, fog, density, volume, daylight) = (air.Exposure, air.FogColour, air.FogDensity, Hum.Volume, Day.Emission);
            Show();
        }

        protected override void OnFrame()
        {
            // Nobody shall take the first stars for what comes after death.
            var isDark = Controls.Instance is { health.Lives: true } player && IsInside(player.Object.Position)
                && (!Beam.activated || Object.ToLocal(player.Object.Position).Z > Beyond || !Beam.Finds(player));
            var before = night;
            night = Smoothing.MoveTowards(night, isDark ? 1 : 0, Time.Delta / (isDark ? Falls : Breaks));
            passed += Time.Delta;
            if (night > 0 || before > 0)
                Show();
        }

        private bool IsInside(Vector3 place) =>
            Object.ToLocal(place) is var at && MathF.Abs(at.X) < Hall.X / 2 && at.Z > 0 && at.Z < Hall.Z && at.Y > 0 && at.Y < Hall.Y;

        private void Show()
        {
            var part = Smoothing.SmoothStep(0, 1, night);
            var air = World.Stage.Surroundings;
            air.Exposure = exposure * float.Lerp(1, Light, part);
            (air.FogColour, air.FogDensity) = (Colour.Lerp(fog, blue, part), float.Lerp(density, Haze, part));
            Day.Emission = daylight * float.Lerp(1, Window, part);
            Hum.Volume = volume * float.Lerp(1, Sound, part);
            for (var i = 0; i < Stars.Length; i++)
            {
                Stars[i].Enabled = part > 0;
                // Each kind twinkles to a time of its own.
                Stars[i].Material!.Colour = lights[i] * (part * (0.85f + 0.15f * MathF.Sin((1.3f + 0.6f * i) * passed)));
            }
        }
    }
}
