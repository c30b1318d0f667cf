namespace Velorn.Scenes.Level5;

/// <summary>The short way behind the small door, which leads to the tree ending.</summary>
internal static class WayOut
{
    private const float Length = 7, Width = 2, Height = 2.5f;

    /// <param name="at">The middle of the small door's threshold, behind it.</param>
    public static void Build(SceneObject level, Vector3 at)
    {
        var look = new RoomLook { Walls = Natural.Wood, Floor = Natural.Planks, Ceiling = Natural.DarkWood, Lining = Lining.None, Open = [Side.South] };
        var way = Room.Build(level, "Way out", at, new(Width, Height, Length), look);
        way.Detail("Day", Shapes.Panel(Width, Height), Palette.Daylight, new(0, Height / 2, Length - 0.01f));
        way.Shine(new(0, 1.4f, Length - 1), Palette.SkyLight, 4, 11, 0.9f);
        way.Dust(new(-0.8f, 0.2f, 1), new(0.8f, 2.2f, Length), Palette.SkyLight);
        way.Hum("Ambience/Water", new(0, 1, Length), 11, 0.6f, 2);
        way.Floor(FootStepController.FloorType.GRASS, new(-Width / 2, -0.2f, 3.5f), new(Width / 2, 2, Length));
        // Moss creeps in over the boards, and grass on it.
        way.Detail("Moss", Creeping(), Palette.Moss, new(0, 0.004f, Length));
        for (var i = 0; i < 9; i++)
        {
            var turf = new MeshBuilder();
            Natural.AddBlades(turf, i + 30, 30 + i * 45, Width / 2 - 0.05f, 0.05f + i * 0.022f);
            way.Fine("Turf", turf.Build("Turf", isMeasured: false), [Natural.Grass], new(0, 0, 2.5f + i * 0.42f)).Swaying(0.04f);
        }

        way.Trigger("Chosen", "Trigger", new(-Width / 2, 0, 0.8f), new(Width / 2, 2, 1.8f)).Add<TriggerScript>().onEnter.Listen(() =>
        {
            // Whoever comes back from the museum has not done what he was to do there.
            if (GameProgress.Checkpoint.Value == Choice.CheckpointName)
                PlaceTask.Instance.Tick();
            else
                PlaceTask.Instance.End();
        });
        var day = way.Trigger("Out", "Teleporter", new(-Width / 2, 0, Length - 2), new(Width / 2, 2, Length));
        day.Add<TeleporterController>(gate => (gate.levelToLoad, gate.isBright) = (nameof(GameScene.TreeEnding), true));
    }

    /// <summary>Ragged strips from the daylight inwards.</summary>
    private static Mesh Creeping()
    {
        const int Strips = 20;
        var build = new MeshBuilder();
        for (var i = 0; i < Strips; i++)
        {
            var reach = 2.6f + 1.9f * TileNoise.Hash(i, 8);
            build.Rectangle(new(Width * i / Strips - Width / 2, 0, 0), new(Width / Strips, 0, 0), new(0, 0, -reach));
        }
        return build.Build("Creeping moss");
    }
}
