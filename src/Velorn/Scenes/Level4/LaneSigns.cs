namespace Velorn.Scenes.Level4;

/// <summary>Shows whoever runs with the horses where he is to run, and where he leaves their lane: for the lift in the middle.</summary>
internal static class LaneSigns
{
    public static void Build(SceneObject room)
    {
        AddArrows(room);
        AddTurnSign(room);
    }

    /// <summary>Lit from the outer gate to the inner one, and on to the lift: one after the other, as the horses run.</summary>
    private static void AddArrows(SceneObject room)
    {
        const int Groups = 4;
        const float Beat = 0.28f;
        var arrows = room.Group("Arrows");
        var chase = new AnimationClip("Chase", Groups * Beat, loops: true);
        MeshBuilder[] lit = [.. Enumerable.Range(0, Groups).Select(_ => new MeshBuilder())];
        var all = new MeshBuilder();
        var number = 0;
        // Up to the gate, and round the corner behind it.
        Add(new(0, 0, 3.7f), 0);
        Add(new(0, 0, 4.7f), 0);
        Add(Carousel.At(181, Carousel.Lane + 0.15f), -40);
        // Whoever has run straight into the bay sees where it goes on.
        foreach (var angle in (ReadOnlySpan<int>)[183, 197])
            Add(Carousel.At(angle, 4.3f) + new Vector3(0, 0.008f, 0), angle + 80);
        for (var angle = 196; angle <= 328; angle += 12)
            Add(Carousel.At(angle, Carousel.Lane), angle + 90);
        // In through the inner gate.
        Add(Carousel.At(339, Carousel.Lane - 0.1f), 92);
        Add(Carousel.At(348, Carousel.Lane - 0.4f), 125);
        for (var far = 4.6f; far > FairLift.Hole + 0.5f; far -= 1.2f)
            Add(Carousel.At(0, far), 180);
        arrows.Fine("Painted", all.Build("Painted arrows", isMeasured: false), [Palette.WornBrass], new(0, 0.016f, 0));
        for (var i = 0; i < Groups; i++)
        {
            arrows.Fine("Lit " + i, lit[i].Build("Lit arrows", isMeasured: false), [Palette.Amber], new(0, 0.02f, 0)).SetActive(false);
            chase.Show("Lit " + i, (0, i == 0), (MathF.Max(0.01f, i * Beat), true), ((i + 1) * Beat, false));
        }
        arrows.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(chase);

        void Add(Vector3 at, float yaw)
        {
            foreach (var build in (ReadOnlySpan<MeshBuilder>)[all, lit[number++ % Groups]])
                foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                    build.Add(Shapes.Box(0.13f, 0.008f, 0.5f), at + Vector3.Transform(new Vector3(side * 0.14f, 0, 0), Angles.FromEuler(0, yaw, 0)), Angles.FromEuler(0, yaw - side * 45, 0));
        }
    }

    /// <summary>
    /// For whoever runs with the horses: it stands behind the inner gate's far post and not behind the lane, so that he runs in
    /// through the gate and not past it.
    /// </summary>
    private static void AddTurnSign(SceneObject room)
    {
        const float Half = 0.72f, High = 1.6f;
        // Turned away from the bay, where it would point against the horses.
        var sign = room.Group("Turn in", Carousel.At(31.5f, 4.55f) + new Vector3(0, High, 0), 111);
        sign.Detail("Board", Shapes.BevelledBox(2 * Half, 1, 0.1f, 0.04f), Palette.Casing);
        sign.Barrier("Hold", new(-Half, -High, -0.05f), new(Half, 0.5f, 0.12f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            sign.Detail("Post", Shapes.BevelledBox(0.1f, High + 0.3f, 0.08f, 0.02f), Palette.WornBrass, new(side * (Half - 0.14f), 0.15f - High / 2, 0.08f));
        AddArrow(sign, new(0, 0, -0.06f), 0.8f);
        sign.Shine(new(0, 0, -1), Palette.AmberLight, 0.2f, 4, 0.5f);
        WarnOfTurn(room);
        // Where one steps out of the lane.
        var gate = Carousel.Post(Carousel.Inner, 2);
        room.Fine("Threshold of the inner gate", Shapes.Box(2 * gate.X, 0.02f, 0.3f), [Palette.Amber], new(0, 0.016f, Fair.Middle + gate.Z));
    }

    /// <summary>
    /// A runner looks along the outer bars, and has the gate beside him before he sees it. So boards behind them point to it, as in
    /// a sharp bend of a road, from where there is still time. Those opposite the gate have whole arrows: here one leaves the bend.
    /// </summary>
    private static void WarnOfTurn(SceneObject room)
    {
        const float High = 1.95f, Behind = 0.36f, ToRunner = 42;
        const int Gate = 338;
        foreach (var angle in (ReadOnlySpan<int>)[316, 329, 342, 355])
        {
            var board = room.Group("Bend", Carousel.At(angle, Carousel.Outer + Behind) + new Vector3(0, High, 0), angle + ToRunner);
            board.Detail("Board", Shapes.BevelledBox(0.74f, 0.66f, 0.06f, 0.02f), Palette.Casing);
            board.Detail("Post", Shapes.BevelledBox(0.07f, High, 0.05f, 0.015f), Palette.WornBrass, new(0, -High / 2, 0.05f));
            if (angle > Gate)
            {
                AddArrow(board, new(0, 0, -0.035f), 0.44f);
                continue;
            }
            var mark = new MeshBuilder();
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                mark.Add(Shapes.Box(0.42f, 0.13f, 0.03f), new(0, side * 0.115f, 0), Angles.FromEuler(0, 0, side * -45));
            board.Fine("Mark", mark.Build("Mark of a bend", isMeasured: false), [Palette.Amber], new(0, 0, -0.035f));
        }
    }

    private static void AddArrow(SceneObject board, Vector3 at, float size)
    {
        var arrow = new MeshBuilder().Add(Shapes.Box(1, 0.2f, 0.04f), new(-0.2f, 0, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            arrow.Add(Shapes.Box(0.72f, 0.2f, 0.04f), new(0.36f, side * 0.2f, 0), Angles.FromEuler(0, 0, side * -45));
        board.Fine("Arrow", arrow.Build("Arrow to turn in", isMeasured: false), [Palette.Amber], at).LocalScale = new(size, size, 1);
    }
}
