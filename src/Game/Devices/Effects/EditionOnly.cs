namespace Velorn.Game.Devices;

// What only some editions of the game show, or only from a certain lighting level on. A desktop plays the touch edition.

/// <summary>Deactivates its object wherever it is not meant to be.</summary>
public sealed class OptionalObject : Component
{
    public bool onAndroid = true;

    /// <summary>For the PC edition, by lighting level.</summary>
    public bool onPCLow;
    public bool onPCMedium = true;
    public bool onPCMax = true;

    protected override void OnEnable()
    {
        if (!IsAuthorized())
            Object.SetActive(false);
    }

    public bool IsAuthorized()
    {
        if (Utils.isMobilePlatform)
            return onAndroid;
        var level = OptionsController.m_lightingLevel;
        return level >= 2 && onPCMax || level >= 1 && onPCMedium || level >= 0 && onPCLow;
    }
}

/// <summary>Destroys its object in other editions.</summary>
public sealed class PCOnlyObject : Component
{
    public bool m_onPC = true;
    public bool m_onMobile;

    protected override void OnStart()
    {
        if (!(Utils.isMobilePlatform ? m_onMobile : m_onPC))
            Object.Destroy();
    }
}

/// <summary>Shows a child in the PC edition, and may change how a lamp is drawn there.</summary>
public sealed class OnlyForPC : Component
{
    public SceneObject? PC_ExclusiveChild;
    public int minLightingLevel;
    public Light? lightForImportance;
    public bool forceLightMode;
    public LightMode forcedLightMode;

    protected override void OnEnable()
    {
        Enabled = false;
        if (!PC_ExclusiveChild.Exists())
            return;
        var isShown = !Utils.isMobilePlatform && OptionsController.m_lightingLevel >= minLightingLevel;
        PC_ExclusiveChild.SetActive(isShown);
        if (isShown && forceLightMode)
            lightForImportance?.Mode = forcedLightMode;
    }
}

/// <summary>Changes its lamp's shadows in the PC edition, by lighting level.</summary>
public sealed class PCOnlyShadows : Component
{
    public bool m_overrideForPC;
    public LightShadows m_PCMax = LightShadows.Soft;
    public LightShadows m_PCMedium = LightShadows.Hard;
    public LightShadows m_PCLow = LightShadows.None;

    protected override void OnEnable()
    {
        if (!Utils.isMobilePlatform && !Utils.isConsolePlatform && m_overrideForPC)
            Get<Light>()?.Shadows = OptionsController.m_lightingLevel switch { 2 => m_PCMax, 1 => m_PCMedium, _ => m_PCLow };
        Destroy();
    }
}

/// <summary>Hard shadows for its lamp on consoles.</summary>
public sealed class SoftShadowsOnPCOnly : Component
{
    protected override void OnEnable()
    {
        if (Utils.isConsolePlatform)
            Get<Light>()?.Shadows = LightShadows.Hard;
        Destroy();
    }
}

/// <summary>Draws its lamp more cheaply at the lowest lighting level.</summary>
public sealed class RealtimeLightConfig : Component
{
    public Light? m_light;
    public LightMode free = LightMode.Vertex;

    protected override void OnEnable()
    {
        if (OptionsController.m_lightingLevel == 0)
            (m_light ?? Get<Light>())?.Mode = free;
    }
}
