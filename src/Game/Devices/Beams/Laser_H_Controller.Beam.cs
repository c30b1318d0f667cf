namespace Velorn.Game.Devices;

/// <summary>What the beam hits, and the damage it does.</summary>
public sealed partial class Laser_H_Controller
{
    private Collider? met;
    private Vector3 beamStart, beamWay, beamEnd, endNormal;

    /// <summary>Hidden because it hits nothing.</summary>
    private bool isHiddenForNothing;

    /// <summary>Damage starts so many seconds late, so that a carried thing can block the beam in time.</summary>
    private const float Grace = 0.016f;

    /// <summary>Seconds for which the beam has met somebody who carries something.</summary>
    private float sparedFor;

    public float laserHitDamage = 34;

    /// <summary>The player can be damaged now.</summary>
    public bool canHit = true;

    /// <summary>The beams of the same lamp: whoever is in several of them is hurt by one alone.</summary>
    public Laser_H_Controller[] sameLamp = [];

    /// <summary>Nobody runs through it, not even with enough health: it throws him back to the side where he is.</summary>
    public bool throwsBack;

    /// <summary>Also visible when it hits nothing.</summary>
    public bool showIfTouchesNothing;

    /// <summary>The beam's length in metres; 0 for unlimited.</summary>
    public float armLength;

    /// <summary>The layers that block it.</summary>
    public int layer = Layers.Hittable & ~(1 << GameLayers.TransparentFX | 1 << GameLayers.Glass);

    /// <summary>Where the beam starts, if not at the laser itself.</summary>
    public SceneObject? laserOriginPoint;

    /// <summary>The <see cref="LasersManager"/> casts its ray, together with those of other lasers.</summary>
    internal bool isCastTogether;

    internal bool IsShining => activated && !tempOff && IsActiveAndEnabled;

    /// <summary>What whoever is hurt by it is told.</summary>
    public Harm Harm => new(HarmKind.Beam, Object.Position) { Ends = (Object.Position, beamEnd), IsPassing = movingLaser || isMine };

    private float Length => armLength > 0 ? armLength : Reach;

    internal void Aim()
    {
        beamStart = laserOriginPoint.Exists() ? laserOriginPoint.Position : Object.Position;
        beamWay = Object.Forward;
    }

    /// <summary>What the beam hits first; without a collider if there is nothing. Changes nothing, so any thread may call it.</summary>
    internal CastHit CastRay()
    {
        BeamRay.Cast(beamStart, beamWay, Length, layer, out var hit);
        return hit;
    }

    public void OnBatchedRayCastReceived(CastHit hit)
    {
        if (hit.Collider == null)
        {
            sparedFor = 0;
            MeetNothing();
            beamEnd = beamStart + beamWay * (armLength > 0 ? armLength : DrawnReach);
            return;
        }
        (beamEnd, endNormal) = (hit.Point, hit.Normal);
        if (hit.Object.Tag == "Player")
            EndBehindPeople();
        if (sparedFor == 0 && hit.Collider == met)
            return;
        met = hit.Collider;
        Meet(hit.Object);
    }

    /// <summary>One sees it pass through people: whoever stands in it and looks ahead knows what hurts him.</summary>
    private void EndBehindPeople() =>
        (beamEnd, endNormal) = BeamRay.Cast(beamStart, beamWay, Length, layer & ~(1 << GameLayers.Player), out var hit)
            ? (hit.Point, hit.Normal)
            : (beamStart + beamWay * (armLength > 0 ? armLength : DrawnReach), default);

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
        sparedFor = 0;
        if (isMine)
            return;
        if (thing.Tag is "Destructible" or "Pumpkin")
            thing.Send("BurnAway");
    }

    private void MeetPlayer()
    {
        // No scorch mark on the player.
        m_currentLaserImpactScript?.hitTexture?.SetActive(false);
        // Forget the player, so that he is hit again in the next frame.
        met = null;
        if (Controls.Instance is not { } player)
            return;
        if (!canHit && !isMine && !throwsBack || player.control.IsInCinematic)
        {
            sparedFor = 0;
            return;
        }
        if (player.belongings.HoldsCube && sparedFor < Grace && !isMine)
        {
            sparedFor += Time.Delta;
            return;
        }
        sparedFor = 0;
        if (throwsBack)
            ThrowBack(player);
        if (!canHit && !isMine)
            return;
        canHit = false;
        if (!isMine)
            Hurt(player);
    }

    private void ThrowBack(Controls player)
    {
        var across = Controls.Unit(Object.Right with { Y = 0 });
        player.walk.ThrowBack(Vector3.Dot(player.Object.Position - beamStart, across) < 0 ? -across : across);
    }

    private void Hurt(Controls player)
    {
        if (IsLightShaft && Controls.FirstGodrayHit)
        {
            Controls.FirstGodrayHit = false;
            InGameUIManager.Instance.PlayDialog(["GodRayFirstHit1"]);
        }
        player.health.Burn(laserHitDamage, Harm);
        PauseHitting();
        foreach (var other in sameLamp)
            other.PauseHitting();
        if (throwsBack)
            StuckWatch.PlayerFailed();
        if (!player.health.IsAlive)
            AchievementsController.Instance.Unlock(IsLightShaft ? "seeTheLight" : "laserSurgery");
    }

    private void PauseHitting()
    {
        canHit = false;
        CallLater(nameof(CanHitNow), 1);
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
        (isHiddenForNothing, sparedFor) = (false, 0);
        beamStart = beamEnd = Object.Position;
    }
}
