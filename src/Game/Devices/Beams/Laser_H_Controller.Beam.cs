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

    /// <summary>Half the width of a cube that is held towards it.</summary>
    private const float HeldHalf = 0.4f;

    /// <summary>Seconds for which the beam has met somebody who carries something.</summary>
    private float sparedFor;

    public float laserHitDamage = 34;

    /// <summary>The player can be damaged now.</summary>
    public bool canHit = true;

    /// <summary>The beams of the same lamp: whoever is in several of them is hurt by one alone.</summary>
    public Laser_H_Controller[] sameLamp = [];

    /// <summary>Nobody runs through it, not even with enough health: it throws him back to the side from which he came.</summary>
    public bool throwsBack;

    /// <summary>The side on which he last stood clear of it, along <see cref="Across"/>: 1 or -1. In a long frame, his middle may be past it already.</summary>
    private float sideOfPlayer;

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

    /// <summary>The way through it, along the ground.</summary>
    private Vector3 Across => Controls.Unit(Object.Right with { Y = 0 });

    internal void Aim()
    {
        beamStart = laserOriginPoint.Exists() ? laserOriginPoint.Position : Object.Position;
        beamWay = Object.Forward;
    }

    /// <summary>What the beam hits first; without a collider if there is nothing. Changes nothing, so any thread may call it.</summary>
    internal CastHit CastRay()
    {
        Cast(beamStart, out var hit);
        return hit;
    }

    /// <summary>From that place along its way.</summary>
    private bool Cast(Vector3 start, out CastHit hit)
    {
        if (!BeamRay.Cast(start, beamWay, Length, layer, out hit))
            return false;
        if (movingLaser && hit.Object.Tag == "Player" && Controls.Instance is { } player && Shield(player) is { } held)
        {
            // It ends at what he holds.
            var distance = MathF.Max(0, Vector3.Dot(held.Object.Position - start, beamWay) - HeldHalf);
            hit = new(held, start + beamWay * distance, -beamWay, distance);
        }
        return true;
    }

    /// <summary>
    /// What he holds towards the light covers all of him. A beam that comes by meets his whole width, and nobody holds a cube so exactly
    /// that it hides both his sides.
    /// </summary>
    private Collider? Shield(Controls player)
    {
        const float Aside = 0.7f, Above = 1.2f;
        if (player.belongings is not { HoldsCube: true, Cube: { IsPlainCube: true } cube })
            return null;
        var away = player.Object.Position - cube.Object.Position;
        return Vector3.Dot(away, beamWay) > HeldHalf && MathF.Abs(Vector3.Dot(away, Across)) < Aside && MathF.Abs(away.Y) < Above
            ? cube.m_boxCollider : null;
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
        // In a long frame, it would have passed him before the next one.
        if (player.belongings.HoldsCube && sparedFor < Grace && Time.Delta < 2 * Grace && !isMine)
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
        var across = Across;
        var side = sideOfPlayer != 0 ? sideOfPlayer : AheadOf(player) < 0 ? -1 : 1;
        // One that follows him would have him again before he can walk: he is thrown far enough ahead of it to turn and run.
        player.walk.ThrowBack(side * across, 2 * MathF.Max(0, side * Vector3.Dot(velocity, across)));
    }

    /// <summary>How far he is from it, along <see cref="Across"/>.</summary>
    private float AheadOf(Controls player) => Vector3.Dot(player.Object.Position - Object.Position, Across);

    private void NoteSideOfPlayer()
    {
        if (Controls.Instance is { } player && AheadOf(player) is var ahead && MathF.Abs(ahead) > player.character.Radius)
            sideOfPlayer = MathF.Sign(ahead);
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
