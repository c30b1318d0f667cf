namespace Velorn.Scenes.Level4;

/// <summary>A white room without visible edges, with a bed. Walking towards it makes a door appear behind the player.</summary>
internal sealed class White
{
    private const float Far = 30, Bed = 25, Door = 10, DoorWidth = 1.5f, DoorHeight = 2.38f;

    private static readonly Vector3 place = new(0, 40, -900);

    private readonly SceneObject room;

    private White(SceneObject level) => room = new SceneObject("White", level) { Position = place };

    /// <returns>The cinematic of waking up.</returns>
    public static KineScript Build(SceneObject level, SceneObject shots)
    {
        var white = new White(level);
        white.BuildAir();
        white.BuildBed();
        white.BuildRim();
        // The player wakes up two steps before it.
        var checkpoint = white.room.Checkpoint("Room5", new(-2, 0, 1.6f), new(2, 2, 2.6f));
        checkpoint.onSpawn.Add(white.room.Add<Silence>(), nameof(Silence.Begin));
        checkpoint.onSpawn.Add(white.room.Add<DarkWords>(), nameof(DarkWords.WriteDark));
        white.room.Trigger("Fallen", "Trigger", new(-2, 0, -1), new(2, 2, 1.4f)).Add<TriggerScript>().onEnter
            // Its checkpoint is two steps ahead, but its task is what he wonders about when he wakes.
            .FinishesTask("Room4_1_Done", "Level4_Room5");
        white.BuildDoor();
        return white.Wake(shots);
    }

