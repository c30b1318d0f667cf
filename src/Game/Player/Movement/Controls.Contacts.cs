/*
 * Sorts what the moving capsule touches: a running saw hits the player, a kill zone crushes him,
 * and other things count as floor or wall. Landing hears of each contact first, whatever its kind.
 * The other methods pass pushes, crush sounds and the capsule's on/off state to the parts that
 * handle them.
 */
namespace Velorn.Game.Player;

/// <summary>What the capsule touches while moving: floors, walls, and dangerous things.</summary>
public sealed partial class Controls
{
    protected override void OnCapsuleContact(CapsuleContact contact)
    {
        landing.Touch(contact);
        var touched = contact.Object;

        if (touched.Tag == "Scie")
        {
            if (touched.Get<ScieScript>() is { activated: true } saw)
                saw.HitPlayerNow();
        }
        else if (KillZones.KillsPlayer(touched))
        {
            // Leaves before the last branch, so a deadly object that spares him is not reported as
            // floor or wall either.
            if (m_godMode || !CanKillPlayer)
                return;
            CrushBy(touched.Parent, cameraFalls: true);
        }
        else
        {
            landing.TouchFloor(contact);
            walk.TouchWall(contact);
        }
    }

    /// <summary>Pushes the player, as things do that bump into him.</summary>
    public void AddExternalForceToPlayer(Vector3 _forceToAdd)
    {
        if (health.IsAlive)
            walk.Push(_forceToAdd);
    }

    public void PlayCrushSounds()
    {
        m_hurtSoundsAudioSource?.Play(clips.Squash);
        AchievementsController.Instance.Unlock("pankake");
    }

    public void SetCharacterControllerState(bool _newState)
    {
        if (character.Exists())
            character.Enabled = _newState;
    }
}
