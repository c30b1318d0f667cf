namespace Velorn.Scenes.Level2;

/// <summary>
/// Three flights over steam with increasing distances and islands between them. Below each island, a
/// collar gives a second chance. The switch for the exit is at the bottom of an upright
/// tube and must be shot from above. The blankets of the cells hang in the cold draught to dry.
/// </summary>
internal static class Draughts
{
    private const float Half = 8, Top = 17, Bottom = -16, T = Wall.Thickness, Collar = -3.2f;

    /// <summary>An island's length, and half its width.</summary>
    private const float Island = 6, Islet = 3.2f;

    /// <summary>The mist, and how far below it the feet are when it reaches the eyes: until then, the jetpack can catch a fall.</summary>
    private const float Mist = Bottom + 1, Sunk = 1.2f;

    /// <summary>The islands' near edges; the gaps are 9, 11 and 13 m wide.</summary>
    private static readonly float[] islands = [0, Island + 9, 2 * Island + 20, 3 * Island + 33];
    private static readonly float length = islands[^1] + 8;

    public static Exit Build(SceneObject level, Exit from)
    {
        var room = level.Group("Draughts", from.At, from.Yaw);
        Wall.Build(room, "South wall", new(-Half, -T / 2), new(Half, -T / 2), Bottom, Top, Palette.DarkCliff, T, Doorway.Opening(Half, -Bottom));
        Wall.Build(room, "North wall", new(-Half, length + T / 2), new(Half, length + T / 2), Bottom, Top, Palette.DarkCliff, T, Doorway.Opening(Half, -Bottom));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Wall.Build(room, "Side wall", new(side * (Half + T / 2), -T), new(side * (Half + T / 2), length + T), Bottom, Top, frost);
        room.Block("Ceiling", new(-Half - T, Top, -T), new(Half + T, Top + T, length + T), Palette.DarkCliff, 0);
        Exit.Checkpoint(room, "Room3").onSpawn.Listen(Music.Fly);
        for (var i = 0; i < islands.Length; i++)
            BuildIsland(room, islands[i], i + 1 < islands.Length ? islands[i] + Island : length, i);
        // On the last island, and high above it: whoever falls on the longest flight need not do the others again.
        room.Checkpoint("Room3_1", new(-Half, 0, islands[2]), new(Half, Top, islands[2] + Island)).onSpawn.Listen(Music.Fly);
        // Only for whoever stands before the widest gap: in flight he would read of it when he is almost across.
        room.Reached("Before the widest gap", new(-Islet, 0, islands[2] + 1), new(Islet, 0.3f, islands[2] + Island)).Listen(() =>
        {
            if (InGameUIManager.Instance.CurrentTask == "Task_Level2_Room3_1")
                PlaceTask.Instance.Mark("Gap");
        });

        var door = Doors.Sliding(room, new(0, 0, length + T));
        // In the corner: the walls stop whoever would fly past it, or slide around it, and leave him where the switch is straight below.
        var target = BuildTube(room, new(1.25f - Half, 0, length - 1.25f), door);
        room.LeftBehind().Add(door, nameof(PorteScript.Open)).Add(target, nameof(InterrupteurController.IsNowUnusable));
        // Not already for whoever comes too low, and lands below the island's edge, from where there is no door to be seen.
        room.TellWhatIsMissing(door, new(-Half, 0, islands[^1] + 1), new(Half, Top, length), "Room3_1");
        BuildAir(room);
        // What one needs to know over the first gap.
        room.Says(new(-Half, 0, 1), new(Half, 3, islands[0] + Island), "DraughtsRing1").delay = 1;
        var words = room.Says(new(-Half, 0, islands[^1] + 1), new(Half, 5, islands[^1] + 3), "Draughts1", "Draughts2");
        target.m_onActivate.Add(words.Object, nameof(SceneObject.SetActive), false).Silences("Draughts1", "Draughts2");
        room.LeftBehind().Add(words.Object, nameof(SceneObject.SetActive), false);
        var hit = room.CheckpointOnce(target.m_onActivate, "Room3_2", new(-Half, 0, islands[^1]), new(Half, 9, length));
        hit.onSpawn.Listen(Music.Fly);
        hit.WakesAt(room, new(0, 1, islands[^1] + 4));
        room.Hint("Draughts", new(-Half, 0, islands[^1] + 1), new(Half, 5, islands[^1] + 3), target.m_onActivate);
        BuildPipeWalk(room);
        BuildFan(room);
        Volumes.Abyss(room.Group("KillZones"), new(-Half, Mist - 2 * Sunk, 0), new(Half, Mist - Sunk, length));
        return Exit.Through(room, new(0, 0, length));
    }

