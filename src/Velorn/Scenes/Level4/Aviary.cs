namespace Velorn.Scenes.Level4;

/// <summary>
/// A tall round shaft with a large balance and a cage of crows on its pan. Opening the cage makes the
/// pan shoot up, unless the log was put on it before.
/// </summary>
internal sealed class Aviary
{
    /// <summary>From the middle to the walls, which have twelve sides.</summary>
    public const float Radius = 6.2f;

    /// <summary>The height of the gallery where the pan arrives.</summary>
    public const float Top = 30;

    private const float Lid = 35, T = Wall.Thickness;

    /// <summary>The task's stage for whoever knows what the toy shows.</summary>
    private const string Warned = "Slowly";

    private readonly SceneObject room;

    private Aviary(SceneObject level, Exit from) => room = level.Group("Aviary", from.At, from.Yaw);

    /// <summary>The middle of the round, at the height of its floor.</summary>
    public static Vector3 Middle => new(0, 0, Radius);

    public static Exit Build(SceneObject level, Exit from, SceneObject shots)
    {
        var aviary = new Aviary(level, from);
        var room = aviary.room;
        aviary.BuildShaft();
        aviary.BuildGallery();
        var lamp = aviary.BuildLight();
        var checkpoint = room.Checkpoint("Room3c", new(-1.1f, 0, 0.3f), new(1.1f, 2, 1.2f));
        ExplainDeath(room, checkpoint);
        // The log can't be taken out of the room.
        Cubes.Veil(room, new(0, 0, 0.02f), 0, Memory.DoorWidth, Memory.DoorHeight);
        var toy = new Vector3(-1.5f, 0, 3.1f);
        ToyBalance.Build(room, toy);
        ToyWords.Build(room, toy + new Vector3(0, 1, 0), "Aviary2");
        var balance = new Balance(room, Middle);
        lamp.Object.Add<DimsNearPan>(dims => (dims.lamp, dims.pan) = (lamp, balance.Pan));
        balance.HangLog(new(-4.9f, 0, Radius - 0.4f));
        balance.KeepCellOpen(checkpoint);
        _ = new Ascent(room, shots, balance);
        balance.Plate.onDropEvent.Silences("Aviary1", "Aviary2");
        balance.LogIsFree.RewordsTask("Room3c", Warned);
        balance.Plate.onDropEvent.RewordsTask("Room3c", "Birds");
        BuildFind(room);
        room.Says(new(-1.6f, 0, 1.4f), new(1.6f, 2, 2.4f), "Aviary1");
        room.Hint("AviaryLog1", new(-3, 0, 2), new(3, 3, 10), balance.CageIsOpen, (balance.LogIsFree, "AviaryLog2"));
        room.LeftBehind().Silences("Aviary1", "Aviary2");
        // Also while he is still on his way up: he wakes where it ends.
        room.CheckpointOnce(balance.CageIsOpen, "Room3c_Done", new(-Radius, 0, 0), new(Radius, Lid, 2 * Radius)).Proves("freeLog", "freeCrows")
            .WakesAt(room, new(0, Top + 1, 2 * Radius - 1.3f));
        return Exit.Through(room, new(0, Top, 2 * Radius));
    }

    /// <summary>After the deadly attempt, a dialog explains the reason, and the next time the solution.</summary>
    private static void ExplainDeath(SceneObject room, CheckpointController checkpoint)
    {
        var words = room.Group("Why one died").Add<DialogController>(said => (said.canBeRepeated, said.delay) = (true, 4.5f));
        checkpoint.onSpawn.ToPlayer(player =>
        {
            if (!player.WokeFromDeath || !GameProgress.HasAchieved("toTheDeath").Value)
                return;
            PlaceTask.Instance.Mark(Warned);
            words.dialogToActivate = [GameProgress.DeathsSinceCheckpoint.Value > 1 ? "AviaryDeath2" : "AviaryDeath1"];
            words.Activate();
        });
    }

