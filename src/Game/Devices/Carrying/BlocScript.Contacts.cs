namespace Velorn.Game.Devices;

/// <summary>What it meets while it falls, slides and lies: floors, conveyors, and places where nothing may be.</summary>
public sealed partial class BlocScript
{
    /// <summary>At least two, or one impact would sound like the next.</summary>
    public AudioClip[] m_collisionSounds = [];

    /// <summary>The conveyor that carries it: of all it touches, the one it came upon last.</summary>
    public SceneObject? currentAdditionalForceObject;

    /// <summary>Its speed, in metres a second.</summary>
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

    /// <summary>Hits the player as hard as it flies at him; one that lies there is only in his way.</summary>
    private void Bump(Vector3 towardsPlayer)
    {
        if (Player is not { } player || m_rigidbody is not { } body)
            return;
        var speed = Vector3.Dot(body.Velocity, towardsPlayer);
        if (speed > 1 && towardsPlayer.Y < 0.5f)
            player.AddExternalForceToPlayer(towardsPlayer with { Y = 0 } * MathF.Min(speed, 10));
    }

    /// <summary>Two sources take turns, so that a quick second impact does not cut off the first.</summary>
    private void PlayImpact()
    {
        var source = audioSource is { IsPlaying: true } ? audioSource2 : audioSource;
        if (source is { IsPlaying: false })
            source.Play(GetRandomCollisionSound());
    }

    /// <summary>Never the same one twice in a row.</summary>
    public AudioClip? GetRandomCollisionSound()
    {
        var count = m_collisionSounds.Length;
        if (count == 0)
            return null;
        var next = lastSound < 0 || count == 1 ? Random.Shared.Next(count) : (lastSound + 1 + Random.Shared.Next(count - 1)) % count;
        lastSound = next;
        return m_collisionSounds[next];
    }

    private void JoinConveyor(MovePlayer conveyor)
    {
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

    protected override void OnFixedStep()
    {
        // One that is switched off does not say goodbye.
        if (conveyors.Count > 0 && conveyors[^1] is var last && !(last.Exists() && last.Object.ActiveInHierarchy))
            LeaveConveyor(last);
        if (currentAdditionalForce != Vector3.Zero && m_rigidbody.Exists())
            m_rigidbody.MoveTo(Object.Position + currentAdditionalForce * Time.Delta);
    }

    private void LeavePlatform() => platformProxy?.SetNewMovingPlatform(null, false);

    protected override void OnTriggerEnter(Collider other)
    {
        var zone = other.Object;
        if ((zone.Name == "KillZone" || zone.Name.Contains("KillZoneCube")) && zone.Parent is { } owner && MustLeave(zone, owner))
            RespawnOrEnd();
    }

    private bool MustLeave(SceneObject zone, SceneObject owner)
    {
        var plane = owner.Get<KillPlaneController>();
        if (plane is { destroyCubes: false } || killZonesToIgnore.Contains(zone)
            || activated && zone.Name.Contains("OnlyIfNotInHands"))
            return false;
        if (owner.Get<MovingPlatformController>() != null)
            return !activated;
        if (owner.Name != "KillZones" && plane == null || m_ignoresKillZones)
            return false;
        OverrideRespawnPosition(plane?.overrideCubeRespawnT);
        return true;
    }
}
