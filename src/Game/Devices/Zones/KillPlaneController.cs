namespace Velorn.Game.Devices;

/// <summary>
/// A deadly surface with kill zones as children. It grows when it is switched on and shrinks when it is switched off.
/// Its events may be fired repeatedly.
/// </summary>
public sealed partial class KillPlaneController : KineEventTarget
{
    private const float KeepIntensity = -1;

    public bool activationAllowed = true;

    /// <summary>Also destroys cubes.</summary>
    public bool destroyCubes = true;

    /// <summary>The new respawn place of destroyed cubes.</summary>
    public SceneObject? overrideCubeRespawnT;

    /// <summary>Its full size.</summary>
    public Vector3 m_desiredScale = Vector3.One;

    /// <summary>Seconds for growing or shrinking.</summary>
    public float m_scaleSpeed = 0.25f;

    /// <summary>False as soon as it starts to shrink.</summary>
    public bool currentState = true;

    public Light? m_light;
    public float onLightIntensity = KeepIntensity;

    public EventList m_onTurnOn = new();
    public EventList m_onTurnOff = new();

    protected override void OnCreate() => m_desiredScale = Object.LocalScale;

    protected override void OnEnable()
    {
        CancelCalls(nameof(DisableNow));
        if (!activationAllowed)
        {
            currentState = false;
            DisableNow();
            return;
        }
        if (Object.LocalScale == Vector3.Zero)
            RequestActivation();
        BeOn();
    }

    protected override void OnDisable() => m_onTurnOff.Fire();

    public override void Activate()
    {
        if (!activationAllowed)
            return;
        if (currentState)
            RequestDeactivation();
        else
            Grow();
        ReportToKine();
    }

    public void RequestActivation()
    {
        if (!activationAllowed || currentState)
            return;
        CancelAllCalls();
        Grow();
    }

    public void RequestDeactivation()
    {
        if (!currentState)
            return;
        CancelCalls(nameof(DisableNow));
        Object.TweenScale(Vector3.Zero, m_scaleSpeed).InGameTime();
        currentState = false;
        m_onTurnOff.Fire();
        CallLater(nameof(DisableNow), m_scaleSpeed);
    }

    public bool GetState() => currentState && Object.ActiveInHierarchy;

    public void DisableNow()
    {
        m_onTurnOff.Fire();
        Object.RemoveTween<ScaleTween>();
        if (!currentState)
            Object.LocalScale = Vector3.Zero;
        Object.SetActive(false);
    }

    public void SetLightIntensity(float _newIntensity)
    {
        if (m_light != null)
            (m_light.Intensity, m_light.Enabled) = (_newIntensity, _newIntensity > 0);
    }

    private void Grow()
    {
        CancelCalls(nameof(DisableNow));
        currentState = true;
        Object.SetActive(true);
        Object.TweenScale(m_desiredScale, m_scaleSpeed).InGameTime();
        BeOn();
    }

    private void BeOn()
    {
        currentState = true;
        if (onLightIntensity != KeepIntensity)
            SetLightIntensity(onLightIntensity);
        m_onTurnOn.Fire();
    }
}
