using SwitchType = Velorn.Game.Devices.SequenceSwitchController.SwitchType;

namespace Velorn.Scenes.TreeEnding;

/// <summary>
/// The ending's puzzle: five stones, each with a note, higher for taller stones. A sixth one in the middle plays the tune,
/// while the stones light up in the right order.
/// A book nearby shows the same order.
/// </summary>
internal static class Tune
{
    /// <summary>The notes from low to high, the tune, and the order in which the stones stand.</summary>
    private const string Scale = "DEFGA", Notes = "DFAGE", Row = "AEDGF";

    /// <summary>
    /// On the plan, relative to the middle stone: a flat arc, so that all five are visible from there.
    /// </summary>
    private static readonly Vector2[] places = [new(-2.8f, 3.5f), new(-1.4f, 3.8f), new(0, 3.9f), new(1.4f, 3.8f), new(2.8f, 3.5f)];

    /// <summary>How far away a stone can be touched, in metres: all of them from wherever their song is heard, and seen together.</summary>
    public const float Reach = Invitation.Near + 5;

    /// <summary>Where the notebook lies on its rock, seen from above.</summary>
    public static readonly Vector2 BookPlace = new(-5, 11.5f);

    /// <summary>Seconds from one note to the next when the stones sing: slowly enough to see and hear which one it is.</summary>
    private const float Beat = 0.8f;

    /// <summary>Seconds for which the last one stays lit, and until all have died away.</summary>
    private const float Last = 1.4f, Fading = 2.4f;

    /// <summary>The clip in which the stones light up in the order of the tune.</summary>
    public const string Hum = "Hum";

    private const string SongStone = "Song stone";

    /// <summary>In each stone: its note in the tune that all sing together.</summary>
    public const string Song = "Song";

    private static readonly SwitchType[] types = [SwitchType.BLUE, SwitchType.WHITE, SwitchType.GREEN, SwitchType.CYAN, SwitchType.YELLOW];

    /// <summary>The result's events are set on the returned controller.</summary>
    public static SequenceSwitchController Build(SceneObject buttons)
    {
        var top = Hill.On(Hill.Top.X, Hill.Top.Y);
        var song = BuildSongStone(buttons, top);
        foreach (var (i, note) in Row.Index())
        {
            var place = places[i];
            BuildStone(buttons, Hill.On(top.X + place.X, top.Z + place.Y), MathF.Atan2(place.X, place.Y) * Angles.ToDegrees + 180, note, song);
        }
        // The correct stones stay lit.
        song.m_LEDIndicators = [.. Notes.Select(note => buttons.FindChild($"Stone {note}/Known")!)];
        AddShows(buttons, song);
        buttons.Hint("Stones", top - new Vector3(6, 2, 6), top + new Vector3(6, 4, 6), song.onSequenceComplete);
        return song;
    }

    /// <summary>All stones together: replay the tune, blink twice in red after a mistake, or shine from the last note on.</summary>
    private static void AddShows(SceneObject buttons, SequenceSwitchController song)
    {
        AnimationClip tune = new(Hum), wrong = new("Wrong"), whole = new("Whole");
        // Seen from the corner of the eye by whoever touches it and looks elsewhere.
        tune.Show($"{SongStone}/Glow", (0, true), ((Notes.Length - 1) * Beat + Last, false));
        whole.Show($"{SongStone}/Glow", (0, true));
        foreach (var (i, note) in Notes.Index())
        {
            var from = i * Beat;
            var to = from + (i < Notes.Length - 1 ? 0.9f * Beat : Last);
            if (i == 0)
                tune.Show($"Stone {note}/Glow", (0, true), (to, false)).Show($"Stone {note}/{Song}", (0, true), (Fading, false));
            else
                tune.Show($"Stone {note}/Glow", (0, false), (from, true), (to, false)).Show($"Stone {note}/{Song}", (0, false), (from, true), (from + Fading, false));
            Blink(wrong, $"Stone {note}/Wrong");
            whole.Show($"Stone {note}/Glow", (0, true));
        }
        var shows = buttons.Add<ClipPlayer>();
        foreach (var show in (ReadOnlySpan<AnimationClip>)[tune, wrong, whole])
            shows.Add(show);
        var invitation = buttons.Add<Invitation>(made => made.song = song);
        foreach (var touch in buttons.GetAllInChildren<InterrupteurController>(includeInactive: true))
        {
            foreach (var change in (ReadOnlySpan<EventList>)[touch.m_onActivate, touch.m_onDeactivate])
                change.Listen(() => invitation.Listen(touch.Object.Parent!));
        }
        song.onStepMistake.Listen(() =>
        {
            if (song.GetCurrentSequenceIndex > 0)
                shows.Play(wrong.Name);
        });
        song.onStepSuccess.Listen(() =>
        {
            if (!song.IsCompleted)
                return;
            foreach (var stone in buttons.Children)
                stone.Get<ClipPlayer>()?.Stop();
            shows.Play(whole.Name);
            foreach (var touch in buttons.GetAllInChildren<InterrupteurController>())
                touch.canBeUsed = false;
        });
    }

