/*
 * Switches a door between its green and red look and records the result in isRed, which the
 * opening and closing code reads to decide whether a change is due. SetToGreenColor and
 * SetToRedColor both go through SetColour, which either toggles whole objects (skin V2) or the
 * renderers that FindRenderers has looked up. The lock beside the door is coloured separately
 * through ShowLock.
 */
namespace Velorn.Game.Devices;

/// <summary>The door's colour: green or red, on the door and its lock.</summary>
public sealed partial class PorteScript
{
    private static readonly Colour lockGreen = Colour.FromHex("90FF90")!.Value;
    private static readonly Colour lockRed = Colour.FromHex("FF4040")!.Value;

    public bool isRed;
    public bool stayGreenAtStart;
    public bool stayGreenAfterClose;

    public MeshRenderer? m_rightDoorRenderer;
    public MeshRenderer? m_leftDoorRenderer;
    public MeshRenderer? m_rightDoorRedRenderer;
    public MeshRenderer? m_leftDoorRedRenderer;

    /// <summary>For doors with two sets of renderers instead of materials.</summary>
    public SceneObject[] m_redRenderers = [];
    public SceneObject[] m_greenRenderers = [];
    public SceneObject? m_redPillars;
    public SceneObject? m_greenPillars;

    /// <summary>A lock beside the door. Its child "Icon" is the sign.</summary>
    public SceneObject? m_lock;

    /// <summary>Fired when the door turned red, and when it turned green.</summary>
    public EventList m_onLock = new();
    public EventList m_onUnlock = new();

    public void SetToGreenColor() => SetColour(red: false);

    public void SetToRedColor() => SetColour(red: true);

    /// <summary>Closed doors are red, except automatic ones.</summary>
    public void CheckDefaultColor()
    {
        // With a live trigger, a door tagged "Porte" still turns red, but one named "ShaftDoor"
        // keeps its colour, because "Shaft" in the name makes it no plain door. Without a live
        // trigger both turn red.
        var isPlainDoor = Object.Tag == "Porte" && !Object.Name.Contains("Shaft");
        if (!stayGreenAtStart && (isPlainDoor || !IsTriggerLive))
            SetToRedColor();
    }

    /// <summary>
    /// Without skin V2 and without a right panel nothing is switched and isRed keeps its value. The
    /// event fires on each call, even if the colour stays the same, so callers that want it once
    /// per change test isRed first.
    /// </summary>
    private void SetColour(bool red)
    {
        if (isSkinV2)
        {
            Show(m_redRenderers, m_redPillars, red);
            Show(m_greenRenderers, m_greenPillars, !red);
            isRed = red;
        }
        else if (m_rightDoorRenderer.Exists())
        {
            Show(m_rightDoorRenderer, !red);
            Show(m_leftDoorRenderer, !red);
            Show(m_rightDoorRedRenderer, red);
            Show(m_leftDoorRedRenderer, red);
            isRed = red;
        }
        (red ? m_onLock : m_onUnlock).Fire();
    }

    private static void Show(SceneObject[] parts, SceneObject? pillars, bool state)
    {
        foreach (var part in parts)
        {
            if (part.Exists())
                part.SetActive(state);
        }
        if (pillars.Exists())
            pillars.SetActive(state);
    }

    private static void Show(MeshRenderer? panel, bool state)
    {
        if (panel.Exists())
            panel.Enabled = state;
    }

    private void ShowLock(Colour colour)
    {
        if (!m_lock.Exists())
            return;
        m_lock.SetActive(true);
        if (m_lock.FindChild("Icon")?.Get<Sprite>() is { } icon)
            icon.Colour = colour;
    }

    /// <summary>
    /// Needs doorMesh, so FindParts must run before. Renderers that are already assigned are kept.
    /// </summary>
    private void FindRenderers()
    {
        m_rightDoorRenderer ??= Panel("porte1/droite");
        m_leftDoorRenderer ??= Panel("porte1/gauche");
        m_rightDoorRedRenderer ??= Panel("porte1/droite/droiteRed");
        m_leftDoorRedRenderer ??= Panel("porte1/gauche/gaucheRed");

        MeshRenderer? Panel(string path) => doorMesh?.FindChild(path)?.Get<MeshRenderer>();
    }
}
