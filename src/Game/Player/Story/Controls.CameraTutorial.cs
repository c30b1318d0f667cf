/*
 * Counts how much the player looks around and, once the sum passes 40, requests the first door,
 * ticks the MoveCamera objective and takes the Camera card away. CountLookForTutorial fills
 * rotationInput; CheckCameraTutorial reads and clears it. With touch controls
 * FinishCameraTutorialByTouch ends the lesson without that sum. Both endings set
 * firstDoorUnlockRequested, so that the door is not requested a second time.
 */
namespace Velorn.Game.Player;

/// <summary>The first level's lesson in looking around, which opens its first door.</summary>
public sealed partial class Controls
{
    private const string MoveCamera = "MoveCamera";

    /// <summary>How much the player has looked around since the lesson began.</summary>
    internal float rotationInput;

    private static bool SkipsLessons => OptionsController.speedRunMode || OptionsController.disableCutscenes;

    private static bool IsCameraCardUp => Hud.IsTutorialActive(InGameUIManager.Tutorials.Camera);

    private void CountLookForTutorial()
    {
        if (SkipsLessons || IsCameraCardUp)
        {
            var look = Actions.Look.Value;
            // Delta * 60 makes the stick's share independent of frame rate. With look.X at 0.5,
            // look.Y at 0 and no cameraRotationValue, a frame at 60 fps adds 1.5, so the 27th
            // frame reaches 40.5 and passes the limit.
            rotationInput += (3 * MathF.Abs(look.X) + MathF.Abs(look.Y)) * Time.Delta * 60
                + cameraRotationValue.X + cameraRotationValue.Y;
        }
    }

    private void CheckCameraTutorial()
    {
        var isLesson = Journey.Level.BeginsStory && !UsesTouchControls
            && (!firstDoorUnlockRequested || Hud.HasActiveObjective(MoveCamera));
        // && binds before ||: when lessons are skipped, neither the card nor the count matters.
        if (!isLesson || !SkipsLessons && (!IsCameraCardUp || rotationInput <= 40))
            return;
        // Asked before the objective is accomplished below, while it can still be active.
        if (Hud.HasActiveObjective(MoveCamera) && !OptionsController.speedRunMode)
            PlayDialog(["Dialog_06"], 0, false, false);
        if (!firstDoorUnlockRequested)
        {
            if (SkipsLessons)
                UnlockFirstDoor();
            else
                CallLater(nameof(UnlockFirstDoor), 3);
        }
        rotationInput = 0;
        firstDoorUnlockRequested = true;
        if (Hud.HasActiveObjective(MoveCamera))
            AccomplishMoveCameraObjectiveNow();
        if (IsCameraCardUp)
            RemoveCameraTutorialNow();
    }

    /// <summary>The same lesson on a touch screen ends when the finger that looked is lifted.</summary>
    private void FinishCameraTutorialByTouch()
    {
        if (firstDoorUnlockRequested || guiController == null)
            return;
        if (Hud.HasActiveObjective(MoveCamera))
            AccomplishMoveCameraObjectiveNow();
        // Without the Camera layer the objective is ticked but the door stays shut, except in
        // speed runs.
        if (guiController.activeScreenLayer != "Camera" && !OptionsController.speedRunMode)
            return;
        RemoveCameraTutorialNow();
        CallLater(nameof(UnlockFirstDoor), 3);
        if (!OptionsController.speedRunMode)
            PlayDialog(["Dialog_06"], 0, false, false);
        firstDoorUnlockRequested = true;
    }

    public void AccomplishMoveCameraObjectiveNow()
    {
        if (!Hud.HasActiveObjective(MoveCamera))
            return;
        // Without a MenuController the comparison with true fails, and the objective is
        // accomplished with UseKeypad named next to it.
        if (OptionsController.speedRunMode && MenuController.GetInstance()?.HasBirthdate() == true)
            Hud.AccomplishObjectiveEntry(MoveCamera, 0, true);
        else
            guiController?.AccomplishObjective(MoveCamera, "UseKeypad", false);
        ShowSensitivityTutorial();
    }
}