    private static AnimationClip Blink(AnimationClip clip, string veins) => clip.Show(veins, (0, true), (0.25f, false), (0.45f, true), (0.8f, false));

    /// <summary>Only the stones' shapes, for a view from afar.</summary>
    public static void Distant(SceneObject model, Vector3 at)
    {
        var build = new MeshBuilder();
        foreach (var (i, note) in Row.Index())
        {
            var place = places[i];
            var height = HeightOf(Scale.IndexOf(note));
            build.Add(Shapes.BevelledBox(0.84f, height + 0.6f, 0.4f, 0.07f), Hill.On(Hill.Top.X + place.X, Hill.Top.Y + place.Y) + new Vector3(0, height / 2 - 0.3f, 0),
                Angles.FromEuler(0, MathF.Atan2(place.X, place.Y) * Angles.ToDegrees, 0));
        }
        model.Fine("Stones", build.Build("Stones", isMeasured: false), [Rocks.Weathered], at);
    }

    /// <summary>Their heads are seen from the shore.</summary>
    private static float HeightOf(int number) => 2 + 0.5f * number;

    /// <summary>The middle stone, which plays the tune when touched.</summary>
    private static SequenceSwitchController BuildSongStone(SceneObject buttons, Vector3 at)
    {
        const float High = 0.78f;
        var stone = buttons.Group(SongStone, at, 180);
        Rocks.Worn(stone.Group("Rock", default, 24), new(-0.5f, -0.5f, -0.42f), new(0.5f, High, 0.42f), 3);
        var hum = Hollow(stone, new(0, High + 0.01f, 0), new(90, 0, 0));
        // On its own front: above it, the sign would stand on the stone behind.
        hum.promptBelow = High / 2;
        // All of it can be touched: whoever looks at it does not mean the stone behind. But not the air above it, through which one
        // sees that stone's ring from down the hill.
        var whole = hum.Object.Group("Whole stone", new(0, 0, -High / 2));
        whole.Add<BoxCollider>(touch => (touch.Size, touch.IsTrigger) = (new(0.9f, 0.9f, High), true));
        var glow = stone.Group("Glow");
        glow.Fine("Ring", Forms.Ring(0.18f, 0.23f, 0.01f, 40), [sounding], new(0, High + 0.01f, 0));
        glow.Shine(new(0, High + 0.6f, 0), Palette.AmberLight, 2.4f, 6, 0.3f).IsFixed = false;
        glow.SetActive(false);
        var voice = stone.Add<AudioSource>(source => (source.Is3D, source.MaxDistance) = (true, 60));
        return stone.Add<SequenceSwitchController>(made =>
        {
            made.requiredSequence = [.. Notes.Select(note => types[Scale.IndexOf(note)])];
            made.lampsBlink = false;
            (made.audioSource, made.sequenceSuccessSound) = (voice, AudioClip.Load("Sounds/Tune/Finale.ogg"));
        });
    }

