namespace Velorn.Scenes.Level3;

/// <summary>Shows where a periodic curtain of beams will be, shortly before it comes back.</summary>
internal sealed class CurtainWarning : Component
{
    private const float Ahead = 0.8f;

    /// <summary>One of the curtain's beams. All blink together.</summary>
    public Laser_H_Controller beam = null!;
    public SceneObject traces = null!;

    private float dark;

    protected override void OnFrame()
    {
        dark = beam is { activated: true, tempOff: true } ? dark + Time.Delta : 0;
        var comes = dark > beam.offDuration - Ahead;
        if (comes != traces.Active)
            traces.SetActive(comes);
    }
}
