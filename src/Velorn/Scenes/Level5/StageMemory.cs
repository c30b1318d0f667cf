namespace Velorn.Scenes.Level5;

/// <summary>
/// Keeps the stage as the player leaves it: the lawn, the desks, the flower, and the doors that the desks have opened. Who comes
/// behind the curtain without having played it finds both doors open.
/// </summary>
internal sealed class StageMemory
{
    private readonly Stage stage;
    private readonly Choice choice;

    /// <summary>Not before the stage is restored: whoever wakes at a checkpoint passes it before that.</summary>
    private bool mayKeep = GameProgress.Checkpoint.Value is "" or Journey.StartCheckpoint;

    public StageMemory(Stage stage, Choice choice)
    {
        (this.stage, this.choice) = (stage, choice);
        stage.Entrance.onSpawn.Listen(RestoreStage);
        choice.Checkpoint.onSpawn.Listen(() =>
        {
            RestoreDoors();
            NameOtherWay();
        });
        foreach (var change in (ReadOnlySpan<EventList>)
            [stage.Entrance.onSave, choice.Checkpoint.onSave, stage.Log.onBecameDesk, stage.Box.onBecameDesk, choice.Left.m_onOpen, choice.Right.m_onOpen])
            change.Listen(Keep);
        // Whoever has not used a desk wakes before them.
        if (GameProgress.StageLawn.IsSet && !GameProgress.IsSmallDoorOpen.Value && !GameProgress.IsTallDoorOpen.Value)
            choice.Checkpoint.WakesAt(stage.Object, new(0, 1.2f, Stage.Length - 6));
    }

    public void Keep()
    {
        if (!mayKeep)
            return;
        var world = stage.Object.World;
        GameProgress.StageLawn.Value = GrassTiles.LawnOf(stage.Object);
        GameProgress.StageFlower.Value = world.Find(Keepsakes.FlowerName)?.Position ?? default;
        (GameProgress.HasLogDesk.Value, GameProgress.HasBoxDesk.Value) = (world.Find("PupitreLog") != null, world.Find("PupitrePandora") != null);
        (GameProgress.IsSmallDoorOpen.Value, GameProgress.IsTallDoorOpen.Value) = (choice.Left.open, choice.Right.open);
    }

    /// <summary>Before the curtain has opened: what was done with the log and the box stays done, and the next of it is there.</summary>
    private void RestoreStage()
    {
        mayKeep = true;
        if (!GameProgress.StageLawn.IsSet || Controls.Instance is not { } player)
            return;
        GrassTiles.Restore(stage.Object, GameProgress.StageLawn.Value);
        if (!player.IsLogDue && !GameProgress.HasLogDesk.Value)
            return;
        stage.LogAppears.Object.DestroyNow();
        foreach (var (thing, isDesk) in (ReadOnlySpan<(BecomesDesk, bool)>)[(stage.Log, GameProgress.HasLogDesk.Value), (stage.Box, GameProgress.HasBoxDesk.Value)])
        {
            if (!isDesk)
            {
                thing.Object.SetActive(true);
                PlaceTask.Instance.Mark("Marks");
                return;
            }
            stage.PlaceDesk(thing);
        }
        if (PlantFlower(GameProgress.StageFlower.Value) is { } flower)
        {
            flower.CanBeUsed();
            PlaceTask.Instance.Mark("Flower");
        }
        else
        {
            player.AwaitFlowerAgain();
        }
    }

    /// <summary>Also from further on one may go back, and choose the other door.</summary>
    public void IsRestoredAt(CheckpointController checkpoint) => checkpoint.onSpawn.Listen(RestoreDoors);

    private void RestoreDoors()
    {
        mayKeep = true;
        var (log, box) = (stage.PlaceDesk(stage.Log), stage.PlaceDesk(stage.Box));
        var isKept = GameProgress.StageLawn.IsSet;
        var (isSmallOpen, isTallOpen) = (!isKept || GameProgress.IsSmallDoorOpen.Value, !isKept || GameProgress.IsTallDoorOpen.Value);
        if (isKept)
        {
            GrassTiles.Restore(stage.Object, GameProgress.StageLawn.Value);
            PlantFlower(GameProgress.StageFlower.Value);
            foreach (var words in choice.Words)
                words.CancelRequestedDialogs();
        }
        else
        {
            GrassTiles.TurnLastRow(stage.Object);
        }
        Restore(choice.Left, log, isSmallOpen);
        Restore(choice.Right, box, isTallOpen);
    }

    /// <summary>He has come for the other way: the door that he has not taken yet is named.</summary>
    private void NameOtherWay()
    {
        if (GameProgress.IsShortWay.Value && choice is { Left.open: true, Right.open: true } && GameProgress.HasSeenTreeEnding.Value != GameProgress.HasSeenLoopEnding.Value)
            PlaceTask.Instance.Mark(GameProgress.HasSeenTreeEnding.Value ? "Tall" : "Small");
    }

    /// <summary>The desk of a closed door still works, and that of an open one has done its work.</summary>
    private static void Restore(PorteScript door, InterrupteurController desk, bool isOpen)
    {
        desk.activated = isOpen;
        if (!isOpen)
        {
            desk.IsNowUsable();
            return;
        }
        door.Open();
        // It stood open before he came.
        door.m_animationToUse!.Finish();
        door.m_audioSource!.Stop();
    }

    private FlowerController? PlantFlower(Vector3 place)
    {
        if (place == default)
            return null;
        var flower = stage.Object.World.Templates.Create("Templates/Activable/Flower");
        flower.Position = place;
        flower.SetActive(true);
        return flower.Get<FlowerController>();
    }
}
