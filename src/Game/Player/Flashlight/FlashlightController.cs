namespace Velorn.Game.Player;

/// <summary>
/// The player's flashlight, which follows the view with a delay. It is switched by scene events. In its ultraviolet mode
/// it reveals marked objects; it does not light the level itself.
/// </summary>
public sealed partial class FlashlightController : Component
{
    /// <summary>Marked objects are checked once in this many frames.</summary>
    private const int FramesBetweenChecks = 6;

    private static FlashlightController? instance;

    public Light? m_dynamicFlashlight;
    public Light? m_dynamicSecondaryLight;
    public Colour normalColor = Colour.White;
    public Vector3 cameraOffset;
    public float followSmoothTime = 1;

    /// <summary>The layers that block its light.</summary>
    public int collisionLayer = GameLayers.Ground;

    /// <summary>The ultraviolet mode is owned, and active.</summary>
    public bool hasUV, isInUVMode;

    /// <summary>It is switched on.</summary>
    public bool m_lightState;

    private AppearWithFlashlight[] appearWithFlashlightObjects = [];
    private readonly float[] currentSpeed = new float[3];
    private int frameCount;

    public static FlashlightController? Instance => instance.Exists() ? instance : null;

    protected override void OnCreate()
    {
        instance = this;
        foreach (var light in (ReadOnlySpan<Light?>)[m_dynamicFlashlight, m_dynamicSecondaryLight])
        {
            if (light != null)
                light.Enabled = false;
        }
    }

    protected override void OnStart()
    {
        GetFlashglightReactors();
        SetInfraredLightPosession(Controls.m_hasInfraredFlashlightSkill);
    }

    protected override void OnLateFrame()
    {
        if (Controls.Instance is not { } player)
            return;
        Follow(player.view.Camera.Object);
        if (Controls.m_hasInfraredFlashlightSkill && m_lightState && appearWithFlashlightObjects.Length > 0)
            RevealMarks(player);
    }

    public void GetFlashglightReactors() => appearWithFlashlightObjects = [.. World.All<AppearWithFlashlight>(includeInactive: true)];

    private void Follow(SceneObject eye)
    {
        Object.Position = eye.Position + cameraOffset;
        var (now, wanted) = (Object.WorldAngles, eye.WorldAngles);
        for (var axis = 0; axis < 3; axis++)
            now[axis] = Smoothing.DampAngle(now[axis], wanted[axis], ref currentSpeed[axis], followSmoothTime, Time.Delta);
        Object.WorldAngles = now;
    }

    public void SetInfraredLightPosession(bool newState)
    {
        hasUV = newState;
        if (newState)
            return;
        isInUVMode = false;
        Paint(normalColor);
    }

    private void Paint(Colour colour)
    {
        if (m_dynamicFlashlight != null)
            m_dynamicFlashlight.Colour = colour;
        if (m_dynamicSecondaryLight != null)
            m_dynamicSecondaryLight.Colour = colour;
    }

    private void RevealMarks(Controls player)
    {
        if (frameCount++ < FramesBetweenChecks)
            return;
        frameCount = 0;
        foreach (var mark in appearWithFlashlightObjects)
        {
            if (!mark.Exists() || !mark.Object.ActiveInHierarchy)
                continue;
            if (m_dynamicFlashlight is { } light && hasUV && isInUVMode && IsLit(mark, light, player))
                mark.OnHitByFlashlight();
            else
                mark.OnNotHitByFlashlight(true);
        }
    }

    /// <summary>Objects in the light's middle with a free line of sight, or near it at close range. Those on which the player stands stay lit.</summary>
    private bool IsLit(AppearWithFlashlight mark, Light light, Controls player)
    {
        var way = mark.Object.Position - light.Object.Position;
        var (distance, angle) = (way.Length(), Angles.Between(light.Object.Forward, way));
        if (distance >= light.Range)
            return false;
        var isLit = angle < 0.35f * light.SpotAngle
            ? !World.Physics.RayCast(light.Object.Position, way, distance, collisionLayer, hitTriggers: false)
            : distance < 4 && angle < 0.7f * light.SpotAngle || distance < 1.5f && angle < light.SpotAngle;
        return isLit || mark.isWorldObject && mark.objectHolder.Exists() && player.ground.Object == mark.objectHolder;
    }
}
