/*
 * Ramps a blade between rest and full speed: RunUp and RunDown set the target, and OnFrame moves
 * share towards it, which scales rotation, pitch and volume together. The component disables
 * itself once the blade has stopped, and RunUp enables it again.
 */
namespace Velorn.Game.Devices;

/// <summary>Rotates a saw's blade, with gradual acceleration and a matching sound.</summary>
public sealed class RotationScie : Component
{
    private const float UpSeconds = 0.5f, DownSeconds = 1.4f;

    private bool runs;

    /// <summary>The present speed, as a part of the full one.</summary>
    private float share;

    private AudioSource? sound;
    private float loudness;

    /// <summary>Degrees a second.</summary>
    public float vitesseRotation = 900;

    public void RunUp(AudioSource? newSound, AudioClip? clip)
    {
        runs = Enabled = true;
        // The volume is read only when the source changes, because OnFrame overwrites it and a
        // second reading during a run could be too low.
        if (sound != newSound)
            (sound, loudness) = (newSound, newSound?.Volume ?? 0);
        if (sound is { IsPlaying: false })
            sound.Play(clip);
    }

    public void RunDown() => runs = false;

    protected override void OnFrame()
    {
        share = Smoothing.MoveTowards(share, runs ? 1 : 0, Time.Delta / (runs ? UpSeconds : DownSeconds));
        Object.Rotate(new Vector3(0, vitesseRotation * share * Time.Delta, 0));
        if (sound != null)
            (sound.Pitch, sound.Volume) = (0.4f + 0.6f * share, loudness * share);
        if (share > 0)
            return;
        sound?.Stop();
        Enabled = runs;
    }

    protected override void OnDisable()
    {
        share = 0;
        sound?.Stop();
    }
}
