namespace Velorn.Scenes.Level1;

/// <summary>The well: a deep shaft with the lodestar in its middle and the windows of many cells in its walls.</summary>
internal static class Well
{
    public const float Bottom = -40, Top = 24;
    public const int Bays = 7;
    private const float West = -14, East = 14, South = 12, North = 100;
    private const float Bay = 11;

    /// <summary>The layer for the walls around the cell, the lookout and the garden's exit, which would otherwise show patches of stray light.</summary>
    private static readonly int NearWall = GameLayers.LightGroup1;
    private static readonly Vector3 lodestar = new(0, 9, 87);

    /// <summary>On the south wall: what lies behind whoever looks at the lodestar.</summary>
    public static Vector3 Behind => new(0, 9, South);

    /// <param name="lookouts">Openings in the south wall, measured from its western end and its foot. By default those of chapter 1.</param>
    public static void Build(SceneObject level, params Opening[] lookouts)
    {
        var well = level.Group("Well");
        BuildWalls(well, lookouts.Length > 0 ? lookouts : [new Opening(-West, 0.3f - Bottom, 4.6f, 3), new Opening(11 - West, -Bottom, 4, 2.8f)]);
        BuildCells(well);
        BuildHaze(well);
        Lodestar.Build(well, lodestar);
        well.Reflect(new(West, -2, South), new(East, 12, 60));
        well.Reflect(new(West, 2, 60), new(East, 16, North));
        well.Hum("Ambience/Well", new(0, -6, 50), 70, 0.9f, 25);

        var killZones = level.Group("KillZones");
        Volumes.Abyss(killZones, new(West, -12, South), new(East, -8, North));
    }

    /// <summary>The lodestar's light, as it comes through an opening in one of the well's walls.</summary>
    public static void ShineIn(SceneObject room, Vector3 from, Vector3 to, float intensity, float range, float angle, float size) =>
        room.Beam(from, to, Palette.AmberLight, intensity, range, angle, size).Mask = ~(1 << NearWall);

    private static void BuildWalls(SceneObject well, Opening[] lookouts)
    {
        const float Half = 0.3f;
        Wall.Build(well, "South wall", new(West, South - Half), new(East, South - Half), Bottom, Top, Palette.DarkCliff, 2 * Half, lookouts).Finely(2).Layer = NearWall;
        Wall.Build(well, "North wall", new(West, North + Half), new(East, North + Half), Bottom, Top, Palette.DarkCliff, 2 * Half);
        Wall.Build(well, "East wall", new(East + Half, South), new(East + Half, North), Bottom, Top, Palette.Cliff, 2 * Half,
            new Opening(44 - South, -Bottom, 3.4f, 3.4f), Doorway.Opening(73 - South, 5.2f - Bottom)).Layer = NearWall;
        Wall.Build(well, "West wall", new(West - Half, South), new(West - Half, North), Bottom, Top, Palette.Cliff, 2 * Half,
            Doorway.Opening(53 - South, 0.6f - Bottom), Doorway.Opening(69.5f - South, 5.2f - Bottom));
        well.Detail("Ceiling", Shapes.Plane(East - West, North - South), Palette.Cliff, new(0, Top, (South + North) / 2), new(180, 0, 0));

        var buttress = Forms.Rib(0.9f, Top - Bottom, 1.1f, 0.4f);
        var beam = Forms.Rib(0.9f, East - West, 1.4f, 0.4f);
        for (var z = South + Bay * 1.5f; z < North; z += Bay)
        {
            if (MathF.Abs(z - 73) < 2)
                AddCutButtress(well, z);
            else
                well.Detail("Buttress", buttress, Palette.Cliff, new(East, Bottom, z), new(0, 90, 0));
            well.Detail("Buttress", buttress, Palette.Cliff, new(West, Bottom, z), new(0, -90, 0));
            well.Detail("Beam", beam, Palette.Cliff, new(West, Top, z)).LocalRotation = Angles.Look(Vector3.UnitY, Vector3.UnitX);
        }
    }

