namespace Velorn.Game.Player;

/// <summary>Saves the player's exact position. The game doesn't use it at present.</summary>
public sealed partial class Controls
{
    private static readonly Saved<bool> wasCrouched = Saved.Switch("Player_IsCrouched"), wasGrounded = Saved.Switch("Grounded");
    private static readonly SavedPoint keptPlace = new("Player_Position"), keptAngles = new("Player_Rotation");
    private static readonly Saved<float> keptYaw = Saved.Number("Player_Camera_CurrentYaw"), keptPitch = Saved.Number("Player_Camera_CurrentPitch");

    public void EarlyQuickSave()
    {
        wasCrouched.Value = posture.IsCrouched;
        wasGrounded.Value = landing.IsDone;
        health.Points = MathF.Max(1, health.Points);
        if (IsAlive())
        {
            VelornSave.lastValidSavedHealthVal = health.Points;
            keptPlace.Value = Object.Position;
            keptAngles.Value = Object.LocalAngles;
        }
        GameProgress.Health.Value = VelornSave.lastValidSavedHealthVal;
    }

    public void QuickLoadPositionNow(bool _isQuickSave)
    {
        Object.Position = keptPlace.Value;
        var angles = keptAngles.Value;
        view.Face(keptYaw.Value, keptPitch.Value);
        angles.Z = currentGravityState == GravityState.INVERTED ? 180 : 0;
        Object.LocalAngles = angles;
        var allowsAnimation = _isQuickSave || ReturnToLastCheckpoint();
        Object.SetActive(true);
        Enabled = true;
        if (!_isQuickSave && allowsAnimation && !SkipsLessons)
        {
            StartRoutine(respawn.Run());
        }
        else
        {
            ResumeCountingSeconds();
            GiveControl(HeldBy.Respawn);
        }
        hasArrived = true;
    }

    private bool ReturnToLastCheckpoint()
    {
        var checkpoint = World.All<CheckpointController>(includeInactive: true)
            .Find(one => one.Object.Name == Journey.Checkpoint);
        if (checkpoint == null)
            return true;
        lastCheckPoint = checkpoint.Object;
        if (checkpoint.useSpawnPoint && checkpoint.Object.FindChild("Spawn") is { } spawn)
            PlaceCharacter(GetGroundPositionBelowPoint(spawn.Position, checkpoint.groundCheckDistance), spawn.Rotation);
        return checkpoint.allowRespawnAnim;
    }
}
