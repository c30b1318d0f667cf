namespace Velorn.Game.Devices;

/// <summary>What the beam meets, and what it does to it.</summary>
public sealed partial class Laser_H_Controller
{
    private Collider? met;
    private Vector3 beamStart, beamEnd, endNormal;

    /// <summary>It met nothing and is hidden until it does.</summary>
    private bool isHiddenForNothing;

    /// <summary>Someone who carries a thing is given one frame to bring it between himself and the beam.</summary>
    private bool hitPlayerPreviousFrame;

    public float laserHitDamage = 34;

    /// <summary>The player can be hurt now.</summary>
    public bool canHit = true;

    /// <summary>Seen also where it meets nothing.</summary>
    public bool showIfTouchesNothing;

    /// <summary>Ends in the air after so many metres; 0: shines on until something stops it.</summary>
    public float armLength;

    /// <summary>What stops it.</summary>
    public int layer = Layers.Hittable & ~(1 << GameLayers.TransparentFX | 1 << GameLayers.Glass);

    /// <summary>Where the beam leaves the laser, when that is not its own place.</summary>
    public SceneObject? laserOriginPoint;

    private void CastBeam()
    {
        beamStart = laserOriginPoint.Exists() ? laserOriginPoint.Position : Object.Position;
        var forward = Object.Forward;
        if (!BeamRay.Cast(beamStart, forward, armLength > 0 ? armLength : Reach, layer, out var hit))
        {
            hitPlayerPreviousFrame = false;
            MeetNothing();
            beamEnd = beamStart + forward * (armLength > 0 ? armLength : DrawnReach);
            return;
        }
        (beamEnd, endNormal) = (hit.Point, hit.Normal);
        if (!hitPlayerPreviousFrame && hit.Collider == met)
            return;
        met = hit.Collider;
        Meet(hit.Object);
    }

    private void Meet(SceneObject thing)
    {
        if (isHiddenForNothing)
        {
            isHiddenForNothing = false;
            CancelCalls(nameof(InactivityTimeout));
            ShowLook(true);
            ShowLine(true);
        }
        ShowImpact();
        if (thing.Tag == "Player")
        {
            MeetPlayer();
            return;
        }
        hitPlayerPreviousFrame = false;
        if (isMine)
            return;
        if (thing.Tag == "Destructible")
            thing.Send("BurnAway");
        else if (thing.Tag == "Pumpkin")
            thing.Send("LaserHit");
    }

    private void MeetPlayer()
    {
        // On him there is no wall that it could scorch.
        m_currentLaserImpactScript?.hitTexture?.SetActive(false);
        // He is met again in every frame that he stays in the beam.
        met = null;
        if (Controls.Instance is not { } player)
            return;
        if (!canHit && !isMine || player.inKinematic)
        {
            hitPlayerPreviousFrame = false;
            return;
        }
        if (player.playerHasBloc && !hitPlayerPreviousFrame && !isMine)
        {
            hitPlayerPreviousFrame = true;
            return;
        }
        hitPlayerPreviousFrame = canHit = false;
        if (!isMine)
            Hurt(player);
    }

    private void Hurt(Controls player)
    {
        if (IsLightShaft && Controls.FirstGodrayHit)
        {
            Controls.FirstGodrayHit = false;
            InGameUIManager.Instance.PlayDialog(["GodRayFirstHit1"], 0, false, false, false, false, null);
        }
        player.OnHitByLaser(laserHitDamage);
        CallLater(nameof(CanHitNow), 1);
        if (!player.IsAlive())
            AchievementsController.Instance.Unlock(IsLightShaft ? "seeTheLight" : "laserSurgery");
    }

    private void CanHitNow() => canHit = true;

    private void MeetNothing()
    {
        met = null;
        if (showIfTouchesNothing || isHiddenForNothing)
            return;
        isHiddenForNothing = true;
        HideImpact();
        ShowLook(false);
        ShowLine(false);
        CancelCalls(nameof(InactivityTimeout));
        CallLater(nameof(InactivityTimeout), IdleSeconds);
    }

    private void ForgetContact()
    {
        met = null;
        isHiddenForNothing = hitPlayerPreviousFrame = false;
        beamStart = beamEnd = Object.Position;
    }
}