    /// <summary>The way on leads through this one.</summary>
    private static void AddCutButtress(SceneObject well, float z)
    {
        const float Below = 4.4f, Above = 8.7f;
        well.Detail("Buttress", Forms.Rib(0.9f, Below - Bottom, 1.1f, 0.4f), Palette.Cliff, new(East, Bottom, z), new(0, 90, 0));
        well.Detail("Buttress", Forms.Rib(0.9f, Top - Above, 1.1f, 0.4f), Palette.Cliff, new(East, Above, z), new(0, 90, 0));
    }

    private static void BuildCells(SceneObject well)
    {
        MeshBuilder cool = new(), warm = new();
        for (var bay = 0; bay < Bays; bay++)
            AddCells(bay, 0.05f, cool, warm);
        Lights(well, "Sleeping cells", cool, Palette.CoolCell);
        Lights(well, "Waking cells", warm, Palette.WarmCell);
    }

    /// <summary>Additional lights in dark windows, for a later moment.</summary>
    public static SceneObject WakingCells(SceneObject parent, int bay)
    {
        var sleeping = new MeshBuilder();
        AddCells(bay, 0.06f, sleeping, new MeshBuilder());
        return Lights(parent, $"Bay {bay}", sleeping, Palette.WarmCell);
    }

    /// <summary>They are far away and light nothing, which keeps the baking fast.</summary>
    private static SceneObject Lights(SceneObject parent, string name, MeshBuilder slits, Material material)
    {
        var lights = parent.Fine(name, slits.Build(name, isMeasured: false), [material]);
        lights.Get<MeshRenderer>()!.IsFixed = false;
        return lights;
    }

    private static void AddCells(int bay, float before, MeshBuilder sleeping, MeshBuilder awake)
    {
        AddFarCells(bay, before, sleeping);
        for (var storey = -5; storey <= 2; storey++)
        {
            if (storey == 0)
                continue;
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                var life = TileNoise.Hash(storey + 9, bay * 2 + side, 5);
                // The door to the bridge stands where the slits of one of them would be.
                if (life < 0.3f || (storey, bay, side) == (1, 4, -1))
                    continue;
                var middle = new Vector3(side * (East - before), storey * 6.5f + 0.5f, South + Bay * (bay + 1));
                AddSlits(life > 0.86f ? awake : sleeping, middle, new Vector3(0, 0, -side));
            }
        }
    }

    /// <summary>In the south wall, which whoever turns around before the lodestar sees from its front.</summary>
    private static void AddFarCells(int bay, float before, MeshBuilder sleeping)
    {
        const int Columns = 4;
        // From the middle outwards and upwards, so that some belong to each bay.
        for (var cell = bay; cell < 3 * Columns; cell += Bays)
        {
            var (column, storey) = (cell % Columns, cell / Columns + 1);
            AddSlits(sleeping, new Vector3((column - (Columns - 1) / 2f) * 6.4f, storey * 6.5f + 0.5f, South + before), -Vector3.UnitX);
        }
    }

    /// <summary>A dark haze that hides the bottom.</summary>
    private static void BuildHaze(SceneObject well)
    {
        // Just before the walls and their buttresses.
        const float Side = East - 1.2f, Near = South + 0.1f, Far = North - 0.1f, High = -7, Low = -34;
        var down = new Vector3(0, Low - High, 0);
        var haze = new MeshBuilder()
            .Rectangle(new(-Side, High, Near), new(0, 0, Far - Near), down)
            .Rectangle(new(-Side, High, Far), new(2 * Side, 0, 0), down)
            .Rectangle(new(Side, High, Far), new(0, 0, Near - Far), down)
            .Rectangle(new(Side, High, Near), new(-2 * Side, 0, 0), down);
        well.Fine("Haze", haze.Build("Haze", isMeasured: false), [Palette.Haze(High - Low)]);
        well.Detail("Ground", Shapes.Plane(2 * Side, North - South), Palette.Dark, new(0, Low, (South + North) / 2));
    }

    /// <summary>Five slits beside each other, seen from inside the well; right is the viewer's right.</summary>
    private static void AddSlits(MeshBuilder build, Vector3 middle, Vector3 right)
    {
        for (var i = -2; i <= 2; i++)
            build.Rectangle(middle + right * (i * 0.95f - 0.25f) + new Vector3(0, 2.6f, 0), right * 0.5f, new Vector3(0, -2.6f, 0));
    }
}
