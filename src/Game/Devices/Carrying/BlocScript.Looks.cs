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
    private Component[] outOfPicture = [];

    /// <summary>Its parts that throw shadows while it lies somewhere.</summary>
    private List<MeshRenderer>? shadowed;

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

    /// <summary>
    /// In a film the player himself is not seen, and what he carries would hang in the air. A mirror stays: it guides the light
    /// that is shown.
    /// </summary>
    internal void LeavePicture()
    {
        if (isMirror)
            return;
        ReturnToPicture();
        outOfPicture = [.. Object.GetAllInChildren<Component>().Where(part => part is MeshRenderer or Light or WorldPage && part.Enabled)];
        foreach (var part in outOfPicture)
            part.Enabled = false;
    }

    /// <summary>After the film, or when it is put down in it.</summary>
    internal void ReturnToPicture()
    {
        foreach (var part in outOfPicture.Where(part => part.Exists()))
            part.Enabled = true;
        outOfPicture = [];
    }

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
        if (isBook || isTablet || isMirror)
            CastShadow(!isHeld);
        if (isBook || !m_transparentObject.Exists())
            return;
        // A tablet is read in the hands. Only before a slot one must see that it is not in there yet.
        var isClear = isHeld && (!isTablet || m_targetPowerCore.Exists() && !IsInsertedInPowerCoreSlot());
        m_defaultObject?.SetActive(!isClear);
        m_defaultObject2?.SetActive(!isClear);
        m_transparentObject.SetActive(isClear);
        m_transparentObject2?.SetActive(isClear);
    }

    /// <summary>What looks the same in the hands throws no shadow there, as the player himself and transparent things don't.</summary>
    private void CastShadow(bool does)
    {
        shadowed ??= (m_defaultObject ?? mirrorFigure)?.GetAllInChildren<MeshRenderer>(includeInactive: true).FindAll(part => part.CastsShadows) ?? [];
        foreach (var part in shadowed)
            part.CastsShadows = does;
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
        // What one reads looks the same in the hands.
        if ((isTablet || isBook) && m_defaultObject.Exists())
            m_defaultObject.LocalScale = new Vector3(size);
    }
}
