namespace Velorn.Game.Devices;

/// <summary>Transparent while it is carried, and red where it can't be put down.</summary>
public sealed partial class BlocScript
{
    public Light? m_light;
    public Colour normalLightColor = Colour.White;
    public Colour invalidLightColor = new(1, 0.2f, 0.1f);

    public SceneObject? m_defaultObject;
    public SceneObject? m_defaultObject2;
    public SceneObject? m_transparentObject;
    public SceneObject? m_transparentObject2;
    public Material? transparentMaterial;
    public Colour defaultTransparentColor = Colour.White;
    public Colour redTransparentColor = new(1, 0.2f, 0.1f);

    /// <summary>All that is seen of a mirror, and its glass.</summary>
    public SceneObject? mirrorFigure;
    public MeshRenderer? mirrorMesh;
    public Material? mirrorMat;
    public Material? mirrorTransparentMat;
    public Colour defaultMirrorColor = Colour.White;
    public Colour redMirrorColor = new(1, 0.2f, 0.1f);

    /// <summary>It has the red look.</summary>
    public bool hasErrorMaterials;

    private bool canDropLocked;

    /// <summary>Sets whether it can be put down here.</summary>
    public void SetCanDrop(bool newState)
    {
        if (!canDropLocked)
            m_validPosition = newState;
        // Locked on its way into the hand, it turns red when it is there.
        else if (hasErrorMaterials != m_validPosition)
            return;
        if (m_validPosition)
            SetDefaultTransparentMaterials();
        else if (!inTransition)
            SetErrorMaterials();
    }

    /// <summary>Ignores further calls of <see cref="SetCanDrop"/>.</summary>
    public void LockCanDrop() => canDropLocked = true;

    public void UnlockCanDrop() => canDropLocked = false;

    public void SetDefaultTransparentMaterials() =>
        LookHeld(defaultTransparentColor, defaultMirrorColor, normalLightColor, isWrong: false);

    public void SetErrorMaterials() => LookHeld(redTransparentColor, redMirrorColor, invalidLightColor, isWrong: true);

    public void SetNormalMaterials()
    {
        hasErrorMaterials = false;
        Show(isHeld: false);
        if (mirrorMesh.Exists())
            mirrorMesh.Material = mirrorMat;
        if (m_light.Exists())
            m_light.Colour = normalLightColor;
    }

    private void LookHeld(Colour colour, Colour mirror, Colour light, bool isWrong)
    {
        hasErrorMaterials = isWrong;
        Show(isHeld: true);
        if (transparentMaterial != null)
            transparentMaterial.Colour = colour;
        if (mirrorMesh.Exists() && mirrorTransparentMat != null)
        {
            mirrorTransparentMat.Colour = mirror;
            mirrorMesh.Material = mirrorTransparentMat;
        }
        if (m_light.Exists())
            m_light.Colour = light;
    }

    private void Show(bool isHeld)
    {
        if (isBook || !m_transparentObject.Exists())
            return;
        m_defaultObject?.SetActive(!isHeld);
        m_defaultObject2?.SetActive(!isHeld);
        m_transparentObject.SetActive(isHeld);
        m_transparentObject2?.SetActive(isHeld);
    }

    /// <summary>Scales it down when it is held close, in front of a wall.</summary>
    private void ShowSize(float size)
    {
        if (m_transparentObject.Exists())
            m_transparentObject.LocalScale = new Vector3(size);
        if (m_transparentObject2.Exists())
            m_transparentObject2.LocalScale = new Vector3(size);
        // At its full size, a mirror so close to the eyes would be all around them, and not seen.
        if (mirrorFigure.Exists())
            mirrorFigure.LocalScale = new Vector3(size);
        // A tablet looks the same in the hands.
        if (isTablet && m_defaultObject.Exists())
            m_defaultObject.LocalScale = new Vector3(size);
    }
}