    private static void BuildIsland(SceneObject room, float from, float to, int number)
    {
        // The banks reach from wall to wall, the islands stand on stalks.
        var sill = number == 0 ? 2.2f : 4;
        var half = number is 0 or 3 ? Half : Islet;
        var middle = (from + to) / 2;
        // Pale islands are visible from the dark bank.
        room.Block("Island", new(-half, -0.5f, from), new(half, 0, to), number == 0 ? Palette.Floor : Palette.PaleFloor, 0.04f);
        foreach (var z in (ReadOnlySpan<float>)[from, to])
            room.Detail("Edge", Shapes.Box(2 * half, 0.06f, 0.03f), Palette.Amber, new(0, -0.1f, z));
        Tasers.Clip(room, new(number % 2 == 0 ? 2 : -2, 0, from + 1));
        if (number is 0 or 3)
        {
            var (low, high) = number == 0 ? (to, to + sill) : (from - sill, from);
            room.Block("Sill", new(-Half, Collar - 0.3f, low), new(Half, Collar, high), Palette.Plates, 0.03f);
            room.Detail("Edge", Shapes.Box(2 * Half, 0.06f, 0.03f), Palette.Amber, new(0, Collar - 0.1f, number == 0 ? high : low));
            return;
        }
        const float Reach = 5, Thick = 0.3f, Curb = 0.36f;
        room.Solid("Stalk", Shapes.Cylinder(1.3f, -Bottom - 0.5f, 28), [Palette.Casing], new(0, Bottom / 2 - 0.25f, middle));
        room.Solid("Collar", Forms.Disc(Reach - 0.01f, Thick, 48), [Palette.Plates], new(0, Collar, middle));
        // In the island's shade, only its staves and a glow from above give it a shape.
        for (var i = 0; i < 16; i++)
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / 16);
            room.Fine("Stave", Shapes.BevelledBox(0.3f, -Collar - 0.5f, 0.09f, 0.02f), [Palette.Plates], new(sin * 1.31f, (Collar - 0.5f) / 2, middle + cos * 1.31f), new(0, (i + 0.5f) * 22.5f, 0));
        }
        room.Detail("Glow", Forms.Ring(1.6f, 1.7f, 0.04f), Palette.SoftAmber, new(0, -0.52f, middle));
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(-1, -1), (1, -1), (1, 1), (-1, 1)])
            room.Shine(new(x * 1.9f, -0.9f, middle + z * 1.9f), Palette.AmberLight, 0.9f, 4.5f, 0.3f);
        // The way up is behind whoever landed there, and beyond the island: he steps back until this stops him.
        room.Solid("Curb", Forms.Ring(Reach - 0.16f, Reach, Curb + Thick + 0.02f), [Palette.Plates], new(0, Collar + (Curb - Thick) / 2 - 0.01f, middle));
        room.Detail("Edge", Forms.Ring(Reach - 0.01f, Reach + 0.03f, 0.06f), Palette.Amber, new(0, Collar + Curb - 0.06f, middle));
        foreach (var y in (ReadOnlySpan<float>)[-1.2f, -4.6f, -7])
            room.Detail("Band", Forms.Ring(1.29f, 1.38f, 0.2f, 32), Palette.Brass, new(0, y, middle));
        // A mark for landing, visible from above.
        room.Fine("Landing mark", Forms.Ring(1.5f, 1.6f, 0.02f), [Palette.Amber], new(0, 0.003f, middle));
        foreach (var x in (ReadOnlySpan<int>)[-1, 1])
        {
            foreach (var z in (ReadOnlySpan<float>)[from + 0.5f, to - 0.5f])
                Lamps.Marker(room, new(x * (half - 0.5f), 0, z));
        }
        room.Shine(new(0, 2.2f, middle), Palette.AmberLight, 1.3f, 7, 0.6f);
    }

    /// <summary>From the ground, only its side and a glow are visible.</summary>
    private static InterrupteurController BuildTube(SceneObject room, Vector3 at, PorteScript door)
    {
        const float Inner = 1.25f, Outer = 1.45f, High = 4.6f, Bed = 2.2f;
        // The same for all its rings: with others, the gaps between them would be ragged.
        const int Sides = 48;
        room.Solid("Tube", Forms.Ring(Inner, Outer, High, Sides), [Palette.Casing], at + new Vector3(0, High / 2, 0));
        foreach (var y in (ReadOnlySpan<float>)[0.2f, High / 2])
            room.Detail("Band", Forms.Ring(Outer - 0.01f, Outer + 0.06f, 0.16f, Sides), Palette.Brass, at + new Vector3(0, y, 0));
        // As wide as one can stand on the tube's own edge, for feet do not slip off at once. It holds nobody, so that nobody who
        // rises beside the tube is stopped below it.
        const float Brim = 1.75f;
        room.Detail("Brim", Forms.Ring(Outer - 0.02f, Brim, 0.12f, Sides), Palette.Plates, at + new Vector3(0, High - 0.06f, 0));
        // It can be seen from below that something glows in there.
        room.Detail("Glow", Forms.Ring(Brim, Brim + 0.03f, 0.05f, Sides), Palette.Cyan, at + new Vector3(0, High - 0.06f, 0));
        room.Detail("Rim", Forms.Ring(Inner + 0.04f, Outer - 0.04f, 0.03f, Sides), Palette.Cyan, at + new Vector3(0, High, 0));
        BuildGrille(room, at + new Vector3(0, High, 0), Inner);
        // High enough to be aimed at from the rim, too.
        room.Solid("Bed", Forms.Disc(Inner, 0.1f), [Palette.Casing], at + new Vector3(0, Bed - 0.1f, 0));
        const float Size = 1.6f;
        var floor = room.Group("Tube floor", at + new Vector3(0, Bed, 0));
        floor.LocalAngles = new Vector3(-90, 0, 0);
        var target = Switches.Target(floor, default, 0, door.Object);
        target.Object.LocalScale = new Vector3(Size);
        target.usableOnce = true;
        // Nobody can look further down than to his feet: almost every shot into the tube hits it.
        const float Hit = 2 / Size;
        target.Object.Get<BoxCollider>()!.Size = new(Hit, Hit, 0.12f);
        room.Shine(at + new Vector3(0, High + 0.8f, 0), Palette.CyanLight, 1.6f, 5, 0.5f);
        // A line from its foot to the door.
        var line = Plates.Line(room, target.m_onActivate, target.m_onDeactivate,
            new(at.X + Outer + 0.1f, 0.006f, at.Z), new(-3.4f, 0.006f, at.Z), new(-3.4f, 0.006f, length - 0.12f), new(-1, 0.006f, length - 0.12f));
        room.LeftBehind().Listen(() => Plates.LeaveLit(line));
        return target;
    }

    /// <summary>Whoever lands on the tube stands on bars and shoots between them.</summary>
    private static void BuildGrille(SceneObject room, Vector3 top, float radius)
    {
        // The bars end within the wall, and those across go on beyond the last one of the others.
        const float Apart = 0.25f, Across = 0.36f, Wide = 0.035f, Thick = 0.05f;
        var bars = new MeshBuilder();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            for (var aside = Apart / 2; aside < radius; aside += Apart)
                bars.Box(new(side * aside, 0, 0), new(Wide, Thick, LengthAt(aside)));
            bars.Box(new(0, -Thick, side * Across), new(LengthAt(Across), Thick, Wide));
        }
        room.Fine("Grille", bars.Build("Grille", isMeasured: false), [Palette.Casing], top - new Vector3(0, Thick / 2, 0));
        var hold = new SceneObject("Hold", room) { LocalPosition = top - new Vector3(0, Thick, 0), Layer = GameLayers.PlayerCollisionOnly };
        hold.Add<MeshCollider>(plate => plate.Mesh = CollisionMesh.Of(Forms.Disc(radius + 0.05f, Thick)));

        float LengthAt(float aside) => 2 * (MathF.Sqrt(radius * radius - aside * aside) + 0.05f);
    }

    private static void BuildAir(SceneObject room)
    {
        BuildMist(room);
        HangBlankets(room);
        for (var i = 0; i + 1 < islands.Length; i++)
        {
            float from = islands[i] + Island, to = islands[i + 1];
            Steam.Rise(room, new(-Half + 1, -8, from + 1), new(Half - 1, -6, to - 1), 1.6f);
            // Round openings in the roof, with light to fly through.
            var middle = (from + to) / 2;
            room.Detail("Sky", Forms.Disc(1.9f, 0.04f), Palette.Daylight, new(0, Top - 0.02f, middle), new(180, 0, 0));
            room.Detail("Sky rim", Forms.Ring(1.9f, 2.2f, 0.3f), Palette.Brass, new(0, Top - 0.1f, middle));
            room.Beam(new(0, Top - 0.3f, middle), new(0, 0, middle + 0.01f), Palette.SkyLight, 11, 28, 62, 1.6f);
            room.Fine("Light shaft", Shapes.Panel(3.4f, 14), [shaft], new(0, Top - 7, middle));
        }
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            Lamps.Sconce(room, new(side * 1.7f, 1.9f, length), 180, 2.2f, 9);
            Lamps.Sconce(room, new(side * 1.7f, 1.9f, 0), 0, 1.4f, 7);
            // Half in the wall, so that nobody can stand on it.
            Pipes.Run(room, 0.25f, Palette.WornBrass, new(side * Half, -3, 0), new(side * Half, -3, length));
        }
        for (var i = 0; i < 3; i++)
            // None over the tube: one flies up there.
            Workshop.HangingCell(room, new(i == 0 ? -5.2f : 5.2f, 9.5f, islands[i + 1] + 2), i + 2, Top - 9.5f - (i + 2 > 1 ? Workshop.Cell.Y : 0), 90, isSolid: true);
        // Each opening in the roof lies between two of them.
        Workshop.Ribs(room, Half, Bottom, Top, 0.3f, 6.3f, 14.7f, 22.3f, 30.7f, 40.3f, 48.7f);
        room.Reflect(new(-Half, -4, 0), new(Half, Top, length / 2));
        room.Reflect(new(-Half, -4, length / 2), new(Half, Top, length));
        foreach (var z in (ReadOnlySpan<float>)[12, 42])
            room.Hum("Ambience/Well", new(0, -5, z), 36, 0.7f, 12);
    }

    /// <summary>Lit from below, so that the depth is as cold and pale as the air.</summary>
    private static void BuildMist(SceneObject room)
    {
        room.Fine("Mist", Shapes.Plane(2 * Half, length), [mist], new(0, Mist, length / 2));
        // Keeps the camera above it.
        room.Barrier("Crust", new(-Half, Mist - 2 * Sunk, 0), new(Half, Mist - Sunk - 0.2f, length));
        for (var z = length / 16; z < length; z += length / 8)
            room.Shine(new(0, Bottom + 2, z), Palette.SkyLight, 5, 23, 3);
    }

    /// <summary>Along both walls, where the light from the roof does not fall on them, and not where the cells hang.</summary>
    private static void HangBlankets(SceneObject room)
    {
        const float Line = 12, Out = 6.1f, Wide = 2.8f, High = 4.4f, Fold = 0.13f, Cell = 4.5f;
        const int Folds = 8;
        var (blankets, lines) = (new MeshBuilder(), new MeshBuilder());
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            lines.Box(new(side * Out, 0, length / 2), new(0.04f, 0.04f, length));
            for (var z = 2.4f; z + Wide < length - 4; z += Wide + 0.9f)
            {
                // Beside the first island is also the pipe that can be walked on, and beside the last one the tube.
                if (!islands.Index().Any(island => island.Index > 0 && (island.Index != 2 || side > 0) && MathF.Abs(z + Wide / 2 - island.Item - 2) < Cell))
                    Hang(new(side * Out, 0, z));
            }
        }
        room.Fine("Lines", lines.Build("Lines", isMeasured: false), [Palette.Casing], new(0, Line, 0));
        room.Detail("Blankets", blankets.Build("Blankets"), blanket, new(0, Line, 0)).Swaying(0.12f);

        void Hang(Vector3 at)
        {
            for (var fold = 0; fold < Folds; fold++)
            {
                var across = new Vector3(fold % 2 == 0 ? Fold : -Fold, 0, Wide / Folds);
                var from = at + new Vector3(fold % 2 == 0 ? 0 : Fold, 0, fold * Wide / Folds);
                blankets.Rectangle(from, across, new(0, -High, 0));
            }
        }
    }

    /// <summary>A fan with daylight behind it, above the exit.</summary>
    private static void BuildFan(SceneObject room)
    {
        const float Radius = 5, High = 9.4f;
        const int Blades = 6, Parts = 6;
        const float Part = (Radius - 0.85f) / Parts;
        var fan = room.Group("Fan", new(0, High, length));
        fan.Fine("Day", Forms.Disc(Radius, 0.04f, 64), [Palette.CoolLamp], new(0, 0, -0.05f), new(-90, 0, 0));
        fan.Detail("Rim", Forms.Ring(Radius - 0.05f, Radius + 0.4f, 0.9f, 64), Palette.WornBrass, new(0, 0, -0.4f), new(90, 0, 0));
        var build = new MeshBuilder();
        build.Add(Shapes.Cylinder(0.9f, 0.5f, 32), default, Angles.FromEuler(90, 0, 0));
        for (var i = 0; i < Blades; i++)
        {
            // Broader where it ends, and swept back: only their outline is seen.
            var turn = Angles.FromEuler(0, 0, i * 360f / Blades);
            for (var (part, foot) = (0, 0.7f); part < Parts; part++, foot += Part)
            {
                var (low, high) = (Edges(foot), Edges(foot + Part));
                build.Polygon(At(low.Left, foot), At(high.Left, foot + Part), At(high.Right, foot + Part), At(low.Right, foot));
            }

            Vector3 At(float x, float y) => Vector3.Transform(new Vector3(x, y, 0), turn);
        }

        static (float Left, float Right) Edges(float away) => (-0.25f - 0.26f * away + 0.05f * away * away, 0.3f + 0.02f * away + 0.05f * away * away);

        var wheel = fan.Moving("Blades", build.Build("Blades", isMeasured: false), Palette.Casing, new(0, 0, -0.5f));
        wheel.Get<MeshRenderer>()!.CastsShadows = false;
        wheel.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(new AnimationClip("Blow", loops: true)
            .Turn("", AnimationClip.Curves(Curve.Linear, (0, default), (32 * Workshop.Eighth, new(0, 0, 360)))));
        room.Beam(new(0, High, length - 1.2f), new(0, -2, length - 20), Palette.SkyLight, 9, 34, 60, 2);
    }

    /// <summary>A pipe along the wall that can be walked on, with a reward.</summary>
    private static void BuildPipeWalk(SceneObject room)
    {
        const float Height = 6.4f;
        var z = islands[1];
        room.Block("Pipe walk", new(Half - 1.6f, Height - 0.2f, z - 2), new(Half, Height, z + 5), Palette.WornBrass, 0.05f);
        // A weak light that is noticed in flight.
        Lamps.Sconce(room, new(Half, Height + 1.7f, z + 1.5f), -90, 1.6f, 7);
        Tasers.Colour(room, new(Half - 0.8f, Height, z + 4), ColorPack.ColorPackType.DARK_BLUE);
    }

    private static readonly Material frost = Surfaces.BoardedConcrete.Dress(new Material("Frost") { Colour = Palette.Hex("A9B9BE"), Smoothness = 0.4f }, 7);

    private static readonly Material mist = new("Mist")
    {
        Colour = Palette.Hex("10181C"), Emission = Palette.SkyLight * 1.5f, Smoothness = 0, HasReflections = false, TextureScale = new Vector2(1 / 14f),
        EmissionMap = Surfaces.Make("Mist", (u, v) => new SurfacePoint(0.6f + 0.6f * TileNoise.Cloud(u, v, 3, 4, 61), 0, 1)).Colour,
    };

    private static readonly Material blanket = Blanket();

    private static Material Blanket()
    {
        var cloth = Palette.Blanket.Copy();
        cloth.IsTwoSided = true;
        return cloth;
    }

    private static readonly Material shaft = new("Draught light")
    {
        Shading = Shading.Glow, Colour = Palette.SkyLight * 0.22f, IsTwoSided = true,
        Texture = Palette.LightShaft.Texture, TextureScale = new Vector2(1 / 3.4f, 1 / 14f),
    };
}