    private static void BuildStone(SceneObject buttons, Vector3 at, float yaw, char note, SequenceSwitchController song)
    {
        // On the slab's face, and before what is engraved there.
        const float Engraved = 0.206f, Lit = 0.213f, Low = -0.6f;
        var number = Scale.IndexOf(note);
        var height = HeightOf(number);
        var stone = buttons.Group("Stone " + note, at, yaw);
        // They are slightly tilted.
        stone.LocalAngles += new Vector3(5 * TileNoise.Hash(number, 4) - 2, 0, 7 * TileNoise.Hash(number, 5) - 3.5f);
        stone.Block("Slab", new(-0.42f, Low, -0.2f), new(0.42f, height, 0.2f), Rocks.Weathered, 0.07f);
        var hollow = Hollow(stone, new(0, 1.25f, 0.205f), default);
        // On the stone that it means, and below the notches, which are to be counted.
        hollow.promptBelow = 0.7f;
        var voice = VoiceOf(hollow.Object.Group("Voice"), note);
        foreach (var change in (ReadOnlySpan<EventList>)[hollow.m_onActivate, hollow.m_onDeactivate])
            change.Add(voice, nameof(AudioSource.Play));
        VoiceOf(new SceneObject(Song, stone, active: false) { LocalPosition = hollow.Object.LocalPosition }, note).PlaysOnEnable = true;
        var half = new Vector3(0.42f, (height - Low) / 2, 0.2f) + new Vector3(0.005f);
        var middle = new Vector3(0, (height + Low) / 2, 0) - hollow.Object.LocalPosition;
        hollow.Embody(middle - half, middle + half);

        // A notch for each step up: from one stone to the next they lie at the same heights.
        var known = stone.Group("Known");
        for (var step = 0; step <= number; step++)
        {
            var high = 1.8f + 0.5f * step;
            Bar(stone, "Notch", 0.4f, 0.07f, groove, new(0, high, Engraved));
            Bar(known, "Lit notch", 0.42f, 0.09f, sounding, new(0, high, Lit));
        }
        known.SetActive(false);

        // While it sounds it glows, from its foot to its head. In a dark groove, as the morning is bright.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Bar(stone, "Groove", 0.1f, height - 0.3f, groove, new(side * 0.3f, height / 2, Engraved));
        Veins("Glow", sounding, Palette.AmberLight);
        Veins("Wrong", refusing, Palette.Vermilion.Colour);
        var ring = stone.Add<ClipPlayer>();
        ring.Add(new AnimationClip("Right").Show("Wrong", (0, false)).Show("Glow", (0, true), (1.1f, false)));
        ring.Add(Blink(new AnimationClip("Wrong").Show("Glow", (0, false)), "Wrong"));
        foreach (var change in (ReadOnlySpan<EventList>)[hollow.m_onActivate, hollow.m_onDeactivate])
        {
            change.Listen(() =>
            {
                var isRight = Hear(song, types[number]);
                // With the last note all of them shine, and stay so.
                if (!song.IsCompleted)
                    ring.Play(isRight ? "Right" : "Wrong");
            });
        }

        // Flat: from afar the narrow sides of a bar would break into dashes.
        static void Bar(SceneObject parent, string name, float wide, float high, Material look, Vector3 at) =>
            parent.Fine(name, Shapes.Panel(wide, high), [look], at, new(0, 180, 0));

        void Veins(string name, Material look, Colour light)
        {
            var veins = stone.Group(name);
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                Bar(veins, "Vein", 0.11f, height - 0.28f, look, new(side * 0.3f, height / 2, Lit));
            veins.Shine(new(0, height * 0.6f, 0.7f), light, 1.6f, 4.5f, 0.3f).IsFixed = false;
            veins.SetActive(false);
        }
    }

    /// <summary>After a wrong note one need not wait.</summary>
    /// <returns>Whether it belongs there.</returns>
    private static bool Hear(SequenceSwitchController song, SwitchType note)
    {
        song.OnSwitchDown(note);
        song.OnSwitchUp(note);
        if (!song.IsResetting)
            return true;
        song.ResetSequence();
        return false;
    }

    /// <summary>Worn by hands: a ring of light shows where to touch the stone. It looks along its z axis.</summary>
    private static InterrupteurController Hollow(SceneObject stone, Vector3 at, Vector3 angles)
    {
        var place = stone.Group("Hollow", at);
        place.LocalAngles = angles with { X = -angles.X };
        var palm = new SceneObject("ButtonMesh", place) { LocalAngles = new(90, 0, 0) };
        // None of it casts a shadow: that would be a dark patch on the stone on which it lies.
        palm.Add<MeshRenderer>(made => (made.Mesh, made.Material, made.IsFixed, made.CastsShadows) = (Forms.Disc(0.13f, 0.01f, 32), Rocks.Weathered, false, false));
        foreach (var (name, glow) in (ReadOnlySpan<(string, Material)>)[("CyanPlaneButton", Palette.Cyan), ("GreenPlaneButton", Palette.Green)])
            palm.Fine(name, Forms.Ring(0.13f, 0.15f, 0.012f, 40), [glow]);
        var touch = Switches.Make(place, default, new(0.5f, 0.5f, 0.1f), []);
        (touch.delayBetween, touch.onColor) = (0.3f, InterrupteurController.ColorType.CYAN);
        return touch;
    }

