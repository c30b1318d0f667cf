/*
 * Reacts to what the thing touches: a contact can put it on a conveyor, play a sound and push the
 * player, and a trigger can send it to RespawnOrEnd. Touched conveyors stand in a list, and after
 * each change Ride copies the last one's object and speed into the public fields. OnFixedStep
 * moves the body by that speed. Changes to the list must go through JoinConveyor and
 * LeaveConveyor, or the fields and the conveyors' own enter and exit calls no longer match it.
 */
namespace Velorn.Game.Devices;

/// <summary>Contacts: impacts, conveyors, and places where it must not be.</summary>
public sealed partial class BlocScript
{
    /// <summary>Needs at least two, as none is repeated at once.</summary>
    public AudioClip[] m_collisionSounds = [];

    /// <summary>The conveyor that moves it: the last one that it touched.</summary>
    public SceneObject? currentAdditionalForceObject;

    /// <summary>The conveyor's speed, in metres a second.</summary>
    public Vector3 currentAdditionalForce;

    private readonly List<MovePlayer> conveyors = [];
    private AudioSource? audioSource;
    private AudioSource? audioSource2;
    private int lastSound = -1;

    private void FindSounds()
    {
        audioSource = Object.FindChild("Audio")?.Get<AudioSource>();
        audioSource2 = Object.FindChild("Audio2")?.Get<AudioSource>();
    }

    protected override void OnContactEnter(Contact contact)
    {
        var other = contact.Other.Object;
        // Comes before the filter below, so a book or a carried thing joins a conveyor too, though
        // it makes no impact sound.
        if (other.Tag == "MovePlayer" && other.Get<MovePlayer>() is { } conveyor)
            JoinConveyor(conveyor);
        if (isBook || activated || contact.Other.Object.GetInParents<BlocSwitchScript>() != null)
            return;
        PlayImpact();
        if (other.Tag == "Player" && platformProxy?.movingPlatform == null)
            Bump(-contact.Normal);
    }

    protected override void OnContactExit(Contact contact)
    {
        if (contact.Other.Object.Get<MovePlayer>() is { } conveyor && conveyors.Contains(conveyor))
            LeaveConveyor(conveyor);
    }

    /// <summary>Damages the player depending on its speed. A resting thing is harmless.</summary>
    private void Bump(Vector3 towardsPlayer)
    {
        if (Player is not { } player || m_rigidbody is not { } body)
            return;
        // Only the part of the velocity that points to the player counts: (3, 0, 4) towards (1, 0,
        // 0) gives a push of 3. At 1 or less nothing happens, and above 10 the push stays at 10.
        var speed = Vector3.Dot(body.Velocity, towardsPlayer);
        if (speed > 1 && towardsPlayer.Y < 0.5f)
            player.AddExternalForceToPlayer(towardsPlayer with { Y = 0 } * MathF.Min(speed, 10));
    }

    /// <summary>Alternates between two sources, so that a second impact does not cut off the first.</summary>
    private void PlayImpact()
    {
        // If both sources are busy, the new impact stays silent.
        var source = audioSource is { IsPlaying: true } ? audioSource2 : audioSource;
        if (source is { IsPlaying: false })
            source.Play(GetRandomCollisionSound());
    }

    /// <summary>Never the same twice in a row.</summary>
    public AudioClip? GetRandomCollisionSound()
    {
        var count = m_collisionSounds.Length;
        if (count == 0)
            return null;
        // Steps 1 to count - 1 places on from the last sound, so it can't land there again: with 4
        // sounds and last 2, the sums 3, 4 and 5 give 3, 0 and 1. A single sound is repeated.
        var next = lastSound < 0 || count == 1 ? Random.Shared.Next(count) : (lastSound + 1 + Random.Shared.Next(count - 1)) % count;
        lastSound = next;
        return m_collisionSounds[next];
    }

    private void JoinConveyor(MovePlayer conveyor)
    {
        // Removing it first keeps a conveyor from being listed twice and moves it to the end,
        // where Ride looks.
        conveyors.Remove(conveyor);
        conveyors.Add(conveyor);
        conveyor.OnObjectEntered(Object);
        Ride();
    }

    private void LeaveConveyor(MovePlayer conveyor)
    {
        conveyors.Remove(conveyor);
        if (conveyor.Exists())
            conveyor.OnObjectExited(Object);
        Ride();
    }

    private void LeaveConveyors()
    {
        while (conveyors.Count > 0)
            LeaveConveyor(conveyors[^1]);
    }

    private void Ride()
    {
        var last = conveyors.Count > 0 ? conveyors[^1] : null;
        (currentAdditionalForceObject, currentAdditionalForce) = (last?.Object, last?.moveSpeed ?? Vector3.Zero);
        Enabled = activated || last != null;
    }

    /// <summary>
    /// Checks just the last conveyor; an earlier one gets its turn when it becomes last.
    /// LeaveConveyor updates the speed at once, so the move below already uses the next conveyor's.
    /// </summary>
    protected override void OnFixedStep()
    {
        // A conveyor that was disabled sends no exit event.
        if (conveyors.Count > 0 && conveyors[^1] is var last && !(last.Exists() && last.Object.ActiveInHierarchy))
            LeaveConveyor(last);
        if (currentAdditionalForce != Vector3.Zero && m_rigidbody.Exists())
            m_rigidbody.MoveTo(Object.Position + currentAdditionalForce * Time.Delta);
    }

    private void LeavePlatform() => platformProxy?.SetNewMovingPlatform(null, false);

    protected override void OnTriggerEnter(Collider other)
    {
        // While a cube is carried, HandController reacts to veils.
        if (!(activated && KillZones.IsVeil(other.Object)) && IsTakenBy(other.Object))
            RespawnOrEnd();
    }

    /// <summary>
    /// Asking has an effect: before a yes, MustLeave may move respawnPosition, so that it is set
    /// when RespawnOrEnd runs.
    /// </summary>
    internal bool IsTakenBy(SceneObject zone) =>
        KillZones.TakesCubes(zone) && zone.Parent is { } owner && MustLeave(zone, owner);

    private bool MustLeave(SceneObject zone, SceneObject owner)
    {
        var plane = owner.Get<KillPlaneController>();
        if (plane is { destroyCubes: false } || killZonesToIgnore.Contains(zone)
            || activated && KillZones.SparesCarried(zone))
            return false;
        // Comes before the test of m_ignoresKillZones, so that flag doesn't keep a thing that lies
        // loose from a moving platform's zone.
        if (owner.Get<MovingPlatformController>() != null)
            return !activated;
        if (owner.Name != "KillZones" && plane == null || m_ignoresKillZones)
            return false;
        OverrideRespawnPosition(plane?.overrideCubeRespawnT);
        return true;
    }
}