    private void BuildShaft()
    {
        (float, float, float)[] none = [];
        var round = new Rotunda(room, Radius);
        round.BuildWalls(0, Lid, side => side % 2 == 0 ? Memory.Paper : Memory.DarkPaper, side =>
        [
            .. side == Rotunda.North ? [(Top, Memory.DoorWidth, Memory.DoorHeight)] : side == Rotunda.South ? [(0, Memory.DoorWidth, Memory.DoorHeight)] : none,
            .. LitWindow.At(side) is { } sill ? [(sill, LitWindow.Width, LitWindow.Height)] : none,
        ]);
        for (var side = 0; side < Rotunda.Sides; side++)
        {
            if (LitWindow.At(side) is { } sill)
                LitWindow.Build(room, Middle + new Vector3(0, sill, 0), Radius, Rotunda.YawOf(side), side / 2);
        }
        // Marks that show the height.
        for (var y = 3.5f; y < Top - 1; y += 4.9f)
            room.Detail("Band", Forms.Ring(Radius - 0.06f, Radius + 0.3f, 0.16f, Rotunda.Sides), Natural.DarkWood, Middle + new Vector3(0, y, 0), new(0, 15, 0));
        room.Block("Floor", new(-7, -T, -T), new(7, 0, 2 * Radius + T), Memory.Boards, 0);
        room.Block("Lid", new(-7, Lid, -T), new(7, Lid + T, 2 * Radius + T), Memory.DarkPaper, 0);
        // The dangerous part is marked, as on the toy.
        room.Detail("Lid's boss", Forms.Disc(2.4f, 0.2f, 40), Palette.Brass, Middle + new Vector3(0, Lid, 0));
        room.Fine("Lid's mark", Forms.Ring(1.5f, 2.1f, 0.06f, 48), [Palette.Vermilion], Middle + new Vector3(0, Lid - 0.2f, 0));
        room.Fine("Lid's mark", Forms.Disc(0.8f, 0.06f, 40), [Palette.Vermilion], Middle + new Vector3(0, Lid - 0.2f, 0));
        room.Shine(Middle + new Vector3(0, Lid - 2.5f, 0), Palette.VermilionLight, 1, 8, 0.8f);
        Memory.Frame(room, isLit: false);
        room.Reflect(new(-Radius, 0, 0), new(Radius, 9, 2 * Radius));
        room.Reflect(new(-Radius, Top, 0), new(Radius, Lid, 2 * Radius));
        // Lines of light that lead up to the way out.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            room.Detail("Thread", Shapes.Panel(0.05f, Top - 0.3f), Palette.Amber, new(side * 1.1f, Top / 2 - 0.15f, 2 * Radius - 0.01f));
    }

    /// <summary>The floor at the top, around the hole for the pan.</summary>
    private void BuildGallery()
    {
        const float Hole = Balance.PanRadius + 0.08f;
        room.Solid("Gallery", Forms.Ring(Hole, Radius + 0.3f, 0.3f, 48), [Memory.Boards], Middle + new Vector3(0, Top - 0.15f, 0));
        // Over the gap between the round floor and the next room's. Flat: its edge would be a thin black line, dashed from afar.
        room.Detail("Threshold", Shapes.Plane(Memory.DoorWidth, T + 0.14f), Natural.DarkWood, new(0, Top + 0.008f, 2 * Radius + T / 2));
        room.Detail("Gallery rim", Forms.Ring(Hole - 0.03f, Hole + 0.05f, 0.34f, 48), Palette.Brass, Middle + new Vector3(0, Top - 0.15f, 0));
        room.Detail("Gallery line", Forms.Ring(Hole - 0.045f, Hole - 0.02f, 0.06f, 48), Palette.Amber, Middle + new Vector3(0, Top - 0.2f, 0));
    }

    /// <returns>The lamp over the shaft.</returns>
    private Light BuildLight()
    {
        // The lamp at the way out. Its light also falls through the hole onto the pan.
        room.Shine(new(0, Top + 3.4f, 2 * Radius - 1.6f), Palette.AmberLight, 2.6f, 10, 0.5f);
        var lamp = room.Beam(Middle + new Vector3(0, Top + 2, 0), Middle, Palette.AmberLight, DimsNearPan.Bright, 46, 22, 0.8f);
        room.Fine("Shaft of light", Shapes.Panel(5, Top), [shaft], Middle + new Vector3(0, Top / 2, 0));
        room.Fine("Shaft of light", Shapes.Panel(5, Top), [shaft], Middle + new Vector3(0, Top / 2, 0), new(0, 90, 0));
        for (var y = 3f; y < Top; y += 9)
            room.Shine(Middle + new Vector3(0, y, 0), Memory.DuskLight, 1.5f, 13, 1.5f);
        room.Dust(new(-2.5f, 1, 4), new(2.5f, 9, 9), Palette.AmberLight);
        room.Hum("Ambience/Hall", new(0, 6, Radius), 34, 0.5f, 12);
        return lamp;
    }

    /// <summary>A recording on a ledge that is only reachable by flying.</summary>
    private static void BuildFind(SceneObject room)
    {
        const float High = 8;
        var place = Middle + Vector3.Transform(new(0, High, -Radius + 0.45f), Angles.FromEuler(0, -30, 0));
        var ledge = room.Group("Nest's ledge", place, -30);
        ledge.Block("Board", new(-0.8f, -0.12f, -0.5f), new(0.8f, 0, 0.5f), Memory.Boards, 0.03f);
        ledge.Detail("Nest", Forms.Turned("Nest", 20, new(0.2f, 0.12f), new(0.33f, 0.14f), new(0.36f, 0.06f), new(0.22f, 0)), Natural.Bark, new(0.3f, 0, -0.1f));
        Tasers.Colour(ledge, new(-0.2f, 0, 0), ColorPack.ColorPackType.BROWN);
    }

    private static readonly Material shaft = new("Aviary light")
    {
        Shading = Shading.Glow, Colour = Palette.AmberLight * 0.1f, IsTwoSided = true,
        Texture = Palette.LightShaft.Texture, TextureScale = new Vector2(1 / 5f, 1 / Top),
    };

    /// <summary>The lamp is bright enough for the bottom of the shaft. Right below it, the pan would glare.</summary>
    private sealed class DimsNearPan : Component
    {
        public const float Bright = 11;

        public Light lamp = null!;
        public SceneObject pan = null!;

        protected override void OnFrame() =>
            lamp.Intensity = Bright * Math.Clamp((Object.Position.Y - pan.Position.Y) / Top, 0.05f, 1);
    }
}
