namespace Velorn.Game.Gadgets;

/// <summary>A bell that is destroyed when it is rung.</summary>
public sealed class Bell : Component
{
    private const float Brighter = 4, CallPause = 2.2f, FeastPause = 0.9f;

    public XmasManager.BellType type;

    /// <summary>The remains, which stay until the bell is restored.</summary>
    public SceneObject? explosion;

    public MeshRenderer? body;
    public Material? litMaterial;

    /// <summary>A light and a quiet ringing, to be found by.</summary>
    public Beacon? beacon;
    public AudioSource? voice;
    public AudioClip? call;

    private Material? usualMaterial;
    private float untilCall, pause = CallPause;

    /// <param name="from">Where the light that leads to it sets out. It stands at its place at once without one.</param>
    public void Call(bool state, Vector3? from = null)
    {
        beacon?.Object.SetActive(state);
        if (from is { } start)
            beacon?.guide.ComeFrom(start);
    }

    /// <summary>It rings again and again, with the others, and shines.</summary>
    public void RingOn(float after)
    {
        (untilCall, pause) = (after, FeastPause);
        Call(true);
        beacon?.Lead(Object.Position, Object.Position);
        LightUp(true);
    }

    protected override void OnFrame()
    {
        untilCall -= Time.Delta;
        if (untilCall > 0 || beacon is not { Object.Active: true })
            return;
        untilCall = pause;
        voice?.PlayOnce(call);
    }

    /// <summary>Shows which bell one aims at, where several hang behind each other.</summary>
    public void LightUp(bool state)
    {
        if (body == null)
            return;
        usualMaterial ??= body.Material;
        body.Material = state ? litMaterial : usualMaterial;
        if (Get<InterrupteurController>()?.m_pointLight is { } light)
            light.Intensity *= state ? Brighter : 1 / Brighter;
    }

    public void OnBellActivated(InterrupteurController? _switch)
    {
        if (_switch != null)
            XmasManager.Instance?.OnBellActivated(_switch, this);
        if (explosion.Exists())
        {
            if (explosion.IsWithin(Object))
                explosion.SetParent(null);
            explosion.Position = Object.Position;
            explosion.SetActive(false);
            explosion.SetActive(true);
        }
        Object.SetActive(false);
    }
}
