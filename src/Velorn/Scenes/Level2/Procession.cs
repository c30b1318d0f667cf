namespace Velorn.Scenes.Level2;

/// <summary>
/// Cells in different stages of construction move through the hall above the player, into a wall of finished
/// ones.
/// </summary>
internal static class Procession
{
    private const float Along = -6, Low = 6;

    /// <summary>How far the house in which they are set stands out from the far wall.</summary>
    private const float House = 3.6f;

    // All slits share one mesh, whose light would be sampled at a single point. So they glow by
    // themselves instead.
    private static readonly Material asleepSlit = Slit(Palette.CoolCell, Palette.Hex("7FA9B4") * 0.95f);
    private static readonly Material awakeSlit = Slit(Palette.WarmCell, Palette.WarmCell.Emission);

    /// <param name="west">Where the hall's west wall stands, in whose axes it is as long and as high as given.</param>
    public static void Build(SceneObject room, float west, float length, float top)
    {
        BuildCells(room, length, top);
        BuildFronts(room, west, length);
    }

    /// <summary>A place further with each bar, and out of sight at both ends.</summary>
    private static void BuildCells(SceneObject room, float length, float top)
    {
        const int Cells = 4;
        const float Out = 3, Bar = 16 * Workshop.Eighth;
        // They go no further than into the far house.
        var place = (length + Out + Workshop.Cell.X / 2 + 0.1f - House) / Cells;
        var procession = room.Group("Procession", new(Along, Low, 0));
        var clip = new AnimationClip("Go by", loops: true);
        for (var i = 0; i < Cells; i++)
        {
            var cell = Workshop.HangingCell(procession, default, i + 1, top - Low - (i > 0 ? Workshop.Cell.Y : 0), 90);
            cell.Name = $"Cell {i}";
            cell.Loosen();
            cell.FindChild("Shell")!.Get<MeshRenderer>()!.CastsShadows = false;
            var keys = new List<(float, Vector3)>();
            for (var bar = 0; bar < Cells; bar++)
            {
                var from = new Vector3(0, 0, (i + bar) % Cells * place - Out);
                keys.Add((bar * Bar + 0.01f, from));
                keys.Add((bar * Bar + 6 * Workshop.Eighth, from + new Vector3(0, 0, place)));
                keys.Add(((bar + 1) * Bar, from + new Vector3(0, 0, place)));
            }
            clip.Move(cell.Name, AnimationClip.Curves(Curve.Eased, [.. keys]));
        }
        procession.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(clip);

        const float Half = 2.8f, Sill = Low - 0.5f, Wide = 2 * Half;
        var high = top - Sill;
        room.Detail("House", Shapes.Box(Wide, high, House - 0.04f), Palette.Plates, new(Along, Sill + high / 2, length - House / 2 + 0.02f));
        foreach (var (z, yaw) in (ReadOnlySpan<(float, float)>)[(0, 180), (length - House, 0)])
        {
            var gate = room.Group("Gate", new(Along, 0, z), yaw);
            gate.Fine("Dark", Shapes.Panel(Wide, high), [Palette.Dark], new(0, Sill + high / 2, -0.02f));
            gate.Detail("Sill", Shapes.BevelledBox(Wide + 0.3f, 0.24f, 0.4f, 0.03f), Palette.Brass, new(0, Sill, -0.1f));
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                gate.Detail("Jamb", Shapes.BevelledBox(0.2f, high, 0.3f, 0.03f), Palette.WornBrass, new(side * Half, Sill + high / 2, -0.1f));
        }
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            room.Detail("Rail", Shapes.BevelledBox(0.24f, 0.3f, length, 0.03f), Palette.Casing, new(Along + side * 2.4f, top - 0.15f, length / 2));
    }

    /// <summary>The finished cells on two of the hall's walls. Now and then a light goes on in one.</summary>
    private static void BuildFronts(SceneObject room, float west, float length)
    {
        // A thinner frame would be a dashed line on the far wall.
        const float Storey = 3.6f, Bay = 4.6f, Middle = 1.5f, Frame = 0.14f;
        const int Groups = 4;
        var (asleep, awake, frames) = (new MeshBuilder(), new MeshBuilder(), new MeshBuilder());
        var waking = Enumerable.Range(0, Groups).Select(_ => new MeshBuilder()).ToArray();
        for (var storey = -3; storey <= 2; storey++)
        {
            // The way out, what leads to it and the gate take the place of some.
            for (var bay = -2; bay < 2; bay++)
            {
                if (storey != 0 && (storey < 0 || bay > -2))
                    Front(new((bay + 0.5f) * Bay, storey * Storey + Middle, length), Vector3.UnitX, storey * 7 + bay);
            }
            for (var bay = 0; bay < 6 && storey <= 0; bay++)
                Front(new(west, storey * Storey + Middle, 3.6f + bay * Bay), Vector3.UnitZ, storey * 11 + bay + 40);
        }
        room.Fine("Frames", frames.Build("Frames", isMeasured: false), [Palette.Dark]);
        room.Fine("Sleeping cells", asleep.Build("Sleeping cells", isMeasured: false), [asleepSlit]);
        room.Fine("Waking cells", awake.Build("Waking cells", isMeasured: false), [awakeSlit]);
        var clip = new AnimationClip("Wake", loops: true);
        for (var i = 0; i < Groups; i++)
        {
            var name = $"Wakes {i}";
            room.Fine(name, waking[i].Build(name, isMeasured: false), [awakeSlit]);
            var (on, off) = ((4 + 8 * i) * Workshop.Eighth, (44 + 6 * i) * Workshop.Eighth);
            clip.Show(name, (0, false), (on, true), (off, false), (72 * Workshop.Eighth, false));
        }
        room.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(clip);

        void Front(Vector3 middle, Vector3 right, int number)
        {
            var inwards = Vector3.Cross(Vector3.UnitY, right);
            var life = TileNoise.Hash(number, 3, 5);
            foreach (var (x, y, wide, high) in (ReadOnlySpan<(float, float, float, float)>)[(0, -1.6f, Bay - 0.3f, Frame), (0, 1.6f, Bay - 0.3f, Frame), (-Bay / 2 + 0.15f, 0, Frame, 3.2f), (Bay / 2 - 0.15f, 0, Frame, 3.2f)])
                frames.Box(middle + right * x + new Vector3(0, y, 0), Vector3.Abs(right) * wide + new Vector3(0, high, 0) + Vector3.Abs(inwards) * 0.1f);
            Slits(life < 0.35f ? asleep : life < 0.6f ? awake : waking[(int)((life - 0.6f) / 0.4f * Groups)], 0.04f);
            if (life >= 0.6f)
                Slits(asleep, 0.02f);

            void Slits(MeshBuilder build, float before)
            {
                for (var i = -1; i <= 1; i++)
                    build.Rectangle(middle + inwards * before + right * (i * 1.1f - 0.2f) + new Vector3(0, 0.95f, 0), right * 0.4f, new(0, -1.9f, 0));
            }
        }
    }

    private static Material Slit(Material like, Colour light)
    {
        var slit = like.Copy();
        (slit.Colour, slit.Smoothness, slit.Emission) = (Colour.Black, 0, light);
        return slit;
    }
}
