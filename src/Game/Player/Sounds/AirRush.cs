/*
 * Turns the player's flying speed into a target from 0 to 1 in each late frame, moves the strength
 * towards it, and derives volume, pitch and playback from that strength.
 */
namespace Velorn.Game.Player;

/// <summary>The sound of wind while flying: louder and higher with the speed.</summary>
public sealed class AirRush : Component
{
    private const float Slowest = 4, Fastest = 16;

    public AudioSource? sound;

    private float strength;

    protected override void OnLateFrame()
    {
        if (sound == null || Controls.Instance is not { } player)
            return;
        var isFlying = player is { health.Lives: true, belongings.HasJetPack: true } && !player.landing.IsDone;
        // Speed 10 gives (10 - 4) / 12 = 0.5, and so a pitch of 1.05.
        var wanted = isFlying ? Math.Clamp((player.character.Velocity.Length() - Slowest) / (Fastest - Slowest), 0, 1) : 0;
        // A full rise takes 0.625 seconds, a full fall 0.25.
        strength = Smoothing.MoveTowards(strength, wanted, Time.Delta * (isFlying ? 1.6f : 4));
        sound.Volume = strength;
        sound.Pitch = 0.8f + 0.5f * strength;
        // Acts only on a change, so a playing sound isn't started again.
        if (strength > 0 != sound.IsPlaying)
        {
            if (strength > 0)
                sound.Play();
            else
                sound.Stop();
        }
    }
}
