namespace Velorn.Scenes.Level5;

/// <summary>
/// The corridor that replaces the museum: its floor falls tile by tile, and the door at its end stays
/// open while the box is carried. It has the museum's position and axes.
/// </summary>
internal sealed class LoopCorridor
{
    private const float Height = 4.6f, Half = Museum.Width / 2, Depth = 11, T = Wall.Thickness;

    /// <summary>The tiles begin behind the museum's end wall, where the player can't be at the change.</summary>
    private const float Gap = 2, Tile = 4, Porch = 4.65f;

    /// <summary>A jump from far before it still leads across, and nobody runs over it.</summary>
    private const float Narrow = 1.85f;

    /// <summary>
    /// From so far before the second gap a jump leads across. It is more than the last tile: who jumps from still further back has room
    /// to run on, and to jump again.
    /// </summary>
    private const float Before = Tile + 1.5f;

    /// <summary>Where each gap begins. There are two tiles between them, so that who has just met the first sees the second coming.</summary>
    private const float FirstGap = Museum.Length, SecondGap = FirstGap + Gap + 2 * Tile;

    /// <summary>So much floor is left behind the player at first, in metres.</summary>
    private const float Behind = 6;

    private const float PorchFrom = SecondGap + Narrow + Tile;

    /// <summary>The middle of the last door's threshold lies so far along the way.</summary>
    public const float End = PorchFrom + Porch + T / 2;

    private readonly SceneObject corridor;

    /// <param name="door">The entrance, which is now closed.</param>
    public LoopCorridor(SceneObject way, float door)
    {
        corridor = way.Group("Machine");
        Span<float> gaps = stackalloc float[(int)(Museum.Length / Tile) + 3];
        gaps.Clear();
        (gaps[^3], gaps[^1]) = (Gap, Narrow);
        Tiles = FallingFloor.Build(corridor, default, 90, Museum.Width - 0.1f, gaps);
        (Tiles.m_startDelay, Tiles.level1Music) = (5, AudioClip.Load("Music/Discovery.ogg"));
        // Whoever looks ahead sees it on the walls.
        var glow = corridor.Shine(new(0, 2.4f, 0), Palette.VermilionLight, 12, 26, 1);
        glow.IsFixed = false;
        Tiles.m_edge = glow.Object;

        corridor.Block("Porch", new(PorchFrom, -0.6f, -Half), new(PorchFrom + Porch, 0, Half), Palette.Floor, 0);
        corridor.Block("Ceiling", new(0, Height, -Half - T), new(End, Height + T, Half + T), Palette.DarkTeal, 0);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Wall.Build(corridor, "Side", new(0, side * (Half + T / 2)), new(End, side * (Half + T / 2)), -Depth, Height, Palette.DarkTeal);
        Wall.Build(corridor, "Back", new(-T / 2, -Half), new(-T / 2, Half), -Depth, Height, Palette.DarkTeal);
        // Before the wall of the cell, which is lower. Its opening shows the door's whole frame.
        const float Front = End - T / 2 - 0.06f;
        Wall.Build(corridor, "Front", new(Front, -Half), new(Front, Half), -Depth, Height, Palette.DarkTeal, 0.1f,
            new Opening(Half, Depth, Doorway.Width + 2 * Doorway.Over, Doorway.Height + Doorway.Over));
        corridor.Block("Bulkhead", new(door - Choice.RightWidth / 2, 0, -Half - 0.02f), new(door + Choice.RightWidth / 2, Choice.RightHeight, -Half + 0.06f), Palette.Plates, 0.02f);
        BuildRibs();
        BuildSlab();
        BuildDepth();
        ShowGaps();
        TellToJump();
        CarryAcross();
        ShowTheWay();
        // Nothing is festive about the darkest moment of the story.
        Doorway.Build(corridor, new(End, 0, 0), 90, isFestive: false);
        Door = Doors.Sliding(corridor, new(End, 0, 0), 90);
        Door.openAtStart = true;

        var abyss = corridor.Group("KillZones");
        Volumes.Abyss(abyss, new(-1, -Depth, -Half - 1), new(End, 2 - Depth, Half + 1));
        corridor.SetActive(false);
    }

    public SceneObject Object => corridor;

    public FallingTilesController Tiles { get; }

    public PorteScript Door { get; }

