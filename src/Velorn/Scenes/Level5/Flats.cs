namespace Velorn.Scenes.Level5;

/// <summary>
/// The museum's walls, which were only the front: when the lights come back, they still stand before the machine, and sink into the floor
/// one after the other, from whoever carries the box to both ends of the hall. So he sees it wherever he looks, and nothing hits him.
/// </summary>
internal sealed class Flats : Component
{
    private const float Wide = 4, Thick = 0.04f, Before = 0.36f, High = Museum.Height, Half = Museum.Width / 2 - Before;

    /// <summary>Seconds until the first one sinks, and metres a second from one to the next.</summary>
    private const float Waits = 0.4f, Spreads = 18;

    /// <summary>In metres and seconds, and degrees a second by which they lean on the way.</summary>
    private const float Pull = 11, Leans = 5;

    private static readonly AudioClip slides = AudioClip.Load("Sounds/Devices/WallSlides.ogg");

    private readonly List<(SceneObject Flat, Vector3 At, float Yaw, float Lean)> flats = [];
    private float sinceLight, from;

    public static Flats Build(SceneObject way, Museum museum)
    {
        var front = way.Group("Front");
        var made = front.Add<Flats>();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            for (var x = Wide / 2; x < Museum.Length; x += Wide)
            {
                var flat = made.Add(new(x, 0, side * Half), side < 0 ? 0 : 180, Wide);
                foreach (var (_, _, subject) in museum.Pictures.Where(one => one.Side == side && MathF.Abs(one.X - x) <= Wide / 2))
                    Museum.Hang(flat, new(0, Museum.PictureHeight, Thick / 2), 0, subject);
                // One in three, or they would be a din.
                if (side > 0 && (int)(x / Wide) % 3 == 0)
                    flat.Add<AudioSource>(source => (source.Clip, source.Is3D, source.MaxDistance) = (slides, true, 30));
            }
        }
        Museum.Hang(made.Add(new(Museum.Length - 0.1f, 0, 0), -90, 2 * Half), new(0, Museum.PictureHeight, Thick / 2), 0, Paintings.WayHome);
        front.Loosen();
        front.CastNoShadows();
        front.SetActive(false);
        return made;
    }

    /// <summary>One that looks along its z axis.</summary>
    private SceneObject Add(Vector3 at, float yaw, float wide)
    {
        var flat = Object.Group("Flat", at, yaw);
        flat.Detail("Wall", Shapes.Box(wide, High, Thick), Museum.WallPaint, new(0, High / 2, 0));
        flat.Detail("Foot", Shapes.Box(wide, 0.42f, Thick + 0.04f), Palette.DarkTeal, new(0, 0.21f, 0));
        flat.Detail("Line", Shapes.Box(wide, 0.04f, Thick + 0.05f), Palette.WornBrass, new(0, 0.44f, 0));
        flats.Add((flat, at, yaw, flats.Count % 2 == 0 ? Leans : -Leans));
        return flat;
    }

    /// <param name="along">Where he stands who carries the box.</param>
    public void Fall(float along)
    {
        (from, sinceLight) = (along, 0);
        Object.SetActive(true);
    }

    protected override void OnFrame()
    {
        var before = sinceLight;
        sinceLight += Time.Delta;
        var areLeft = false;
        foreach (var (flat, at, yaw, lean) in flats)
        {
            var begins = Waits + MathF.Abs(at.X - from) / Spreads;
            var falls = MathF.Max(0, sinceLight - begins);
            if (before <= begins && falls > 0)
                flat.Get<AudioSource>()?.Play();
            var sunk = Pull / 2 * falls * falls;
            flat.LocalPosition = at - new Vector3(0, sunk, 0);
            flat.LocalAngles = new(0, yaw, lean * falls);
            areLeft |= sunk < 2 * High;
        }
        if (!areLeft)
            Object.SetActive(false);
    }
}
