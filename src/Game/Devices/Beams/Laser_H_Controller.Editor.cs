/*
 * Applies the level editor's settings to a laser by writing them into the fields that its cycle
 * and damage use, then switching it off and, if it is active, on again.
 */
namespace Velorn.Game.Devices;

/// <summary>Settings of the level editor.</summary>
public sealed partial class Laser_H_Controller
{
    public bool activeEditorState = true;
    public bool constantEditorState = true;

    public void OnEditorSpawn() =>
        SetStateFromEditor(activeEditorState, constantEditorState, onDuration, offDuration, laserHitDamage);

    public void OnStartLevelEditorPreview()
    {
        SwitchOn();
        // Comes after switching on, because Spin(true) would enable the rotation again.
        if (rotateCom != null)
            rotateCom.Enabled = false;
    }

    public void SetStateFromEditor(bool _newActiveState, bool _newConstantState, float _timeOn, float _timeOff, float _damageValue)
    {
        activeEditorState = _newActiveState;
        constantEditorState = constant = _newConstantState;
        laserHitDamage = _damageValue;
        // A constant laser keeps its old durations. Otherwise, zero or less becomes 1, so no phase
        // is empty: 0 and 2.5 give 1 and 2.5.
        if (!constant)
            (onDuration, offDuration) = (_timeOn > 0 ? _timeOn : 1, _timeOff > 0 ? _timeOff : 1);
        // Restart it, so that the cycle begins anew.
        SwitchOff();
        if (_newActiveState)
            SwitchOn();
    }
}
