using Velorn.Scenes.Level4;

namespace Velorn.Scenes.Level3;

/// <summary>
/// A house that can only be entered through its chimney, past three flame jets. Falling is
/// fast enough to pass them between two bursts.
/// </summary>
internal static class Chimneys
{
    private const float Half = 6, Eaves = 8, Top = 15.4f, T = Wall.Thickness;

    /// <summary>The flue: half its inner width, its thickness, and its lower end above the hearth.</summary>
    private const float Flue = 1.35f, Brick = 0.3f, Mouth = 3.1f;

    /// <summary>On the plan (x, z).</summary>
    private static readonly Vector2 hearth = new(0.2f, 8);

    private static readonly Vector3 forecourtMast = new(-6, 0, -13);

    /// <summary>In the house's own axes; its front looks south.</summary>
    private static readonly Vector3 balcony = new(-Half - 1.3f, 4, 4), tallest = new(8.9f, 17.2f, 8.5f);

    private static readonly Material brick = Surfaces.BoardedConcrete.Dress(new Material("Chimney brick") { Colour = Palette.Hex("B08A66"), Smoothness = 0.2f }, 1.1f);

    /// <summary>How far down the flue is black, in metres.</summary>
    private const float Sooty = 3.2f;

    /// <summary>Dense below the rim, and less and less further down.</summary>
    private static readonly Material soot = new("Soot")
    {
        Shading = Shading.Decal,
        Texture = Surfaces.Make("Soot", (u, v) =>
        {
            // The picture repeats, and its last rows touch the rim.
            var down = v > 0.96f ? 0 : v + 0.25f * (TileNoise.Cloud(u, v, 4, 4, 23) - 0.5f);
            return new SurfacePoint(new Colour(0.035f, 0.025f, 0.02f), 0, 0.8f * Smoothing.SmoothStep(0.7f, 0, down));
        }, 128).Colour,
        TextureScale = new Vector2(1 / (2 * Flue), 1 / (Sooty * 1.1f)),
    };

    /// <summary>Of the doormat.</summary>
    private static readonly Material coir = Surfaces.Make("Coir", (u, v) =>
    {
        var bristles = TileNoise.Spots(u, v, 110, 5);
        return new SurfacePoint(0.85f + 0.2f * bristles, bristles * 0.003f, 0.2f);
    }).Dress(new Material("Coir") { Colour = Palette.Hex("7E5F3E"), Smoothness = 0.05f }, 1);

    private static readonly Material ashes = Surfaces.Concrete.Dress(new Material("Ashes") { Colour = Palette.Hex("8C877E"), Smoothness = 0.05f }, 0.7f);

