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

    /// <summary>Seconds after the clip until the light has its own brightness again.</summary>
    private const float Settling = 0.15f;

    public bool stateAtStart;
    public bool active;

    /// <summary>The child "Light", if there is no other.</summary>
    public Light? m_light;

    /// <summary>Goes on and off with the first one, from the child "Light2". It is dark unless a clip gives it a brightness.</summary>
    public Light? m_light2;

    public LensFlare? m_lensFlare;

    /// <summary>The models for on and off.</summary>
    public SceneObject? rendererNeonOn;
    public SceneObject? rendererNeonOff;
    public bool offMaterialIsSet = true;

    /// <summary>It always looks lit, as its light lies in the light map too: only its lights, flare and reflections are switched.</summary>
    public bool isBakedOnly;

    /// <summary>Visible while the light is on: a light cone, for example. One that was hidden from the start stays so.</summary>
    public SceneObject? lightConePlanes;
    public bool useLightConePlanes = true;

    public AudioClip? soundOn;
    public AudioClip? soundOff;
    public AudioSource? audioSource;

    /// <summary>Plays the clip "CeilingLight_TurnOn" if it exists, then the idle clip.</summary>
    public ClipPlayer? m_animationComp;
    public bool useTurnOn = true;
    public string idleAnim = "";

    /// <summary>Delays the idle clip, so that neighbouring lamps don't pulsate in step.</summary>
    public float m_animationOffset;

    /// <summary>The brightness of a light without an idle clip, if it is not that with which it was built.</summary>
    public float idleOnIntensity = -1;

    public float m_flareMultiplier = 1;
    public float m_maxFlair = 0.3f;
    public Colour m_defaultColor;
    public Colour m_redColor = new(1, 0.25f, 0.15f);
    public Colour m_greenColor = new(0.35f, 1, 0.45f);
    public LightColor currentColor;

    private float editorIntensity;
    private bool isSetUp;

    protected override void OnCreate() => SetUp();

    protected override void OnEnable()
    {
        if (isBakedOnly)
            ShowLook(true);
        LeadProbes(active);
    }

    protected override void OnDisable() => LeadProbes(false);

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
        else if (m_light is { IsActiveAndEnabled: true })
            SetLightState(false, playSound: true);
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
        m_light?.Enabled = state;
        m_light2?.Enabled = state;
        m_lensFlare?.Enabled = state;
        if (state || !isBakedOnly)
        {
            ShowLook(state);
            if (useLightConePlanes)
                lightConePlanes?.SetActive(state);
            if (playSound)
                audioSource?.PlayOnce(state ? soundOn : soundOff);
        }
        if (!isBakedOnly)
            Animate(flickers: useTurnOn && !force);
        LeadProbes(state);
        if (state)
            RefreshProbes();
    }

    /// <summary>Transparent black means "no colour".</summary>
    public void SetLightColor(Colour newColor)
    {
        SetUp();
        if (newColor == default)
            return;
        m_light?.Colour = newColor;
        m_light2?.Colour = newColor;
        m_lensFlare?.Colour = newColor;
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
        m_light ??= Object.FindChild("Light")?.Get<Light>();
        m_light2 ??= Object.FindChild("Light2")?.Get<Light>();
        m_lensFlare ??= Object.GetInChildren<LensFlare>(includeInactive: true);
        m_animationComp ??= Get<ClipPlayer>();
        audioSource ??= Get<AudioSource>();
        useLightConePlanes = lightConePlanes is { Active: true };
        if (m_light.Exists())
        {
            (m_defaultColor, editorIntensity) = (m_light.Colour, m_light.Intensity);
            if (idleOnIntensity != -1 && idleAnim.Length == 0)
                m_light.Intensity = editorIntensity = idleOnIntensity;
            m_lensFlare?.Colour = m_light.Colour;
        }
        SetLightState(stateAtStart, force: true);
        if (m_light2.Exists())
            (m_light2.Enabled, m_light2.Intensity, m_light2.Shadows) = (false, 0, LightShadows.None);
    }

    private void ShowLook(bool isLit)
    {
        rendererNeonOn?.SetActive(isLit);
        rendererNeonOff?.SetActive(!isLit);
        offMaterialIsSet = !isLit;
    }

    private void Animate(bool flickers)
    {
        CancelCalls(nameof(PlayOffsetedAnimation));
        CancelCalls(nameof(SetLightIntensityAfterOn));
        if (m_animationComp is not { } clips)
            return;
        clips.Stop();
        if (!active)
            return;
        var flicker = flickers ? clips[TurnOnClip] : null;
        if (flicker != null)
            clips.Play(TurnOnClip);
        if (idleAnim.Length > 0)
            CallLater(nameof(PlayOffsetedAnimation), m_animationOffset);
        else if (flicker != null)
            CallLater(nameof(SetLightIntensityAfterOn), flicker.Length + Settling);
        else
            SetLightIntensityAfterOn();
    }

    internal void PlayOffsetedAnimation() => m_animationComp?.Queue(idleAnim);

    /// <summary>It has its own brightness, whatever the clip left it with. Reflections see it so.</summary>
    internal void SetLightIntensityAfterOn()
    {
        if (m_light.Exists())
            m_light.Intensity = editorIntensity;
        RefreshProbes();
    }
}
