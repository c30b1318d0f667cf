namespace Velorn.Game.Player;

/// <summary>Shows whoever flies what is below him: a shadow with a ring, where he would come down. Over an abyss there is none.</summary>
public sealed class LandingMark : Component
{
    private const float Lowest = 0.35f, Farthest = 24, LiftOff = 0.02f;

    private float shown;

    protected override void OnStart() => Object.LocalScale = Vector3.Zero;

    protected override void OnLateFrame()
    {
        if (Controls.Instance is not { } player)
            return;
        var feet = player.Object.Position - new Vector3(0, player.character.Height / 2, 0);
        var isFlying = player is { hasJetPack: true, alive: true, inKinematic: false, inCameraTransition: false } && !player.GetGroundedValues();
        CastHit ground = default;
        var isOver = isFlying && World.Physics.RayCast(feet + new Vector3(0, 0.2f, 0), -Vector3.UnitY, Farthest, out ground, player.m_groundCheckLayerMask, hitTriggers: false)
            && ground.Distance - 0.2f > Lowest && ground.Normal.Y > 0.7f;
        shown = Smoothing.MoveTowards(shown, isOver ? 1 : 0, Time.Delta * 8);
        if (isOver)
        {
            Object.Position = ground.Point + ground.Normal * LiftOff;
            // From high above it would be too small to see.
            Object.LocalScale = new Vector3(shown * (1 + ground.Distance * 0.07f));
        }
        else if (Object.LocalScale != Vector3.Zero)
        {
            Object.LocalScale = shown > 0 ? new Vector3(shown) : Vector3.Zero;
        }
    }
}