    private void BuildAir()
    {
        // He can't come near to where ground and sky meet: the folds between them would show.
        const float Edge = 90, Hold = 44;
        room.Add<FogVolume>(air => (air.Size, air.Colour, air.Density) = (new(2 * Edge), Palette.Hex("E9E8E4"), 0.014f));
        // White like the sky, so that the ground's edge is invisible.
        room.Fine("Ground", Shapes.Plane(2 * Edge, 2 * Edge), [sky], new(0, 0, Bed));
        room.Barrier("Hold", new(-Hold, -1, Bed - Hold), new(Hold, 0, Bed + Hold));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            room.Barrier("Hold", new(side * Hold, 0, Bed - Hold), new(side * (Hold + 1), 6, Bed + Hold));
            room.Barrier("Hold", new(-Hold, 0, Bed + side * Hold), new(Hold, 6, Bed + side * (Hold + 1)));
        }
        Span<Vector2> outline = stackalloc Vector2[9];
        for (var i = 0; i < outline.Length; i++)
        {
            var (sin, cos) = MathF.SinCos((i * 92f / 8 - 2) * Angles.ToRadians);
            outline[i] = new(MathF.Max(0.001f, Edge * cos), Edge * sin);
        }
        room.Fine("Sky", Forms.Turned("White sky", 48, outline), [sky], new(0, 0, Bed));
        // Light from one side gives white objects some shading.
        foreach (var z in (ReadOnlySpan<float>)[Door, Bed])
            room.Shine(new(-6, 8, z - 3), Colour.White, 1.75f, 22, 4);
        room.Floor(FootStepController.FloorType.SNOW, new(-Hold, -0.4f, Bed - Hold), new(Hold, 3, Bed + Hold));
        var breath = room.Group("Breath").Add<AudioSource>(source =>
            (source.Clip, source.Loop, source.Volume) = (AudioClip.Load("Sounds/Ambience/Breath.ogg"), true, 0.8f));
        room.Trigger("He hears himself", "Trigger", new(-Far, 0, Bed - Far), new(Far, 3, Bed + Far)).Add<TriggerScript>(here =>
            here.onEnter.Add(breath, nameof(AudioSource.Play)));
    }

    /// <summary>A made bed with an iron frame, which shows from afar what it is.</summary>
    private void BuildBed()
    {
        var bed = room.Group("White bed", new(0, 0, Bed + 1.6f));
        bed.Fine("Shade", Shapes.Plane(2.6f, 4), [shade], new(0, 0.004f, 0));
        bed.Block("Base", new(-0.65f, 0.32f, -1.25f), new(0.65f, 0.42f, 1.25f), iron, 0.03f);
        foreach (var (z, high) in (ReadOnlySpan<(float, float)>)[(-1.28f, 0.85f), (1.28f, 1.25f)])
        {
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                bed.Detail("Post", Shapes.Cylinder(0.028f, high, 14), iron, new(side * 0.66f, high / 2, z));
            foreach (var up in (ReadOnlySpan<float>)[0.46f, high - 0.02f])
                bed.Detail("Rail", Shapes.Cylinder(0.02f, 1.32f, 12), iron, new(0, up, z), new(0, 0, 90));
            for (var i = -3; i <= 3; i++)
                bed.Detail("Rod", Shapes.Cylinder(0.011f, high - 0.48f, 10), iron, new(i * 0.165f, (high + 0.44f) / 2, z));
        }
        bed.Block("Mattress", new(-0.62f, 0.42f, -1.22f), new(0.62f, 0.6f, 1.22f), linen, 0.08f);
        bed.Detail("Pillow", Shapes.BevelledBox(0.84f, 0.16f, 0.46f, 0.07f), linen, new(0, 0.68f, 0.9f), new(-5, 0, 0));
        // It hangs down on both sides.
        bed.Detail("Blanket", Shapes.BevelledBox(1.36f, 0.32f, 1.62f, 0.05f), wool, new(0, 0.5f, -0.4f));
        bed.Detail("Fold", Shapes.BevelledBox(1.38f, 0.1f, 0.28f, 0.04f), linen, new(0, 0.64f, 0.34f));
    }

    /// <summary>A player who walks far away from the bed comes back from the other side.</summary>
    private void BuildRim()
    {
        const float Deep = 5;
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(0, 1), (0, -1), (1, 0), (-1, 0)])
        {
            var middle = new Vector3(x * (Far + Deep / 2), 1.5f, Bed + z * (Far + Deep / 2));
            var size = new Vector3(x == 0 ? 2 * (Far + Deep) : Deep, 3, x == 0 ? Deep : 2 * (Far + Deep)) / 2;
            var other = room.Group("Other side", new(-x * (Far - 3), PlayerTemplate.Height / 2 + 0.05f, Bed - z * (Far - 3)));
            room.Trigger("Rim", "Untagged", middle - size, middle + size).Add<ForceTeleport>(rim => rim.forceTPPoint_Player = other);
        }
    }

    private void BuildDoor()
    {
        var door = room.Group("White door", new(0, 0, Door));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            door.Moving("Post", Shapes.BevelledBox(0.2f, 2.6f, 0.14f, 0.03f), linen, new(side * 0.85f, 1.3f, 0));
            door.Barrier("Hold", new(side * 0.85f - 0.1f, 0, -0.08f), new(side * 0.85f + 0.1f, 2.6f, 0.08f));
        }
        // Without a shadow: it would hang in the white beside the posts.
        door.Fine("Lintel", Shapes.BevelledBox(1.9f, 0.22f, 0.14f, 0.03f), [linen], new(0, 2.49f, 0));
        foreach (var face in (ReadOnlySpan<int>)[-1, 1])
        {
            var line = door.Fine("Light under it", Shapes.Box(1.5f, 0.03f, 0.02f), [Palette.Amber], new(0, 0.025f, face * 0.1f));
            var ground = spill.Copy();
            door.Fine("Light on the ground", Shapes.Plane(2.4f, 3), [ground], new(0, 0.006f, face * 1.6f), new(0, face > 0 ? 0 : 180, 0));
            door.Add<Spill>(light => (light.side, light.ground, light.line) = (face, ground, line));
            door.Shine(new(0, 0.3f, face * 0.9f), Palette.Hex("FF8C2C"), 0.7f, 3.4f, 0.5f).IsFixed = false;
        }
        var opened = BuildLeaf(door);
        // From further away than he can reach it: she asks before he opens it, and finishes the sentence afterwards.
        door.Says(new(-6, 0, -7), new(6, 2, 7), "ReachWhiteDoor1").interrupt = true;
        door.Add<AudioSource>(bell => (bell.Clip, bell.Is3D, bell.MinDistance, bell.MaxDistance) = (AudioClip.Load("Sounds/Ambience/WhiteBell.ogg"), true, 9, 60));
        door.Add<WhiteBell>();
        door.SetActive(false);
        var boots = BuildWellies();
        // He opens it himself, and steps through.
        var end = room.Checkpoint("End", new(-0.7f, 0, Door - 0.35f), new(0.7f, 2, Door + 0.35f));
        end.Object.SetActive(false);
        var threshold = end.Object.Get<BoxCollider>()!;
        threshold.Enabled = false;
        opened.Listen(() => threshold.Enabled = true);
        opened.OpensWay("Room5");
        // The next chapter starts with the same white.
        end.onSave.Listen(() => InGameUIManager.Instance.fadeColour = Palette.Hex("F2F1EC"));

        var near = room.Trigger("At the bed", "Trigger", new(-5, 0, Bed - 2.6f), new(5, 3, Bed + 6));
        // Spoken when the player stays for long.
        var later = room.Group("Later words").Add<DialogController>(said => (said.dialogToActivate, said.delay) = (["White2"], 22));
        // Once: later it may be open already.
        var found = door.Trigger("Has turned around", "Trigger", new(-14, 0, -8), new(14, 2, 8)).Add<TriggerScript>().onEnter;
        found.Silences("White2");
        found.FinishesTask("Room5", "Door");
        near.Add<TriggerScript>(bed => bed.dialogToActivate = ["White1"]).onEnter.Add(later, nameof(DialogController.Activate));
        near.Add<ShowWhiteDoorController>(bed =>
            (bed.delay, bed.whiteDoor, bed.endCheckpoint, bed.wellies) = (4, door, end.Object, boots)).onShown.FinishesTask("Room5");
    }

    /// <summary>It swings away from whoever opens it.</summary>
    private static EventList BuildLeaf(SceneObject door)
    {
        const float Half = DoorWidth / 2;
        var leaf = door.Group("Leaf", new(-Half, 0, 0));
        leaf.Moving("Boards", Shapes.BevelledBox(2 * Half - 0.02f, 2.34f, 0.1f, 0.02f), linen, new(Half, 1.2f, 0));
        foreach (var face in (ReadOnlySpan<int>)[-1, 1])
            leaf.Moving("Knob", Shapes.Sphere(0.035f), Palette.Brass, new(2 * Half - 0.13f, 1.05f, face * 0.08f));
        // Without a picture one sees white through the open door, and takes it for shut. It is a decal: a solid board would be darkened
        // along its foot, as corners are.
        var picture = new Material("Behind the white door") { Shading = Shading.Decal, Texture = Texture.Load(Assets.PathOf("Pictures/WhiteDoor.jpg")) };
        var behind = door.Fine("Behind it", Shapes.Panel(DoorWidth, DoorHeight), [picture], new(0, DoorHeight / 2, 0));
        behind.SetActive(false);
        var view = door.Add<ViewBehind>(made => (made.leaf, made.shown, made.picture) = (leaf, behind, picture));
        var swing = leaf.Add<ClipPlayer>();
        foreach (var (name, angle) in (ReadOnlySpan<(string, int)>)[("North", -100), ("South", 100)])
            swing.Add(new AnimationClip(name).Turn("", (0, default), (1.3f, new(0, angle, 0))));

        var hand = Switches.Make(door.Group("Handle", new(0, 1.2f, 0)), default, new(2 * Half, 2.4f, 0.16f), []);
        (hand.usableOnce, hand.ignoreLaser, hand.prompt) = (true, true, "Open");
        // Seen from the side, close up, there is little more of it than a post.
        Switches.Reach(hand, default, new(2.1f, 2.6f, 0.6f));
        hand.m_onActivate.ToPlayer(player =>
        {
            hand.Object.Get<BoxCollider>()!.Enabled = false;
            swing.Play(door.ToLocal(player.Object.Position).Z < 0 ? "North" : "South");
            view.Open();
        });
        return hand.m_onActivate;
    }

    private SceneObject BuildWellies()
    {
        var boots = new SceneObject("Wellies", room) { LocalPosition = new(-10, 0.45f, Door + 0.5f), Layer = Layers.IgnoreRaycast };
        boots.Add<BoxCollider>(reach => (reach.Size, reach.IsTrigger) = (new(1.3f, 1.6f, 1.3f), true));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            boots.Moving("Boot", boot, Palette.Blanket, new(side * 0.1f, 0, side * 0.02f), new(0, side * 6, 0));
        boots.Add<Wellies>(gift => gift.dialogs = ["Wellies1"]);
        boots.SetActive(false);
        return boots;
    }

    /// <summary>The camera first looks up and then slowly stands up.</summary>
    private KineScript Wake(SceneObject shots)
    {
        Vector3 At(float x, float y, float z) => shots.ToLocal(room.ToWorld(new Vector3(x, y, z)));
        var clip = Shots.Path("WakeUpAfterCrash", (0, At(0.3f, 0.22f, -0.4f), At(0.2f, 6, 2)), (3, At(0.3f, 0.24f, -0.4f), At(0.9f, 4, 3)), (5.5f, At(0.25f, 0.5f, -0.3f), At(-1.5f, 0.7f, 5)),
            (8, At(0.05f, 0.95f, -0.1f), At(1.4f, 0.8f, 9)), (11.6f, At(0, 1.66f, 0), At(0, 1.66f, 20)));
        clip.Set<Camera>("", nameof(Camera.FieldOfView), (0, 62), (11.6f, 90)).Call(0.1f, nameof(TeleportingKine.TeleportPlayer)).Call(0.1f, nameof(Silence.Begin))
            // She has begun to speak in the dark.
            .Call(2, nameof(DarkWords.WriteDark));
        var feet = room.Group("Where he wakes", new(0, PlayerTemplate.Height / 2 + 0.02f, 0));
        return shots.Shot(clip, made =>
        {
            // Short, and the following events depend on it, so it can't be skipped.
            (made.skippable, made.fadeAtEnd) = (false, false);
            made.Object.Add<WakeUpAferCrashKineController>(end => end.teleportTo = feet);
            made.Object.Add<Silence>();
            made.Object.Add<DarkWords>();
        });
    }

    private static readonly Material sky = new("White sky") { Shading = Shading.Unlit, Colour = Palette.Hex("E9E8E4") };

    /// <summary>White when seen in the changed state, which makes colours paler.</summary>
    private static readonly Material linen = Surfaces.Plaster.Dress(new Material("Linen") { Colour = Palette.Hex("D4D2CB"), Smoothness = 0.1f, HasReflections = false }, 1.6f);

    private static readonly Material wool = Surfaces.Plaster.Dress(new Material("White wool") { Colour = Palette.Hex("B9B6B4"), Smoothness = 0.05f, HasReflections = false }, 0.5f);

    private static readonly Material iron = new("White bedstead") { Colour = Palette.Hex("85858C"), Smoothness = 0.4f, HasReflections = false };

    /// <summary>A faint shadow that shows where the ground is.</summary>
    private static readonly Material shade = new("Shade on white")
    {
        Shading = Shading.Decal, Colour = Palette.Hex("70747F").WithAlpha(0.85f), TextureScale = new(1 / 2.6f, 1 / 4f),
        Texture = Surfaces.Make("Shade on white", (u, v) =>
        {
            var away = MathF.Max(0, MathF.Max(MathF.Abs(u - 0.5f) * 2.6f - 0.55f, MathF.Abs(v - 0.5f) * 4 - 1.15f));
            return new SurfacePoint(1, 0, Smoothing.SmoothStep(0.75f, 0, away));
        }, 128).Colour,
    };

    /// <summary>The light under the door falls towards whoever comes. Behind it, seen past a post, it would hang in the white.</summary>
    private sealed class Spill : Component
    {
        public int side;
        public Material ground = null!;
        public SceneObject line = null!;

        protected override void OnFrame()
        {
            if (Controls.Instance is not { } player)
                return;
            var near = side * Object.ToLocal(player.view.Head.Position).Z;
            ground.Colour = spill.Colour.WithAlpha(spill.Colour.A * Smoothing.SmoothStep(-1, 1, near));
            // Under the open leaf, a piece of the far one would show.
            line.SetActive(near > 0);
        }
    }

    /// <summary>
    /// What the next chapter begins with, as a picture in the doorway. While the door opens, it is shown as far as the leaf, which swings
    /// away behind it.
    /// </summary>
    private sealed class ViewBehind : Component
    {
        private const float Half = DoorWidth / 2;

        public SceneObject leaf = null!, shown = null!;
        public Material picture = null!;

        public void Open()
        {
            Show();
            shown.SetActive(true);
        }

        protected override void OnFrame()
        {
            if (shown.ActiveInHierarchy)
                Show();
        }

        private void Show()
        {
            var eye = Object.ToLocal(Controls.Instance!.view.Head.Position);
            var edge = Object.ToLocal(leaf.ToWorld(new Vector3(DoorWidth, 0, 0)));
            // Where one sees the leaf's edge in the doorway. Whoever has walked round has the leaf on his own side.
            var from = eye.Z * edge.Z < 0 ? Math.Clamp(float.Lerp(eye.X, edge.X, eye.Z / (eye.Z - edge.Z)), -Half, Half - 0.01f) : -Half;
            var part = (Half - from) / DoorWidth;
            shown.LocalPosition = shown.LocalPosition with { X = (from + Half) / 2 };
            shown.LocalScale = new(part, 1, 1);
            (picture.TextureScale, picture.TextureOffset) = (new(part / DoorWidth, 1 / DoorHeight), new(1 - part, 0));
        }
    }

    private static readonly Material spill = new("Amber on white")
    {
        Shading = Shading.Decal, Colour = Palette.Hex("FFA040").WithAlpha(0.75f), TextureScale = new(1 / 2.4f, 1 / 6f),
        Texture = Surfaces.Make("Amber on white", (u, v) =>
        {
            var across = Smoothing.SmoothStep(0.5f, 0.2f, MathF.Abs(u - 0.5f));
            // Only its first half lies on the ground. Pictures repeat: a bright edge would show as a line at the far one.
            var near = 1 - MathF.Abs(2 * v - 1);
            return new SurfacePoint(1, 0, across * near * near);
        }, 128).Colour,
    };

    private static readonly Mesh boot = Boot();

    private static Mesh Boot()
    {
        var build = new MeshBuilder().Add(Forms.Turned("Shaft", 18, new(0.052f, 0.3f), new(0.066f, 0.3f), new(0.068f, 0.27f), new(0.058f, 0.1f), new(0.062f, 0.03f), new(0.062f, 0)), default);
        build.Add(Shapes.BevelledBox(0.12f, 0.1f, 0.24f, 0.014f), new(0, 0.05f, 0.07f));
        build.Add(Shapes.BevelledBox(0.128f, 0.025f, 0.26f, 0.01f), new(0, 0.0125f, 0.06f));
        return build.Build("Wellington", isMeasured: false);
    }
}

/// <summary>Fades out the music, so that only breath and steps are heard.</summary>
public sealed class Silence : Component
{
    public void Begin()
    {
        var music = MusicManager.Instance;
        music.FadeAudioSources(0, music.m_levelMusicSource, null, null, 3, false);
    }
}

/// <summary>From now on words are dark, as all behind them is white.</summary>
public sealed class DarkWords : Component
{
    public void WriteDark() => InGameUIManager.Instance.whitePlace = Object;
}
