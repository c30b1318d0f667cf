/*
 * Reads out the lamp's state and puts it back. SetupFromSave goes from the set-up flag to the
 * switch state, then the models, then the colour, as each step may overwrite what the one before
 * has set.
 */
namespace Velorn.Game.Devices;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class RealtimeCeilingLight
{
    /// <summary>A restored lamp gets its colour back too.</summary>
    public bool saveColor = true;

    public Colour GetCurrentLightColor() => m_light.Exists() ? m_light.Colour : m_defaultColor;
    public bool GetCurrentState() => active;
    public bool OffMatIsSet() => offMaterialIsSet;
    public bool GetFirstStart() => !isSetUp;

    public void RetrieveDefaultColor()
    {
        if (m_defaultColor == default)
            m_defaultColor = GetCurrentLightColor();
    }

    /// <param name="firstStartState">It was not seen yet.</param>
    public void SetupFromSave(bool activeState, bool offMatIsSet, string colorType, Colour colorToRestore, bool firstStartState)
    {
        // If the lamp was not seen yet, SetLightState runs SetUp first, which applies
        // stateAtStart, and then puts the saved state over it. Otherwise SetUp returns at once.
        isSetUp = !firstStartState;
        SetLightState(activeState, force: true);
        // SetLightState has chosen the models by the state, but the saved look may differ from it.
        ShowLook(isBakedOnly || !offMatIsSet);
        if (!saveColor)
            return;
        if (colorType != currentColor.ToString())
        {
            switch (colorType)
            {
                case nameof(LightColor.RED):
                    SetLightToRed();
                    break;
                case nameof(LightColor.GREEN):
                    SetLightToGreen();
                    break;
                case nameof(LightColor.DEFAULT):
                    SetLightToDefault();
                    break;
            }
        }
        // White counts as nothing to restore. Another colour replaces that of the named preset,
        // while currentColor keeps the name.
        if (colorToRestore != Colour.White)
            SetLightColor(colorToRestore);
    }
}
