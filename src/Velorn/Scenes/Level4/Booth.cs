namespace Velorn.Scenes.Level4;

/// <summary>
/// A shooting gallery with three moving ducks. Hitting each of them wins a reward, from the counter or through the bars from the carousel's
/// middle. It stands there, where everybody comes, and whoever has left the lane does not run round again for it.
/// </summary>
internal static class Booth
{
    private const float Deep = 4, Half = 3.5f, High = 3.2f, Counter = 1.05f;

    /// <summary>The radius of what the prize stands on.</summary>
    private const float Foot = 0.92f;

    private const ColorPack.ColorPackType Won = ColorPack.ColorPackType.DARK_ORANGE;

    /// <summary>A duck that was hit has tipped over its lower edge onto its rail, behind the waves.</summary>
    private static readonly Vector3 fallen = new(0, -0.28f, 0.28f), lying = new(84, 0, 0);

    /// <param name="at">The middle of its opening, which faces west.</param>
    public static void Build(SceneObject fair, Vector3 at)
    {
        var booth = fair.Group("Booth", at, 90);
        booth.Block("Floor", new(-Half, -0.3f, 0), new(Half, 0.012f, Deep), Natural.DarkWood, 0);
        booth.Block("Top", new(-Half - 0.2f, High, -0.4f), new(Half + 0.2f, High + 0.2f, Deep + 0.2f), Memory.DarkPaper, 0);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Wall.Build(booth, "Side", new(side * (Half + 0.1f), -0.65f), new(side * (Half + 0.1f), Deep), 0, High, Memory.Panelling, 0.2f);
        Wall.Build(booth, "Back", new(-Half - 0.2f, Deep + 0.1f), new(Half + 0.2f, Deep + 0.1f), 0, High, Memory.Paper, 0.2f);
        booth.Block("Counter", new(-Half, 0, 0.3f), new(Half, Counter, 0.8f), Memory.Panelling, 0.03f);
        booth.Detail("Counter top", Shapes.BevelledBox(2 * Half, 0.08f, 0.7f, 0.02f), Natural.Wood, new(0, Counter, 0.55f));
        var hold = booth.Barrier("Counter hold", new(-Half, Counter, 0.3f), new(Half, High, 0.5f));
        hold.Layer = GameLayers.PlayerCollisionOnly;
        booth.Shine(new(0, High - 0.5f, 2), Palette.AmberLight, 1.5f, 6, 0.6f);
        booth.Detail("Lamp", Shapes.BevelledBox(2.4f, 0.06f, 0.2f, 0.02f), Palette.SoftAmber, new(0, High - 0.04f, 1.4f));

        var (prize, glass) = Prize(fair, Carousel.At(116, 4.2f));
        Tasers.Clip(booth, new(2.4f, 0, -0.8f));
        // Whoever has won the prize finds the ducks as he left them.
        var isWon = TaserCustomizationManager.ColorIsUnlocked(Won);
        glass.SetActive(!isWon);
        const int Ducks = 3;
        var hit = 0;
        for (var i = 0; i < Ducks; i++)
        {
            var height = 1.05f + i * 0.62f;
            var small = SmallDuck(prize, i);
            booth.Detail("Waves", waves, Memory.Panelling, new(0, height - 0.36f, Deep - 0.9f + i * 0.28f));
            var (duck, swims) = Duck(booth, new(0, height, Deep - 0.72f + i * 0.28f), i);
            if (isWon)
            {
                duck.Object.SetActive(false);
                swims.PlaysOnEnable = false;
                var lies = swims.Object.FindChild("Shuttle/Duck")!;
                (lies.LocalPosition, lies.LocalAngles) = (fallen, lying);
                small.Object.LocalAngles = lying;
                continue;
            }
            duck.m_onActivate.Listen(() =>
            {
                swims.Play("Fall");
                small.Play();
                InGameUIManager.Instance.notices.TellCount(InGameUIManager.NotificationType.DuckHit, ++hit, Ducks);
                if (hit < Ducks)
                    return;
                glass.SetActive(false);
                prize.Get<AudioSource>()!.Play();
            });
        }
    }