    /// <param name="from">The exit of the previous hall.</param>
    /// <param name="at">The middle of the house's front.</param>
    /// <param name="landing">The middle of the roof that the pad leads to.</param>
    public static void Build(SceneObject level, Vector3 from, Vector3 at, Vector3 landing)
    {
        var room = level.Group("Chimneys", at);
        var terrace = room.ToLocal(from);
        Skyline.House(room, "Terrace", terrace + new Vector3(0, 0, 4.5f), new(13, 9));
        room.Checkpoint("Chimneys", terrace + new Vector3(-1.5f, 0, 1), terrace + new Vector3(1.5f, 3, 2.4f), heading: -28);
        // Not between it and the forecourt, nor before that: whoever flies straight across would hit them.
        Rigging.Mast(room, terrace + new Vector3(5.4f, 0, 8), 5);
        Skyline.House(room, "Forecourt", new(0, 0, -7), new(2 * Half + 2, 14));
        Rigging.Mast(room, forecourtMast, 6);
        // For whoever falls from the house's roof.
        room.Checkpoint("Forecourt", new(-Half - 0.8f, 0, -13.8f), new(Half + 0.8f, 2.4f, -0.3f));
        BuildHouse(room);
        BuildFlue(room);
        BuildTallest(room);
        Healing.Font(room, new(-4, Eaves, 2.4f));
        // For whoever has burnt himself on the way down.
        Healing.Font(room, new(-4.6f, 0, 7.6f));
        Tasers.Clip(room, new(4.6f, Eaves, 2));
        Cardboard.Build(room, new(-4.8f, 0, -1.6f), "Level3_Chimneys1", new(0.6f, 0.5f, 0.6f), 12);
        Cardboard.Build(room, new(-4.9f, Eaves, 10.6f), "Level3_Chimneys2", new(0.55f, 0.5f, 0.5f), 50);

        var near = Teleporters.Gate(room, new(-3.6f, 0, 9.4f), 160);
        var island = Skyline.House(room, "Last roof", room.ToLocal(landing), new(14, 16), field: new(new(-4, -3.4f), new(3.6f, 5.4f), Paving.Sea));
        FurnishLastRoof(island);
        var far = Teleporters.Gate(island, new(0, 0, -6.4f), 0);
        near.LeadsTo(far);
        far.LeadsTo(near);
        // Right from the gate on. He comes back a few steps before it.
        island.Checkpoint("Chimneys2", new(-2, 0, -7), new(2, 3, -3.4f)).WakesAt(island, new Vector3(0, 1.5f, -4.1f));
        room.Says(new(-6, 0, -6), new(6, 4, -1), "Chimneys1");
        var onRoof = room.Trigger("On the roof", "Trigger", new(-Half, Eaves, 0), new(Half, Eaves + 2, 2 * Half)).Add<TriggerScript>();
        // Whoever stands in the house has solved it.
        var isIn = room.Trigger("In the house", "Trigger", new(-Half + T, 0, T), new(Half - T, 2.5f, 2 * Half - T)).Add<TriggerScript>();
        // He may have flown to its roof at once.
        isIn.onEnter.FinishesTask("Chimneys", "House");
        isIn.onEnter.FinishesTask("Forecourt", "House");
        room.Hint("Chimneys1", new(-7, 0, -8), new(7, 4, 0), isIn.onEnter, (onRoof.onEnter, "Chimneys2"));
        room.HelpPage(Roofs.Help + "chimneys", terrace + new Vector3(-3, 0, 0.6f), terrace + new Vector3(3, 3, 4));
        room.Hum("Ambience/Wind", new(6, 6, -8), 90, 0.9f, 45);
        Rigging.Mast(island, new(5.6f, 0, 7), 7);
        Rigging.Wind(island, new(-7, 0.5f, 8.5f), new(7, 12, 22), new(0, 2, 5));
    }

    /// <summary>Whoever lives here watches the harbour. The way from the gate to the edge is free.</summary>
    private static void FurnishLastRoof(SceneObject roof)
    {
        Belongings.Bench(roof, new(-4.5f, 0, 6.3f), 10);
        Belongings.Tea(roof, new(-3.1f, 0, 6.5f));
        Belongings.Flowers(roof, new(-6.4f, 0, 2.4f), new(-6.4f, 0, 5.4f), 7, 12);
        Belongings.Flowers(roof, new(6.4f, 0, 2.6f), new(6.4f, 0, 5.6f), 7, 15);
        Rooftops.Washing(roof, new(-5.4f, 0, -1.6f), 5, 90);
        Rooftops.Skylight(roof, new(5.2f, 0, -0.8f), 4);
        Belongings.Chimney(roof, new(5.2f, 0, -6.4f), 1.7f);
        Doves.Build(roof, new(0.6f, 0, 3.6f), 7, 5);
    }

