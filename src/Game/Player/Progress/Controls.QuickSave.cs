namespace Velorn.Game.Player;

/// <summary>Keeping the player's exact place. Nothing in the game asks for it at present.</summary>
public sealed partial class Controls
{
    public void EarlyQuickSave()
    {
        VelornSave.SaveLevelKey("Player_IsCrouched", m_crouched, true);
        VelornSave.SaveLevelKey("Grounded", groundedValuesAreSet, true);
        currentHP = MathF.Max(1, currentHP);
        if (IsAlive())
        {
            VelornSave.lastValidSavedHealthVal = currentHP;
            VelornSave.SaveLevelKey("Player_Position", Object.Position, true);
            VelornSave.SaveLevelKey("Player_Rotation", Object.LocalAngles, true);
        }
        VelornSave.SaveLevelKey("Current_Health", VelornSave.lastValidSavedHealthVal, true);
    }

    public void QuickLoadPositionNow(bool _isQuickSave)
    {
        Object.Position = VelornSave.GetLevelVector3("Player_Position");
        var angles = VelornSave.GetLevelVector3("Player_Rotation");
        m_Yaw = m_CurrentYaw = VelornSave.GetLevelFloat("Player_Camera_CurrentYaw", 0);
        m_Pitch = m_CurrentPitch = VelornSave.GetLevelFloat("Player_Camera_CurrentPitch", 0);
        angles.Z = currentGravityState == GravityState.INVERTED ? 180 : 0;
        Object.LocalAngles = angles;
        var allowsAnimation = _isQuickSave || ReturnToLastCheckpoint();
        Object.SetActive(true);
        Enabled = true;
        if (!_isQuickSave && allowsAnimation && !SkipsLessons)
        {
            StartRoutine(RespawnRoutine());
        }
        else
        {
            ResumeCountingSeconds();
            GiveControl(HeldBy.Respawn);
        }
        PlayerAtFinalSavedPos = true;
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
