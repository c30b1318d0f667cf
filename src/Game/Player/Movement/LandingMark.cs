namespace Velorn.Game.Player;

/// <summary>
/// Shows a flying player his shadow, and a ring where he would land if he stopped flying now. Neither shows over an
/// abyss.
/// </summary>
public sealed class LandingMark : Component
{
    private const float Lowest = 0.35f, Farthest = 24, LiftOff = 0.02f;

    /// <summary>How quickly the ring follows.</summary>
    private const float Keenness = 14;

    private float shadowShown, ringShown;

    public SceneObject? shadow, ring;

    protected override void OnStart()
    {
        foreach (var mark in (ReadOnlySpan<SceneObject?>)[shadow, ring])
            mark?.LocalScale = Vector3.Zero;
    }

    protected override void OnLateFrame()
    {
        if (Controls.Instance is not { } player || shadow == null || ring == null)
            return;
        var feet = player.Object.Position - new Vector3(0, player.character.Height / 2, 0);
        var isFlying = player is { belongings.HasJetPack: true, health.Lives: true, control.IsWatching: false } && !player.landing.IsDone;
        CastHit below = default, ahead = default;
        var isOver = isFlying && FindGround(player, feet, out below);
        Show(shadow, isOver, below, ref shadowShown, isSteady: true);

        var way = player.character.Velocity with { Y = 0 };
        var comesDown = isFlying && FindGround(player, feet + way * FallTime(isOver ? below.Distance : Farthest / 4), out ahead)
            && FindGround(player, feet + way * FallTime(ahead.Distance), out ahead);
        Show(ring, comesDown, ahead, ref ringShown, isSteady: false);
    }

    private bool FindGround(Controls player, Vector3 feet, out CastHit ground) =>
        World.Physics.RayCast(feet + new Vector3(0, 0.2f, 0), -Vector3.UnitY, Farthest, out ground, player.m_groundCheckLayerMask, hitTriggers: false)
        && ground.Distance - 0.2f > Lowest && ground.Normal.Y > 0.7f;

    /// <summary>Seconds to fall so far: half a second for two metres, one for seven.</summary>
    private static float FallTime(float height) => 0.36f * MathF.Pow(height, 0.55f);

    private void Show(SceneObject mark, bool isOver, in CastHit ground, ref float shown, bool isSteady)
    {
        var wasGone = shown <= 0;
        shown = Smoothing.MoveTowards(shown, isOver ? 1 : 0, Time.Delta * 8);
        // Larger from high above, to stay visible.
        mark.LocalScale = new Vector3(shown * (isOver ? 1 + ground.Distance * 0.07f : 1));
        if (!isOver)
            return;
        var place = ground.Point + ground.Normal * LiftOff;
        var follows = MathF.Abs(place.Y - mark.Position.Y) < 0.1f && !isSteady && !wasGone;
        mark.Position = follows ? Vector3.Lerp(mark.Position, place, 1 - MathF.Exp(-Keenness * Time.Delta)) : place;
    }
}