    /// <summary>
    /// The floor breaks towards the player's back, so that he hears and feels what he runs from, and sees it when he looks round. The
    /// tiles near him wait for their turn.
    /// </summary>
    /// <param name="along">Where he stands.</param>
    /// <param name="seconds">Until the last of them breaks.</param>
    public void BreakBehind(float along, float seconds = 2) => Tiles.StartRoutine(Break((int)((along - Behind) / Tile), seconds));

    private IEnumerator<Wait> Break(int count, float seconds)
    {
        var next = World.Current.Time.Now;
        foreach (var tile in Tiles.m_animationsToPlay.Take(count))
        {
            if (!FallingTilesController.Holds(tile))
                continue;
            Tiles.Drop(tile);
            next += seconds / count;
            yield return Wait.Seconds(next - World.Current.Time.Now);
        }
    }

    /// <summary>
    /// The exit has a bright frame, and the place where the floor starts to fall is red, to show at once where
    /// to run.
    /// </summary>
    private void ShowTheWay()
    {
        const float Face = End - T / 2 - 0.14f, Frame = 1.5f, Top = 3.3f;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            corridor.Detail("Beacon", Shapes.Box(0.04f, Top, 0.22f), Palette.Amber, new(Face, Top / 2, side * Frame));
            corridor.Detail("Warning", Shapes.Box(0.04f, Top, 0.22f), Palette.Vermilion, new(0.08f, Top / 2, side * Frame));
        }
        corridor.Detail("Beacon", Shapes.Box(0.04f, 0.3f, 2 * Frame + 0.22f), Palette.Amber, new(Face, Top, 0));
        corridor.Shine(new(End - 2, 4.2f, 0), Palette.AmberLight, 4, 22, 1);
        corridor.Shine(new(2.5f, 2.5f, 0), Palette.VermilionLight, 2, 16, 0.5f);
    }

    /// <summary>
    /// In the first gap hangs a dark slab, broken in the middle and glowing where it is: whoever runs on stumbles through it and up again
    /// on its other side. Nobody stands before an edge there and wonders. It falls with the tile behind it.
    /// </summary>
    private void BuildSlab()
    {
        const float Deep = 0.7f, High = 0.04f, Thick = 0.2f, Run = Gap / 2 + 0.03f, Wide = Museum.Width / 2 - 0.05f;
        var tile = Tiles.m_animationsToPlay[^3].Object;
        var length = MathF.Sqrt((Deep - High) * (Deep - High) + Run * Run);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // Both lie on the break, and lead up to the tiles.
            var slab = tile.Group("Broken slab", new(0, -Deep, -(Tile + Gap) / 2));
            slab.LocalAngles = new(-side * MathF.Atan2(Deep - High, Run) * Angles.ToDegrees, 0, 0);
            // Fine parts take the tile's light. Large ones would redden the tile with theirs.
            slab.Fine("Slab", Shapes.BevelledBox(2 * Wide, Thick, length, 0.03f), [Palette.Casing], new(0, -Thick / 2, side * length / 2));
            slab.Fine("Break", Shapes.Box(2 * Wide, 0.016f, 0.1f), [Palette.Amber], new(0, 0, side * 0.05f));
            slab.Barrier("Ground", new(-Wide, -Thick, MathF.Min(0, side * length)), new(Wide, 0, MathF.Max(0, side * length)));
        }
    }

    /// <summary>
    /// The card is there on the last tile before the second gap, until one is behind it. The first one can be walked through.
    /// </summary>
    private void TellToJump()
    {
        var edge = corridor.Trigger("Before the second gap", "Trigger", new(SecondGap - Tile, -1.2f, -Half), new(SecondGap + Narrow, 4, Half)).Add<TriggerScript>(made => made.keepActivated = true);
        edge.onEnter.ToPlayer(player => player.lessons.Show(InGameUIManager.Tutorials.JUMP));
        edge.onExit.ToPlayer(player => player.lessons.Hide(InGameUIManager.Tutorials.JUMP));
    }

    /// <summary>
    /// Whoever jumps as soon as he sees the second gap comes across too: the air that rushes through the corridor takes him along. It
    /// blows over his head, where only a jump leads, and not for who has jumped from further back: he is to come down before the gap.
    /// </summary>
    private void CarryAcross()
    {
        const float Above = PlayerTemplate.Height + 0.12f, Low = 0.1f, Apart = 0.8f;
        var air = corridor.Trigger("Rushing air", "Untagged", new(SecondGap - Before, Above, -Half), new(SecondGap + Narrow + 0.5f, Height, Half));
        air.Add<Wind>(wind => wind.speed = new(4.5f, 3, 0));
        air.SetActive(false);
        Blows("Near the second gap", SecondGap - Before, SecondGap, true);
        Blows("Further back", SecondGap - Before - 2, SecondGap - Before - Apart, false);

        void Blows(string name, float from, float to, bool isOn)
        {
            var tile = corridor.Trigger(name, "Trigger", new(from, -Low, -Half), new(to, Low, Half));
            tile.Add<TriggerScript>(made => made.keepActivated = made.canBeReactivated = true).onEnter.Add(air, nameof(SceneObject.SetActive), isOn);
        }
    }

    /// <summary>Bands of light that rush past whoever falls: without them he would not see that he does.</summary>
    private void BuildDepth()
    {
        for (var y = -2f; y > 1 - Depth; y -= 1.5f)
        {
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                corridor.Detail("Depth", Shapes.Box(End, 0.07f, 0.03f), Palette.Vermilion, new(End / 2, y, side * (Half - 0.015f)));
            corridor.Detail("Depth", Shapes.Box(0.03f, 0.07f, Museum.Width), Palette.Vermilion, new(PorchFrom + 0.05f, y, 0));
        }
    }

    /// <summary>
    /// Lit edges, and light from below: from afar the floor would look whole. Amber where one stumbles through, and red only where
    /// one falls: the first gap must not teach that the second one is harmless.
    /// </summary>
    private void ShowGaps()
    {
        const float Edge = 0.16f;
        var tiles = Tiles.m_animationsToPlay;
        Show(FirstGap, Gap, tiles[^4], tiles[^3], Palette.Amber, Palette.AmberLight);
        Show(SecondGap, Narrow, tiles[^2], tiles[^1], Palette.Vermilion, Palette.VermilionLight);

        void Show(float gap, float wide, ClipPlayer before, ClipPlayer behind, Material look, Colour light)
        {
            foreach (var (tile, end) in (ReadOnlySpan<(ClipPlayer, int)>)[(before, 1), (behind, -1)])
                tile.Object.Fine("Edge", Shapes.Box(Museum.Width - 0.3f, 0.016f, Edge), [look], new(0, 0, end * (Tile / 2 - Edge)));
            var x = gap + wide / 2;
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                corridor.Detail("Gap", Shapes.Box(wide, 0.12f, 0.03f), look, new(x, 0.9f, side * (Half - 0.02f)));
            corridor.Shine(new(x, -0.8f, 0), light, 3, 6, 0.4f);
        }
    }

    /// <summary>Frames of steel with a line of amber in each: a row that leads the eye to the door.</summary>
    private void BuildRibs()
    {
        for (var x = 2f; x < PorchFrom; x += 4)
        {
            var rib = corridor.Group("Rib", new(x, 0, 0));
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                rib.Detail("Post", Shapes.BevelledBox(0.3f, Height + 3, 0.22f, 0.03f), Palette.Casing, new(0, (Height - 3) / 2, side * (Half - 0.06f)));
                rib.Detail("Line", Shapes.Box(0.04f, 1.8f, 0.01f), Palette.Amber, new(0, 1.5f, side * (Half - 0.175f)));
            }
            rib.Detail("Beam", Shapes.BevelledBox(0.3f, 0.26f, Museum.Width, 0.03f), Palette.Casing, new(0, Height - 0.13f, 0));
            // In the middle between two, so that no stretch of wall lies in the dark.
            if (x > 2)
                rib.Shine(new(2, Height - 1.4f, 0), Palette.AmberLight, 1.2f, 8, 0.6f);
        }
        Pipes.Run(corridor, 0.09f, Palette.Steel, new(0.2f, 3.9f, Half - 0.25f), new(End - 0.2f, 3.9f, Half - 0.25f));
        Pipes.Run(corridor, 0.06f, Palette.Brass, new(0.2f, 3.6f, Half - 0.22f), new(End - 0.2f, 3.6f, Half - 0.22f));
        corridor.Hum("Devices/Ride", new(End - 4, 1, 0), 45, 0.4f, 8);
    }
}
