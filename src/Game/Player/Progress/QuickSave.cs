/*
 * Keeps the player's position, angles, posture and health in saved values, and puts him back at
 * the kept place. Save writes the place only while he is alive, but passes on the last known
 * health in either case. Load first sets the kept place and view, then lets the last checkpoint
 * override them unless the load is quick, and at the end gives control back at once or starts the
 * respawn routine.
 */
namespace Velorn.Game.Player;

/// <summary>Saves where the player is and how he is, in the middle of a level, and brings him back there.</summary>
internal sealed class QuickSave(Controls player)
{
    private static readonly Saved<bool> wasCrouched = Saved.Switch("Player_IsCrouched"), wasGrounded = Saved.Switch("Grounded");
    private static readonly SavedPoint keptPlace = new("Player_Position"), keptAngles = new("Player_Rotation");
    private static readonly Saved<float> keptYaw = Saved.Number("Player_Camera_CurrentYaw"), keptPitch = Saved.Number("Player_Camera_CurrentPitch");

    public void Save()
    {
        var health = player.health;
        wasCrouched.Value = player.posture.IsCrouched;
        wasGrounded.Value = player.landing.IsDone;
        health.Points = MathF.Max(1, health.Points);
        // If he is dead, the place kept before stays, and the health passed on below is the
        // LastHealth that was already there.
        if (health.IsAlive)
        {
            Experience.Current.LastHealth = health.Points;
            keptPlace.Value = player.Object.Position;
            keptAngles.Value = player.Object.LocalAngles;
        }
        GameProgress.Health.Value = Experience.Current.LastHealth;
    }

    /// <param name="isQuick">False: his last checkpoint counts, if he has one.</param>
    public void Load(bool isQuick)
    {
        player.Object.Position = keptPlace.Value;
        player.view.Face(keptYaw.Value, keptPitch.Value);
        player.Object.LocalAngles = keptAngles.Value with { Z = Controls.IsInverted ? 180 : 0 };
        // The order counts: a quick load never looks for the checkpoint, while SkipsLessons is
        // asked last and so only drops the waking, after he has been moved.
        var wakes = !isQuick && ReturnToCheckpoint() && !Controls.SkipsLessons;
        player.Object.SetActive(true);
        player.Enabled = true;
        if (wakes)
        {
            player.StartRoutine(player.respawn.Run());
        }
        else
        {
            PlayTimes.Current.Resume();
            player.control.Give(HeldBy.Respawn);
        }
        player.hasArrived = true;
    }

    /// <summary>Whether he may be seen to wake up there.</summary>
    private bool ReturnToCheckpoint()
    {
        var checkpoint = player.World.All<CheckpointController>(includeInactive: true).Find(one => one.Object.Name == player.Journey.Checkpoint);
        // Without a match he stays at the kept place and may still wake there.
        if (checkpoint == null)
            return true;
        player.lastCheckPoint = checkpoint.Object;
        if (checkpoint.useSpawnPoint && checkpoint.Object.FindChild("Spawn") is { } spawn)
            player.place.Begin(player.place.OnGroundBelow(spawn.Position, checkpoint.groundCheckDistance), spawn.Rotation);
        return checkpoint.allowRespawnAnim;
    }
}
