/*
 * Keeps the level editor's settings for a switch and applies them on request or, once the spawn
 * has found the mesh, from the stored fields.
 */
namespace Velorn.Game.Devices;

/// <summary>Settings of the level editor.</summary>
public sealed partial class InterrupteurController
{
    public bool usableEditorState = true;
    public bool onlyOnceEditorState;
    public bool isOnEditorState;

    /// <summary>Sets the initial state without activating anything.</summary>
    public void SetStateFromEditor(bool usable, bool onlyOnce, bool isOn)
    {
        (usableEditorState, onlyOnceEditorState, isOnEditorState) = (usable, onlyOnce, isOn);
        usableOnce = onlyOnce;
        if (isOn != activated)
        {
            Show(isOn ? ColorState.ON : ColorState.OFF);
            activated = isOn;
        }
        SetCanBeUsed(usable);
    }

    public void OnEditorSpawn()
    {
        // Runs first because it looks up the mesh parts, which Show relies on but does not find
        // itself.
        ShowState();
        SetStateFromEditor(usableEditorState, onlyOnceEditorState, isOnEditorState);
    }
}