    private static (InterrupteurController Target, ClipPlayer Swims) Duck(SceneObject booth, Vector3 at, int number)
    {
        const float Reach = 2.5f;
        var lane = booth.Group("Duck lane", at);
        var duck = lane.Group("Shuttle").Group("Duck");
        duck.Moving("Body", body, [tin[number], Palette.Brass]);
        var target = Switches.Target(duck, new(0, 0.02f, -0.09f), 180);
        target.Object.LocalScale = new(0.5f);
        target.Object.Loosen();
        (target.usableOnce, target.prompt) = (true, "Customization_LASER_ACTIVE");
        // The whole duck counts, because it swims on while the shot is on its way.
        (target.Get<BoxCollider>()!.Centre, target.Get<BoxCollider>()!.Size) = (new(0, 0.2f, 0.06f), new(1.9f, 1.3f, 0.12f));
        var (start, seconds) = (number % 2 == 0 ? -Reach : Reach, 5.5f + number * 0.9f);
        var swims = lane.Add<ClipPlayer>(player => player.PlaysOnEnable = true)
            .Add(new AnimationClip("Swim", loops: true).Move("Shuttle", AnimationClip.Curves(Curve.Linear, (0, new(start, 0, 0)), (seconds, new(-start, 0, 0)), (2 * seconds, new(start, 0, 0)))))
            .Add(new AnimationClip("Fall").Turn("Shuttle/Duck", (0, default), (0.35f, lying)).Move("Shuttle/Duck", (0, default), (0.35f, fallen)));
        return (target, swims);
    }

    /// <summary>On the prize's foot stand the same three. They tip over with the large ones, and so tell what opens the glass.</summary>
    private static ClipPlayer SmallDuck(SceneObject prize, int number)
    {
        var place = prize.Group("Small duck", default, 120 * number).Group("Place", new(0, 0.2f, -Foot + 0.1f));
        var duck = place.Moving("Tin", body, [tin[number], Palette.Brass]);
        duck.LocalScale = new(0.4f);
        return duck.Add<ClipPlayer>().Add(new AnimationClip("Fall").Turn("", (0, default), (0.35f, lying)));
    }

    private static (SceneObject Prize, SceneObject Glass) Prize(SceneObject fair, Vector3 at)
    {
        var prize = fair.Group("Prize", at);
        Tasers.Colour(prize, default, Won);
        prize.Detail("Foot", Forms.Disc(Foot, 0.08f, 40), Palette.WornBrass, new(0, 0.08f, 0));
        var glass = prize.Group("Glass");
        glass.Moving("Bell", Forms.Turned("Bell", 40, new(0.001f, 1.62f), new(0.45f, 1.5f), new(0.66f, 1.2f), new(0.68f, 0.08f)), Palette.Glass);
        glass.Barrier("Hold", new(-0.66f, 0, -0.66f), new(0.66f, 1.7f, 0.66f));
        prize.Add<AudioSource>(source => (source.Clip, source.Is3D, source.MaxDistance) = (AudioClip.Load("Sounds/Devices/GlassBreak1.ogg"), true, 20));
        return (prize, glass);
    }

    private static readonly Material[] tin = [Tin("C8923A"), Tin("4F8C92"), Tin("A8503A")];

    private static readonly Mesh body = Body(), waves = Waves();

    /// <summary>A flat duck of sheet metal. Seen from the side, its beak is on the right.</summary>
    private static Mesh Body()
    {
        var build = new MeshBuilder();
        build.Add(Forms.Disc(0.3f, 0.06f, 28), default, Angles.FromEuler(-90, 0, 0));
        build.Add(Shapes.BevelledBox(0.3f, 0.22f, 0.06f, 0.02f), new(-0.26f, 0.06f, 0.03f), Angles.FromEuler(0, 0, -30));
        build.Add(Forms.Disc(0.15f, 0.06f, 24), new(0.26f, 0.28f, 0), Angles.FromEuler(-90, 0, 0));
        build.NextPart().Add(Shapes.BevelledBox(0.16f, 0.06f, 0.05f, 0.015f), new(0.44f, 0.27f, 0.03f));
        return build.Build("Tin duck", isMeasured: false);
    }

    private static Mesh Waves()
    {
        var build = new MeshBuilder();
        for (var i = 0; i < 14; i++)
            build.Add(Forms.Disc(0.27f, 0.04f, 20), new(-Half + 0.25f + i * 0.5f, -0.1f, 0), Angles.FromEuler(-90, 0, 0));
        return build.Build("Tin waves");
    }

    private static Material Tin(string colour) => Surfaces.Paint.Dress(new Material("Tin " + colour) { Colour = Palette.Hex(colour), Smoothness = 0.65f }, 0.8f);
}