    /// <summary>As loud from wherever one can touch the stones, also while she speaks.</summary>
    private static AudioSource VoiceOf(SceneObject place, char note) => place.Add<AudioSource>(source =>
    {
        (source.Clip, source.Group) = (AudioClip.Load($"Sounds/Tune/Stone{note}.ogg"), SoundGroup.Signals);
        (source.Is3D, source.MinDistance, source.MaxDistance) = (true, 4, 40);
    });

    public static void BuildBook(SceneObject notebook)
    {
        var rock = Hill.On(BookPlace.X, BookPlace.Y);
        Rocks.Worn(notebook.Group("Rock", rock, 24), new(-0.6f, -0.5f, -0.48f), new(0.6f, 0.62f, 0.48f), 8);
        Pinwheel.Build(notebook, Hill.On(BookPlace.X + 0.5f, BookPlace.Y + 0.75f), -35);
        var book = Cubes.Build(notebook, rock + new Vector3(0, 0.63f, 0), 10);
        (book.Object.Name, book.isBook) = ("Book", true);
        book.Object.LocalPosition = rock + new Vector3(0, 0.66f, 0);
        book.m_boxCollider!.Size = new(0.46f, 0.05f, 0.32f);
        var shown = book.m_defaultObject!.Get<MeshRenderer>()!;
        (shown.Mesh, shown.Materials) = (Pages(), [Palette.Blanket, paper, fold]);
        shown.Object.Moving("Drawing", Drawing(), ink, new(0, 0.024f, 0)).Get<MeshRenderer>()!.CastsShadows = false;
        book.Object.GetInChildren<Light>(includeInactive: true)!.Object.SetActive(false);
        // Whose it is, in the corner of the page.
        var corner = new SceneObject("Owner", shown.Object) { LocalPosition = new(0.11f, 0.0245f, -0.125f), LocalAngles = new(90, 0, 0), LocalScale = new(0.0004f) };
        corner.Add<WorldPage>(page => (page.Width, page.Height) = (480, 60));
        var owner = corner.AddLabel("Name", "", new Vector2(480, 60));
        (owner.FontSize, owner.Colour, owner.Overflow) = (46, Theme.Ink, TextOverflow.Shrink);
        owner.Object.Add<PlayerNameOnBook>();
    }

    /// <summary>Open, its back down.</summary>
    private static Mesh Pages()
    {
        var build = new MeshBuilder().Box(new(0, -0.018f, 0), new(0.46f, 0.012f, 0.32f));
        build.NextPart();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            build.Box(new(side * 0.112f, 0.005f, 0), new(0.216f, 0.034f, 0.3f));
        build.NextPart();
        // Wide and pale enough to be seen as a whole line.
        build.Box(new(0, 0.0045f, 0), new(0.008f, 0.033f, 0.3f));
        return build.Build("Book");
    }

    /// <summary>Five stones in a row, as a child draws them, and the ground they stand on.</summary>
    private static Mesh Drawing()
    {
        const float Wide = 0.022f, Line = 0.004f, Foot = -0.07f;
        var build = new MeshBuilder().Box(new(0, 0, Foot), new(0.38f, 0.002f, Line));
        foreach (var (i, note) in Notes.Index())
        {
            var (x, high) = ((i - 2) * 0.075f, 0.035f + 0.026f * Scale.IndexOf(note));
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                build.Box(new(x + side * Wide, 0, Foot + high / 2), new(Line, 0.002f, high));
            build.Box(new(x, 0, Foot + high), new(2 * Wide + Line, 0.002f, Line));
        }
        return build.Build("Drawing", isMeasured: false);
    }

    private static readonly Material groove = new("Groove") { Colour = Palette.Hex("3A3836"), Smoothness = 0.1f };

    /// <summary>In the low sun a lamp's own light would only look pale.</summary>
    private static readonly Material sounding = Plain("FF8A10"), refusing = Plain("D0140A");

    private static Material Plain(string colour) => new("Light in a stone") { Shading = Shading.Unlit, Colour = Palette.Hex(colour) };

    /// <summary>Without any gloss: one reads it against the low sun.</summary>
    private static readonly Material paper = new("Paper") { Colour = Palette.Hex("8E887A"), Smoothness = 0, HasReflections = false },
        fold = new("Fold") { Colour = Palette.Hex("767164"), Smoothness = 0, HasReflections = false },
        ink = new("Ink") { Colour = Palette.Hex("16203A"), Smoothness = 0, HasReflections = false };
}
