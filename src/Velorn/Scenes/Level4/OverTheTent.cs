namespace Velorn.Scenes.Level4;

/// <summary>The view from the lift between fair and attic: the lit tent below, and the city, whose lights go out.</summary>
internal static class OverTheTent
{
    private const float Half = FairLift.Hole;

    /// <param name="middle">Of the lift's shaft, on the tent's floor.</param>
    /// <param name="from">Where the shaft leaves the tent; <paramref name="to"/> is where it enters the attic.</param>
    /// <param name="start">Fired when the lift starts, up or down.</param>
    public static SceneObject Build(SceneObject room, Vector3 middle, float from, float to, EventList start)
    {
        var shaft = room.Group("Shaft", middle);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Wall.Build(shaft, "Side", new(side * (Half + 0.1f), -Half - 0.2f), new(side * (Half + 0.1f), Half + 0.2f), from, to, Memory.Paper, 0.2f);
        Wall.Build(shaft, "Back", new(-Half, Half + 0.1f), new(Half, Half + 0.1f), from, to, Memory.Paper, 0.2f);
        shaft.Barrier("Pane", new(-Half, from, -Half - 0.2f), new(Half, to, -Half)).Layer = GameLayers.Glass;
        for (var y = from; y < to; y += 4.4f)
            shaft.Detail("Crossbar", Shapes.BevelledBox(2 * Half, 0.07f, 0.08f, 0.02f), Palette.WornBrass, new(0, y, -Half - 0.1f));

        var night = room.Group("Night over the tent", middle);
        var city = City.Build(night, new(0, 7, -18), 180, City.AfterRide, City.AfterTent);
        city[City.GoOut]!.Speed = 1.5f;
        start.Add(night, nameof(SceneObject.SetActive), true);
        GoesOutOnce(room, city, start);
        const float Out = Tent.Radius + 0.2f, Eaves = Tent.Height + 0.2f;
        // Light from inside shines through the canvas.
        night.Fine("Tent from above", Forms.Turned("Tent from above", 48, new(Half + 0.3f, Eaves + 0.35f), new(Out, Eaves), new(Out, Eaves - 0.6f)), [canvas]);
        var bulbs = new MeshBuilder();
        for (var i = 0; i < 96; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 96);
            bulbs.Add(Shapes.Sphere(0.07f, 8), new(sin * Out, Eaves + 0.04f - 0.25f * MathF.Abs(MathF.Sin(i * MathF.PI / 8)), cos * Out));
            // Strings of lamps from the top to the eaves.
            if (i % 8 == 0)
                for (var part = 0.25f; part < 1; part += 0.12f)
                    bulbs.Add(Shapes.Sphere(0.05f, 8), new(sin * float.Lerp(Half + 1, Out, part), Eaves + float.Lerp(0.4f, 0.08f, part), cos * float.Lerp(Half + 1, Out, part)));
        }
        night.Fine("Lamps", bulbs.Build("Lamps on the tent", isMeasured: false), [Palette.Amber]);
        night.Fine("Roof that it stands on", Shapes.Box(26, 50, 26), [stone], new(0, -25.6f, 0));
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(0, -1), (1, -2), (-1, -2)])
            night.Group("Rain", new(x * 12, to + 6, z * 12)).Add<ParticleSystem>(drops =>
            {
                (drops.Area, drops.Rate, drops.Burst, drops.Capacity, drops.Lifetime) = (new(17, 2, 17), 190, 160, 320, new(1.2f, 1.7f));
                (drops.Speed, drops.Pull, drops.Stretch) = (new(0, 0.4f), new(0, -22, 0), 0.05f);
                (drops.StartSize, drops.EndSize) = (0.02f, 0.02f);
                (drops.StartColour, drops.EndColour) = (Memory.DuskLight.WithAlpha(0.35f), Memory.DuskLight.WithAlpha(0.2f));
            });
        Rain.Sound(night, new(0, (from + to) / 2, 0), 20);
        night.SetActive(false);
        return night;
    }

    /// <summary>The windows go dark on the first way up, and stay dark for whoever rides down again.</summary>
    private static void GoesOutOnce(SceneObject room, ClipPlayer city, EventList start)
    {
        var hasBegun = false;
        start.Listen(() =>
        {
            if (hasBegun)
                city.Finish();
            else
                city.Play(City.GoOut);
            hasBegun = true;
        });
        // Also for whoever begins above.
        room.LeftBehind().Listen(() =>
        {
            hasBegun = true;
            city.Play(City.GoOut);
            city.Finish();
        });
    }

    /// <summary>What one sees through the tent's top before the lift starts: the city is not there yet.</summary>
    public static SceneObject Sky(SceneObject room, Vector3 middle, float from, float to) =>
        room.Fine("Sky over the tent", Shapes.Panel(2 * Half + 1, to - from), [City.Night], middle + new Vector3(0, (from + to) / 2, -Half - 0.3f), new(0, 180, 0));

    private static readonly Material stone = new("Roof under the tent") { Shading = Shading.Unlit, Colour = Palette.Hex("201A30") };

    private static readonly Material canvas = Tent.Stripes("Lit tent", Palette.Hex("C07A4A"), Palette.Hex("5A3048"), Shading.Unlit);
}
