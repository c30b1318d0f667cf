namespace Velorn.Game.Player;

/// <summary>The countdown for a player who left the allowed area. It brings him back or kills him.</summary>
internal sealed class Containment(Controls player)
{
    /// <summary>Seconds between two spoken warnings.</summary>
    private const float Silence = 10;

    private float lastSpokenAt;
    private ContainmentBox? left;
    private Routine? countdown;

    /// <summary>That of the player in the loaded level, or null when there is none.</summary>
    public static Containment? Instance => Controls.Instance?.containment;

    public bool IsRunning => countdown != null;

    private static InGameUIManager Hud => Controls.Hud;

    /// <summary>The player has left an allowed area. Ignored when he is in another one.</summary>
    public void Start(ContainmentBox box)
    {
        if (player.World.All<ContainmentBox>().Any(other => other != box && other.considerPlayer && other.Holds(player.Object.Position)))
            return;
        left = box;
        countdown = player.StartRoutine(Count(box));
    }

    /// <param name="box">Only if this is the area that was left.</param>
    public void Stop(ContainmentBox box)
    {
        if (left == box)
            Stop();
    }

    public void Stop()
    {
        if (countdown == null)
            return;
        player.StopRoutine(countdown);
        Hud.ContainmentCancelled();
        End();
    }

    private void End()
    {
        Hud.HideContainmentWarning();
        countdown = null;
        left = null;
    }

    private IEnumerator<Wait> Count(ContainmentBox box)
    {
        Hud.ShowContainmentWarning(box);
        var remaining = box.delay;
        var isFirstUpdate = true;
        var hasSpoken = false;
        while (remaining > 0)
        {
            if (player is { control.IsPaused: false, control.IsInCinematic: false, control.IsInMiniGame: false, health.Lives: true })
            {
                remaining -= player.World.Time.RealDelta;
                Hud.UpdateContainmentTime((int)MathF.Ceiling(remaining), isFirstUpdate);
                isFirstUpdate = false;
                if (!hasSpoken && (remaining <= box.delay - 1 || box.delay <= 1 && remaining <= 0.25f))
                {
                    hasSpoken = true;
                    Warn();
                }
            }
            yield return Wait.NextFrame;
        }
        yield return Wait.NextFrame;
        if (!DeveloperMode.IsGhost)
            BringBack(box);
        End();
    }

    private void Warn()
    {
        var now = player.World.Time.Now;
        if (now - lastSpokenAt <= Silence)
            return;
        lastSpokenAt = now;
        var spoken = ++Experience.Current.Warnings;
        var line = spoken <= 8 ? spoken : Random.Shared.Next(3, 9);
        string[] parts = line == 2 ? ["1", "2", "3"] : ["1", "2"];
        Hud.PlayDialog([.. parts.Select(part => $"Common_{line}_Containment{part}")], canRepeat: true);
    }

    private void BringBack(ContainmentBox box)
    {
        if (box.killPlayer)
        {
            player.KillCharacter();
            return;
        }
        if (!box.m_resetTransform.Exists())
            return;
        player.Object.Position = box.m_resetTransform.Position;
        player.StopFlying();
        box.onTeleport.Fire();
    }
}
