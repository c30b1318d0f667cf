namespace Velorn.Game.Settings;

/// <summary>Where keys and buttons are given to actions.</summary>
public sealed class ControlsMappingWindow : Component
{
    public enum RemappingEnvironment { CONTROLLER, KEYBOARD_MOUSE }

    public static RemappingEnvironment m_currentEnv;
}
