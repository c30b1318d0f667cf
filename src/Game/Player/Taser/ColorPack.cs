/*
 * Shows a taser colour lying in a level and hands it over when the player touches it. OnEnable
 * decides by IsUnlocked: an unlocked colour is hidden, any other is shown and tinted.
 * CollidedWithPlayer records the find through Finds and then hides the pack with Deactivate, and
 * both ways of showing and hiding end in SetPresent.
 */
namespace Velorn.Game.Player;

/// <summary>A taser colour to pick up, once a game.</summary>
public sealed class ColorPack : Pickup
{
    /// <summary>The names are part of the save's keys.</summary>
    public enum ColorPackType
    {
        RED, BLUE, GOLD, WHITE, BLACK, CYAN, GREEN, DARK_CYAN, DARK_GREEN, ORANGE, DARK_RED, DARK_BLUE, DARK_YELLOW,
        /// <summary>
        /// RED to PURPLE are 0 to 20, so TOTAL_COLORS is 21, the number of colours, as long as it
        /// stays last.
        /// </summary>
        YELLOW, DARK_PURPLE, DARK_ORANGE, DARK_PINK, BROWN, PINK, GRAY, PURPLE, TOTAL_COLORS,
    }

    public ColorPackType colorType;

    /// <summary>The model. Light and flare are separate.</summary>
    public SceneObject? mesh;

    /// <summary>The glowing part's own material.</summary>
    public Material? emissiveMat;

    public bool IsUnlocked => TaserCustomizationManager.ColorIsUnlocked(colorType);

    protected override void OnCreate() => mesh ??= Object.FindChild("Mesh");

    protected override void OnEnable()
    {
        if (IsUnlocked)
        {
            Deactivate();
            return;
        }
        Activate();
        SetupColor();
    }

    protected override void OnDisable() => Impact.RemoveFrom(Object);

    public void CollidedWithPlayer()
    {
        // While currentState is false, a touch does nothing, so it records no find.
        if (!currentState)
            return;
        Finds.Take(colorType, World.Scenes.Active().Number.ToString());
        Deactivate();
    }

    public void Activate()
    {
        Object.SetActive(true);
        SetPresent(true);
    }

    public void Deactivate()
    {
        Impact.RemoveFrom(Object);
        SetPresent(false);
    }

    public void SetupColor()
    {
        var colour = TaserCustomizationManager.GetTaserColorForType(TaserCustomizationManager.ColorObjectType.TASER, colorType);
        if (emissiveMat != null)
            emissiveMat.Colour = emissiveMat.Emission = colour;
        if (m_light != null)
            m_light.Colour = colour;
        if (m_flare != null)
            m_flare.Colour = colour;
    }

    private void SetPresent(bool state)
    {
        // The model is switched here, the rest by the overload that takes isLit.
        mesh?.SetActive(state);
        SetPresent(state, isLit: true);
    }
}
