namespace Velorn.Game.Devices;

/// <summary>
/// A lamp that can be switched and recoloured, with a flare and separate models for on and off. It may flicker when it is
/// switched on, and pulsate afterwards.
/// </summary>
public sealed partial class RealtimeCeilingLight : KineEventTarget
{
    public enum LightColor { DEFAULT, RED, GREEN }

    private const string TurnOnClip = "CeilingLight_TurnOn";

    /// <summary>The flare's brightness for a light of intensity 1.</summary>
    private const float FlarePart = 0.1f;

    public bool stateAtStart;
    public bool active;
    public Light? m_light;
    public LensFlare? m_lensFlare;

    /// <summary>The models for on and off.</summary>
    public SceneObject? rendererNeonOn;
    public SceneObject? rendererNeonOff;

    /// <summary>Visible while the light is on: a light cone, for example.</summary>
    public SceneObject? lightConePlanes;

    public AudioClip? soundOn;
    public AudioClip? soundOff;
    public AudioSource? audioSource;

    /// <summary>Plays the clip "CeilingLight_TurnOn" if it exists, then the idle clip.</summary>
    public ClipPlayer? m_animationComp;
    public string idleAnim = "";

    /// <summary>Delays the idle clip, so that neighbouring lamps don't pulsate in step.</summary>
    public float m_animationOffset;

    public float m_flareMultiplier = 1;
    public float m_maxFlair = 0.3f;
    public Colour m_defaultColor;
    public Colour m_redColor = new(1, 0.25f, 0.15f);
    public Colour m_greenColor = new(0.35f, 1, 0.45f);
    public LightColor currentColor;

    /// <summary>Updated when the light has changed.</summary>
    public ReflectionProbe[] attachedReflectionProbes = [];

    private float editorIntensity;
    private bool isSetUp;

    protected override void OnCreate() => SetUp();

    protected override void OnFrame()
    {
        if (active && m_lensFlare.Exists() && m_light.Exists())
            m_lensFlare.Brightness = Math.Clamp(m_light.Intensity * FlarePart * m_flareMultiplier, 0, m_maxFlair);
    }

    public override void Activate()
    {
        SetLightState(!active, playSound: true);
        ReportToKine();
    }

    public void SwitchOn()
    {
        if (!active)
            Activate();
    }

    public void SwitchOff()
    {
        if (active)
            Activate();
    }

    public override void OnVolumeEntered() => SwitchOn();

    public override void OnVolumeLeft() => SwitchOff();

    public bool GetState() => active;

    /// <param name="force">Without flickering.</param>
    /// <param name="forceEnable">Also enables the lamp's object.</param>
    public void SetLightState(bool state, bool playSound = false, bool force = false, bool forceEnable = false)
    {
        if (state && forceEnable)
            Object.SetActive(true);
        SetUp();
        active = state;
        if (m_light.Exists())
            m_light.Enabled = state;
        if (m_lensFlare.Exists())
            m_lensFlare.Enabled = state;
        rendererNeonOn?.SetActive(state);
        rendererNeonOff?.SetActive(!state);
        lightConePlanes?.SetActive(state);
        if (playSound)
            audioSource?.PlayOnce(state ? soundOn : soundOff);
        Animate(flickers: !force);
        foreach (var probe in attachedReflectionProbes)
        {
            if (probe.Exists())
                probe.Refresh();
        }
    }

    /// <summary>Transparent black means "no colour".</summary>
    public void SetLightColor(Colour newColor)
    {
        SetUp();
        if (newColor == default)
            return;
        if (m_light.Exists())
            m_light.Colour = newColor;
        if (m_lensFlare.Exists())
            m_lensFlare.Colour = newColor;
    }

    public void SetLightToGreen() => SetColour(LightColor.GREEN, m_greenColor);

    public void SetLightToRed() => SetColour(LightColor.RED, m_redColor);

    public void SetLightToDefault()
    {
        SetUp();
        SetColour(LightColor.DEFAULT, m_defaultColor);
    }

    private void SetColour(LightColor name, Colour colour)
    {
        SetLightColor(colour);
        currentColor = name;
    }

    private void SetUp()
    {
        if (isSetUp)
            return;
        isSetUp = true;
        m_light ??= Object.GetInChildren<Light>(includeInactive: true);
        m_lensFlare ??= Object.GetInChildren<LensFlare>(includeInactive: true);
        m_animationComp ??= Get<ClipPlayer>();
        audioSource ??= Get<AudioSource>();
        if (m_light.Exists())
            (m_defaultColor, editorIntensity) = (m_light.Colour, m_light.Intensity);
        SetLightState(stateAtStart, force: true);
    }

    private void Animate(bool flickers)
    {
        CancelCalls(nameof(PlayOffsetedAnimation));
        if (m_light.Exists())
            m_light.Intensity = editorIntensity;
        if (m_animationComp is not { } clips)
            return;
        clips.Stop();
        if (!active)
            return;
        if (flickers && clips[TurnOnClip] != null)
            clips.Play(TurnOnClip);
        if (idleAnim.Length > 0)
            CallLater(nameof(PlayOffsetedAnimation), m_animationOffset);
    }

    internal void PlayOffsetedAnimation() => m_animationComp?.Queue(idleAnim);
}
