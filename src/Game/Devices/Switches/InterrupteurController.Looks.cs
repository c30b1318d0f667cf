/*
 * Turns a switch's state into what the player sees. The setters for on, off and unusable all end
 * in Show, which records the state, then either lights a coloured plane or swaps the mesh's
 * materials, and sets the point light to match. Show uses only parts that are already found, so
 * FindMesh or CheckAssignedVariables has to run before it unless the scene assigned them. The
 * turning of light receivers is separate: one clip is played forwards or backwards.
 */
namespace Velorn.Game.Devices;

/// <summary>
/// How a switch shows its state: with coloured planes in front of a button or with the mesh's materials, and with a light.
/// </summary>
public sealed partial class InterrupteurController
{
    public enum ColorType { RED, CYAN, GREEN, BLACK }

    public enum ColorState { OFF, ON, UNUSABLE }

    /// <summary>Use the mesh's materials instead of coloured planes.</summary>
    public bool ignoreColorPlane;

    /// <summary>With the one above: going on and off changes nothing visible.</summary>
    public bool m_ignoreMaterialsSystem;

    /// <summary>Never shows its state.</summary>
    public bool isTesseract;

    /// <summary>A receiver for light beams, which rotates while lit.</summary>
    public bool isLightLaserSwitch;

    public ColorType onColor = ColorType.GREEN;
    public ColorType offColor = ColorType.RED;
    public ColorType unusableColor = ColorType.BLACK;
    public ColorState m_colorState;

    public MeshRenderer? redPlane;
    public MeshRenderer? greenPlane;
    public MeshRenderer? cyanPlane;
    public MeshRenderer? m_meshRenderer;
    public SceneObject? m_meshTransform;
    public Material[] offMaterials = [];
    public Material[] onMaterials = [];
    public Material[] unusableMaterials = [];
    public Light? m_pointLight;

    public string onClipName = "";
    public ClipPlayer? m_animationComp;

    /// <summary>An additional collider that makes it easier to aim at, and one that hides what is behind it.</summary>
    public SceneObject? additionalInteractionGO;
    public SceneObject? interactionOccluderGO;

    /// <summary>
    /// The last on or off look. It survives a spell of being unusable, as Show does not touch it
    /// then.
    /// </summary>
    private bool hasOnMaterials;
    private bool hasUnusableMaterials;

    private bool KeepsLook => ignoreColorPlane && m_ignoreMaterialsSystem;

    public void SetOnMaterials() => Show(ColorState.ON);

    public void SetOffMaterials() => Show(ColorState.OFF);

    public void SetUnusableMaterials() => Show(ColorState.UNUSABLE);

    /// <summary>The coloured plane for a state, or null.</summary>
    public MeshRenderer? GetPlaneForState(ColorState state) => (state switch
    {
        ColorState.ON => onColor,
        ColorState.OFF => offColor,
        _ => unusableColor,
    }) switch
    {
        ColorType.RED => redPlane,
        ColorType.CYAN => cyanPlane,
        ColorType.GREEN => greenPlane,
        _ => null,
    };

    public void DisableAllColorPlanes()
    {
        if (IsNamedDesk)
            return;
        foreach (var plane in (ReadOnlySpan<MeshRenderer?>)[redPlane, cyanPlane, greenPlane])
        {
            if (plane.Exists())
                plane.Enabled = false;
        }
    }

    /// <summary>Finds the parts by name that the scene has not assigned.</summary>
    public void CheckAssignedVariables()
    {
        // Only empty fields are filled, so what the scene assigned wins, and a part that was not
        // found is searched for again at the next call.
        m_meshTransform ??= Object.FindChild("ButtonMesh");
        m_meshRenderer ??= m_meshTransform?.Get<MeshRenderer>();
        if (m_meshRenderer == null)
            return;
        redPlane ??= PlaneNamed("RedButtonPlane");
        greenPlane ??= PlaneNamed("GreenPlaneButton");
        cyanPlane ??= PlaneNamed("CyanPlaneButton");

        MeshRenderer? PlaneNamed(string name) => m_meshTransform?.FindChild(name)?.Get<MeshRenderer>();
    }