    private static void BuildHouse(SceneObject room)
    {
        var window = new Opening(Half - 1.2f, -Skyline.Foot + 0.9f, 5, 2.4f);
        Wall.Build(room, "Front", new(-Half, T / 2), new(Half, T / 2), Skyline.Foot, Eaves, Skyline.Chalk, T, window);
        Wall.Build(room, "Back", new(-Half, 2 * Half - T / 2), new(Half, 2 * Half - T / 2), Skyline.Foot, Eaves, Skyline.Chalk);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Wall.Build(room, "Side", new(side * (Half - T / 2), T), new(side * (Half - T / 2), 2 * Half - T), Skyline.Foot, Eaves, Skyline.Chalk);
        room.Block("Floor", new(-Half + T, -0.4f, T), new(Half - T, 0, 2 * Half - T), Natural.Planks, 0);
        var pane = room.Moving("Pane", Shapes.Box(5, 2.4f, 0.03f), Palette.Glass, new(-1.2f, 2.1f, T / 2));
        pane.Layer = GameLayers.Glass;
        pane.Add<BoxCollider>(box => box.Size = new(5, 2.4f, 0.06f));
        foreach (var x in (ReadOnlySpan<float>)[-3.7f, -1.2f, 1.3f])
            room.Detail("Mullion", Shapes.BevelledBox(0.08f, 2.5f, 0.16f, 0.02f), Palette.Casing, new(x, 2.1f, T / 2));
        // At the height of one's eyes, so that one sees them even close to the pane and does not think oneself inside.
        foreach (var x in (ReadOnlySpan<float>)[-2.45f, 0.05f])
            room.Detail("Bar", Shapes.BevelledBox(0.04f, 2.4f, 0.07f, 0.01f), Palette.Casing, new(x, 2.1f, T / 2));
        room.Detail("Bar", Shapes.BevelledBox(5, 0.04f, 0.07f, 0.01f), Palette.Casing, new(-1.2f, 1.62f, T / 2));
        // It covers the wall's pale edge on the inside, and has no bevel: from afar, rims so narrow would be dashed.
        room.Block("Sill", new(-3.9f, 0.78f, -0.16f), new(1.5f, 0.91f, T + 0.02f), Palette.Brass, 0);

        // The roof, around the flue.
        var (flue, out2) = (Flue + Brick, Half + 0.35f);
        void Roof(float left, float right, float from, float to) => room.Block("Roof", new(left, Eaves - 0.4f, from), new(right, Eaves, to), Skyline.Slabs, 0);
        Roof(-out2, out2, -0.35f, hearth.Y - flue);
        Roof(-out2, hearth.X - flue, hearth.Y - flue, hearth.Y + flue);
        Roof(hearth.X + flue, out2, hearth.Y - flue, hearth.Y + flue);
        Roof(-out2, out2, hearth.Y + flue, 2 * Half + 0.35f);

        // A balcony half-way up.
        room.Block("Balcony", balcony - new Vector3(1.3f, 0.3f, 2), balcony + new Vector3(1.3f, 0, 2), Skyline.Slabs, 0.03f);
        room.Fine("Edge", Shapes.Box(2.6f, 0.06f, 0.03f), [Palette.Amber], balcony + new Vector3(0, -0.1f, -2));
        room.Fine("Edge", Shapes.Box(0.03f, 0.06f, 4), [Palette.Amber], balcony + new Vector3(-1.3f, -0.1f, 0));
        // At the height of a hand, so that one sees the glass one stands before.
        Windows.Etching(room, new(-1.2f, 1.4f, 0), 4.9f);
        Furnish(room);
    }

