namespace Velorn.Game.Gadgets;

/// <summary>A pumpkin's look: it faces the player, leans into its jumps, and is squashed when it lands, with a sound.</summary>
public sealed class PumpkinFace : Component
{
    private const float TurnSpeed = 7, Stiffness = 260, Damping = 13, Landing = 5;

    public SceneObject? look;
    public AudioSource? voice;
    public AudioClip[] hops = [];

    private RigidBody? body;
    private Vector3 scale = Vector3.One;
    private float squash;
    private float squashSpeed;
    private float lastRise;

    protected override void OnStart()
    {
        body = Get<RigidBody>();
        scale = look?.LocalScale ?? scale;
    }

    protected override void OnFrame()
    {
        if (look == null || body == null)
            return;
        var rise = body.Velocity.Y;
        // It has just bounced off the ground.
        if (lastRise < -0.4f && rise > lastRise + 0.8f)
            Land();
        lastRise = rise;
        Spring();
        if (Controls.Instance is not { } player)
            return;
        var way = player.Object.Position - Object.Position;
        var turn = Angles.Difference(look.LocalAngles.Y, MathF.Atan2(way.X, way.Z) * Angles.ToDegrees);
        var yaw = look.LocalAngles.Y + turn * MathF.Min(1, TurnSpeed * Time.Delta);
        look.LocalAngles = new Vector3(Math.Clamp(-rise * 7, -18, 18), yaw, 0);
    }

    private void Land()
    {
        squashSpeed -= Landing;
        if (voice == null || hops.Length == 0)
            return;
        voice.Pitch = 0.9f + 0.25f * Random.Shared.NextSingle();
        voice.PlayOnce(hops[Random.Shared.Next(hops.Length)]);
    }

    /// <summary>Keeps its volume: what it loses in height it gains in width.</summary>
    private void Spring()
    {
        squashSpeed += (-squash * Stiffness - squashSpeed * Damping) * Time.Delta;
        squash = Math.Clamp(squash + squashSpeed * Time.Delta, -0.35f, 0.25f);
        look!.LocalScale = scale * new Vector3(1 - squash / 2, 1 + squash, 1 - squash / 2);
    }
}