    public void SetInteractionOccluderState(bool state)
    {
        interactionOccluderGO ??= Object.FindChild("InteractionOccluder");
        additionalInteractionGO ??= Object.FindChild("AdditionalInteractionCollider");
        if (interactionOccluderGO.Exists())
            interactionOccluderGO.SetActive(state);
        if (additionalInteractionGO.Exists())
            additionalInteractionGO.SetActive(state);
    }

    public void PlayTurnOnAnimation() => PlayTurnOnAnimation(false);

    public void PlayTurnOnAnimation(bool instant) => PlayTurn(instant ? 1000 : 1);

    public void PlayTurnOffAnimation() => PlayTurnOffAnimation(false);

    public void PlayTurnOffAnimation(bool instant) => PlayTurn(instant ? -1000 : -1);

    public void EnableAssociatedPointLight() => SetPointLight(true);

    public void DisableAssociatedPointLight() => SetPointLight(false);

    /// <summary>
    /// The sign of the speed is the direction. The instant variants use 1000, so a clip of 2
    /// seconds is over in 2 milliseconds.
    /// </summary>
    private void PlayTurn(float speed)
    {
        if (m_animationComp?[onClipName] is not { } turn)
            return;
        turn.Speed = speed;
        // A fresh turn starts at the end it leaves from: 0 forwards, the clip's length backwards,
        // so a clip of 2 seconds at speed -1 runs from 2 to 0. One that is still playing keeps its
        // time and reverses from where it is.
        if (!m_animationComp.IsPlaying)
            turn.Time = speed > 0 ? 0 : turn.Length;
        m_animationComp.Play(onClipName);
    }

    /// <summary>Does not show "unusable" at the start, only after it was made unusable.</summary>
    private void ShowState()
    {
        FindMesh();
        if (KeepsLook)
            return;
        if (!hasUnusableMaterials)
            Show(activated ? ColorState.ON : ColorState.OFF);
        else if (!canBeUsed)
            SetUnusableMaterials();
    }

    private void FindMesh()
    {
        // Planes hang under a child called ButtonMesh, while a switch that changes materials has
        // its renderer on one called Mesh.
        if (!ignoreColorPlane)
        {
            CheckAssignedVariables();
            return;
        }
        m_meshTransform ??= Object.FindChild("Mesh");
        m_meshRenderer ??= m_meshTransform?.Get<MeshRenderer>();
    }

    /// <summary>
    /// With the default colours, ON lights greenPlane and OFF lights redPlane, both with the point
    /// light on; UNUSABLE lights none and turns the light off.
    /// </summary>
    private void Show(ColorState state)
    {
        m_colorState = state;
        hasUnusableMaterials = state == ColorState.UNUSABLE;
        if (!hasUnusableMaterials)
            hasOnMaterials = state == ColorState.ON;
        // The state is recorded above all the same, but neither look nor light changes.
        if (isTesseract)
            return;
        if (ignoreColorPlane)
            ShowMaterials(state switch { ColorState.ON => onMaterials, ColorState.OFF => offMaterials, _ => unusableMaterials });
        else
            ShowPlane(hasUnusableMaterials ? null : GetPlaneForState(state));
        SetPointLight(!hasUnusableMaterials);
    }

    private void ShowPlane(MeshRenderer? shown)
    {
        // Clears the others first, so that the old state's plane does not stay lit beside the new
        // one; null just clears.
        DisableAllColorPlanes();
        if (shown.Exists())
            shown.Enabled = true;
    }

    private void ShowMaterials(Material[] shown)
    {
        // An empty set leaves the present materials on, so a switch may go without a look for some
        // state.
        if (m_meshRenderer.Exists() && shown.Length > 0)
            m_meshRenderer.Materials = shown;
    }

    private void SetPointLight(bool isOn)
    {
        if (m_pointLight.Exists())
            m_pointLight.Enabled = isOn;
    }

    private void ShowDeskButtons(bool usable)
    {
        if (!IsDesk || Object.FindChild("Desk") is not { } desk)
            return;
        // Red and black are opposites: one is drawn while the other is hidden, and a missing
        // button is passed over.
        if (desk.FindChild("Red_btn")?.Get<MeshRenderer>() is { } lit)
            lit.Enabled = usable;
        if (desk.FindChild("Black_btn")?.Get<MeshRenderer>() is { } dark)
            dark.Enabled = !usable;
    }
}