    /// <summary>Somebody lived here, and came and went by the chimney: two of everything.</summary>
    private static void Furnish(SceneObject room)
    {
        room.Detail("Rug", Shapes.BevelledBox(3.4f, 0.02f, 2.4f, 0.008f), Palette.Blanket, new(-2.2f, 0.01f, 4.2f), new(0, 4, 0));
        Furniture.Table(room, new(-2.2f, 0, 4.2f), 4, new(1.5f, 0.78f, 0.9f));
        Furniture.Chair(room, new(-3.5f, 0, 4.1f), 94, 1);
        Furniture.Chair(room, new(-0.9f, 0, 4.4f), -82, 1);
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-2.6f, 4.1f), (-1.8f, 4.4f)])
            room.Detail("Bowl", Forms.Bowl(0.1f, 0.08f), Palette.Bone, new(x, 0.78f, z));
        Furniture.HangingLamp(room, new(-2.2f, 2.3f, 4.2f), Eaves - 0.4f, 1.6f, 8, 0.8f);
        Furniture.Wardrobe(room, new(5.3f, 0, 3.4f), -90, 1);
        room.Block("Bench", new(-5.4f, 0, 4), new(-4.8f, 0.45f, 6.6f), Natural.Wood, 0.03f);
        room.Detail("Cushion", Shapes.BevelledBox(0.54f, 0.1f, 2.5f, 0.04f), Furniture.Velvet, new(-5.1f, 0.5f, 5.3f));
        // Firewood beside the hearth.
        for (var i = 0; i < 9; i++)
            room.Detail("Log", Shapes.Cylinder(0.07f, 0.6f, 12), Natural.Bark, new(2.3f + i % 3 * 0.15f, 0.08f + i / 3 * 0.14f, 8.6f), new(90, 0, 0));
        Lamps.Sconce(room, new(Half - T, 2.05f, 6.36f), -90, 1.3f, 5);
        Paintings.Hang(room, new(Half - T, 1.95f, 5.6f), -90, 0.62f, Paintings.TwoChimneys, Natural.DarkWood);
        Paintings.Hang(room, new(Half - T, 1.85f, 7), -90, 0.42f, Paintings.Lighthouse, Natural.DarkWood);
    }

    private static void BuildFlue(SceneObject room)
    {
        var flue = room.Group("Flue", new(hearth.X, 0, hearth.Y));
        Stack(flue, Mouth, Top, Flue, Brick);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            const float Out = Flue + Brick;
            flue.Fine("Crown", Shapes.BevelledBox(2 * Out + 0.2f, 0.22f, 0.12f, 0.03f), [Palette.Brass], new(0, Top - 0.14f, side * (Out + 0.04f)));
            flue.Fine("Crown", Shapes.BevelledBox(0.12f, 0.22f, 2 * Out + 0.2f, 0.03f), [Palette.Brass], new(side * (Out + 0.04f), Top - 0.14f, 0));
        }
        // A step beside the flue, from which the player can look down before he jumps.
        var step = -Flue - Brick;
        flue.Block("Sweep's step", new(-Flue - Brick, Top - 0.25f, step - 1.5f), new(Flue + Brick, Top - 0.05f, step), Skyline.Slabs, 0.02f);
        flue.Fine("Edge", Shapes.Box(2 * (Flue + Brick), 0.06f, 0.03f), [Palette.Amber], new(0, Top - 0.14f, step - 1.5f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            flue.Fine("Strut", Forms.Tube(0.04f, new(side * 1.2f, Top - 0.2f, step - 1.3f), new(side * 1.2f, Top - 1.7f, step)), [Palette.WornBrass]);
        FurnishDoorstep(flue, step - 1.5f);
        // Sunlight that falls down the flue.
        flue.Beam(new(0, Top, 0), new(0, 0, 0.01f), Skyline.SunLight, 12, 22, 18, 0.6f).IsDaylight();
        foreach (var y in (ReadOnlySpan<float>)[7, 10.2f, 13.4f])
            flue.Shine(new(0, y, 0), Skyline.SunLight, 0.9f, 4, 0.8f).IsDaylight();
        flue.Fine("Daylight", Shapes.Panel(2, Mouth), [shaft], new(0, Mouth / 2, 0)).IsDaylight();
        flue.Detail("Ashes", Forms.Disc(Flue, 0.05f, 32), ashes, new(0, 0.04f, 0));
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(-1, 1), (1, 1)])
            flue.Block("Hearth post", new(x * Flue, 0, z * Flue), new(x * (Flue + Brick), Mouth, z * (Flue + Brick)), brick, 0.01f);
        flue.Block("Fireback", new(-Flue, 0, Flue), new(Flue, Mouth, Flue + Brick), brick, 0);
        foreach (var y in (ReadOnlySpan<float>)[5.4f, 8.6f, 11.8f])
        {
            var jet = Flames.Jet(flue, new(-Flue, y, 0), 90, 2 * Flue - 0.1f).Bursts(2.2f, 2.6f);
            // Enough to be felt in a fall, and survived by somebody who brakes.
            jet.dot!.DPS = 30;
        }
        // Between two bursts, and from above, it must still look like the chimney that burns.
        Flames.Embers(flue, new(0, Top - 1.6f, 0), 1.7f * Flue, 4.5f);
        flue.Shine(new(0, Top - 3.2f, 0), Palette.Hex("FF7A3C"), 3, 6, 0.6f);
        for (var side = 0; side < 4; side++)
            flue.Fine("Soot", Shapes.Panel(2 * (Flue - 0.01f), Sooty), [soot], Vector3.Transform(new(0, 0, Flue - 0.01f), Angles.FromEuler(0, side * 90, 0)) + new Vector3(0, Top - Sooty / 2, 0), new(0, side * 90, 0));
    }

    /// <summary>The step is their front door, and the flue their stairs: it must not look like a mere trap.</summary>
    /// <param name="edge">The step's outer edge.</param>
    private static void FurnishDoorstep(SceneObject flue, float edge)
    {
        const float Floor = Top - 0.05f, Aside = Flue + 0.15f, LampHeight = 2.4f;
        flue.Detail("Doormat", Shapes.BevelledBox(1.2f, 0.03f, 0.6f, 0.01f), coir, new(0, Floor + 0.015f, edge + 0.95f));
        Natural.Potted(flue, new(-Aside + 0.1f, Floor, edge + 0.3f), 0.9f, 5);
        // The same lamp as over their table.
        Vector3 foot = new(Aside, Floor, edge + 0.15f), top = foot + new Vector3(0, LampHeight + 0.5f, 0), end = top - new Vector3(0.8f, -0.1f, 0);
        flue.Fine("Lamp post", Forms.Tube(0.035f, foot, top - new Vector3(0, 0.25f, 0), top - new Vector3(0.2f, 0, 0), end), [Palette.Brass]);
        Furniture.HangingLamp(flue, end with { Y = Floor + LampHeight }, end.Y, 1.6f, 6, 0.6f);
        Rigging.Pennants(flue, forecourtMast + new Vector3(-hearth.X, 5.8f, -hearth.Y), top - new Vector3(0, 0.2f, 0), 1);
        var irons = new MeshBuilder();
        for (var y = Top - 0.3f; y > Mouth; y -= 0.42f)
            irons.Add(Forms.Tube(0.022f, new(-0.24f, y, Flue), new(-0.24f, y, Flue - 0.14f), new(0.24f, y, Flue - 0.14f), new(0.24f, y, Flue)), default);
        // Nobody looks down the flue from afar.
        flue.Fine("Climbing irons", irons.Build("Climbing irons", isMeasured: false), [Palette.Brass]).IsSeenWithin(80);
    }

    /// <summary>A square chimney, open above and below.</summary>
    private static void Stack(SceneObject parent, float bottom, float top, float inner, float thick)
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            parent.Block("Stack", new(side * inner, bottom, -inner - thick), new(side * (inner + thick), top, inner + thick), brick, 0);
            parent.Block("Stack", new(-inner, bottom, side * inner), new(inner, top, side * (inner + thick)), brick, 0);
        }
    }

    /// <summary>A barrier of light covers it. Its switch is at the bottom, where it can be shot.</summary>
    private static void BuildTallest(SceneObject room)
    {
        const float Inner = 1.5f, Deep = 7.6f;
        var stack = room.Group("Tallest chimney", tallest with { Y = 0 });
        Stack(stack, Skyline.Foot, tallest.Y, Inner, Brick);
        // Nobody has gone in or out here for long.
        foreach (var (x, z, yaw) in (ReadOnlySpan<(float, float, float)>)[(-1.1f, -1.66f, 200), (-0.7f, -1.63f, 150), (-1.66f, 0.5f, 250), (1, -1.65f, 170)])
            Birds.Sitting(stack, new(x, tallest.Y, z), yaw);
        var floor = tallest.Y - Deep;
        stack.Block("Bottom", new(-Inner, floor - 0.3f, -Inner), new(Inner, floor, Inner), brick, 0);
        var sheet = Deadly.Sheet(stack, new(0, tallest.Y - 0.5f, 0), new(2 * Inner, 2 * Inner), pitch: 90);
        // Under the sun the light alone would hardly be seen.
        for (var i = -2; i <= 2; i++)
        {
            sheet.Object.Fine("Bar", Shapes.Box(0.035f, 2 * Inner, 0.035f), [Palette.Vermilion], new(i * 0.5f, 0, 0));
            sheet.Object.Fine("Bar", Shapes.Box(2 * Inner, 0.035f, 0.035f), [Palette.Vermilion], new(0, i * 0.5f, 0));
        }
        var ground = stack.Group("Ground", new(0, floor, -0.5f));
        ground.LocalAngles = new(-90, 0, 0);
        Switches.Target(ground, default, 0, sheet.Object).usableOnce = true;
        stack.Shine(new(0, floor + 1.6f, 0), Palette.CyanLight, 1.2f, 5, 0.4f);
        Santas.Build(stack, new(0.7f, floor, 0.9f), 200);
    }

    private static readonly Material shaft = new("Hearth light")
    {
        Shading = Shading.Glow, Colour = Skyline.SunLight * 0.2f, IsTwoSided = true,
        Texture = Palette.LightShaft.Texture, TextureScale = new Vector2(1 / 2f, 1 / (Mouth * 1.5f)),
    };
}
