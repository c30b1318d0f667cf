namespace Velorn.Game.Player;

/// <summary>What the capsule touches while moving: floors, walls, and dangerous things.</summary>
public sealed partial class Controls
{
    /// <summary>Walking into a wall at a steeper angle than this stops the player; otherwise he slides along it.</summary>
    private const float HeadOn = -0.9f;

    protected override void OnCapsuleContact(CapsuleContact contact)
    {
        landing.LastContact = contact;
        var touched = contact.Object;
        landing.LandOnPlatform(touched, contact.MoveDirection);

        if (touched.Tag == "Scie")
        {
            if (touched.Get<ScieScript>() is { activated: true } saw)
                saw.HitPlayerNow();
        }
        else if (KillZones.KillsPlayer(touched))
        {
            if (m_godMode || !CanKillPlayer)
                return;
            PlayCrushSounds();
            touched.Parent?.Send("HasKilledPlayer");
            KillCharacter(true);
        }
        else
        {
            landing.TouchFloor(contact);
            TouchWall(contact);
        }
    }

    private void TouchWall(CapsuleContact contact)
    {
        var (normal, direction) = (contact.Normal, contact.MoveDirection);
        if (MathF.Abs(normal.X) < 0.1f && MathF.Abs(normal.Z) < 0.1f || contact.Object == ground.Object
            || Vector3.Dot(normal, direction) > HeadOn)
            return;
        // Slow frames take off more, or the player would speed up against the wall.
        var loss = MathF.Max(1, Time.Delta * 60);
        var walking = m_walkingMovement with { Y = 0 };
        // While walking or being carried, the player only loses the speed that goes into the wall. Otherwise the several walls
        // of a corner would throw him back. While standing, he may be pushed back by what presses on him.
        if (CurrentPlayerInducedMovement != Vector3.Zero || Vector3.Dot(carriedWay, direction) > 0)
            loss = Math.Clamp(Vector3.Dot(walking, direction), 0, loss);
        walking -= direction * loss;
        m_walkingMovement = walking.LengthSquared() < 1 ? Vector3.Zero : walking;
        m_globalMovementTime = 0;
    }

    /// <summary>Pushes the player, as things do that bump into him.</summary>
    public void AddExternalForceToPlayer(Vector3 _forceToAdd)
    {
        if (IsAlive())
            m_walkingMovement += _forceToAdd;
    }

    public void SubstractFromWalkingMovement(Vector3 _toSubstract)
    {
        if (IsAlive())
            m_walkingMovement -= _toSubstract;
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
