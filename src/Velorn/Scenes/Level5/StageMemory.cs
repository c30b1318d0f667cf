namespace Velorn.Scenes.Level5;

/// <summary>
/// Keeps the stage as the player leaves it for whoever wakes behind the curtain: the lawn, the flower, and the doors that the
/// desks have opened. Who comes there without having played it finds both doors open.
/// </summary>
internal sealed class StageMemory
{
    private readonly Stage stage;
    private readonly Choice choice;

    public StageMemory(Stage stage, Choice choice)
    {
        (this.stage, this.choice) = (stage, choice);
        choice.Checkpoint.onSave.Listen(Keep);
        choice.Checkpoint.onSpawn.Listen(Restore);
        foreach (var door in (ReadOnlySpan<PorteScript>)[choice.Left, choice.Right])
            door.m_onOpen.Listen(Keep);
    }

    public void Keep()
    {
        // Who wakes at the checkpoint passes it before the stage is restored.
        if (!stage.HasDesks)
            return;
        GameProgress.StageLawn.Value = GrassTiles.LawnOf(stage.Object);
        GameProgress.StageFlower.Value = stage.Object.World.Find(Keepsakes.FlowerName)?.Position ?? default;
        (GameProgress.IsSmallDoorOpen.Value, GameProgress.IsTallDoorOpen.Value) = (choice.Left.open, choice.Right.open);
    }

    private void Restore()
    {
        var (log, box) = stage.PlaceDesks();
        var isKept = GameProgress.StageLawn.IsSet;
        var (isSmallOpen, isTallOpen) = (!isKept || GameProgress.IsSmallDoorOpen.Value, !isKept || GameProgress.IsTallDoorOpen.Value);
        if (isKept)
        {
            GrassTiles.Restore(stage.Object, GameProgress.StageLawn.Value);
            PlantFlower(GameProgress.StageFlower.Value);
            choice.Words.CancelRequestedDialogs();
        }
        else
        {
            GrassTiles.TurnLastRow(stage.Object);
        }
        Restore(choice.Left, log, isSmallOpen);
        Restore(choice.Right, box, isTallOpen);
    }

    /// <summary>The desk of a closed door still works.</summary>
    private static void Restore(PorteScript door, InterrupteurController desk, bool isOpen)
    {
        if (isOpen)
            door.Open();
        else
            desk.IsNowUsable();
    }

    private void PlantFlower(Vector3 place)
    {
        if (place == default)
            return;
        var flower = stage.Object.World.Templates.Create("Templates/Activable/Flower");
        flower.Position = place;
        flower.SetActive(true);
    }
}
