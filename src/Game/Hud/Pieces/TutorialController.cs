using Card = Velorn.Game.Hud.InGameUIManager.Tutorials;

namespace Velorn.Game.Hud;

/// <summary>A tutorial card: what to press, and its effect.</summary>
public sealed class TutorialController : Component
{
    private const float Padding = 34;

    public Card m_type;
    public Sprite m_background = null!;
    public Label m_label = null!;

    public float Width => m_background.Width;

    public float Height => m_background.Height;

    private static PlayerActions Actions => InputActionsSingleton.Instance.playerActions;

    public bool HasText => TextKey != null;

    /// <summary>The text depends on the input device.</summary>
    private string? TextKey
    {
        get
        {
            var suffix = DeviceInUse.TextEnding;
            string[] keys = [$"{m_type}_Layer{suffix}", $"{m_type}{suffix}", $"{m_type}_Layer_Mobile"];
            return Array.Find(keys, World.Texts.Has);
        }
    }

    /// <summary>Placeholders are replaced by the signs of the bound keys.</summary>
    public void UpdateText()
    {
        if (TextKey is not { } key)
            return;
        var text = World.Texts.Get(SecondRun.KeyOf(key));
        foreach (var (i, sign) in Signs().Index())
            text = text.Replace($"{{{i}}}", sign);
        m_label.Text = text;
        m_background.Size = m_label.TextSize + new Vector2(2 * Padding, 1.4f * Padding);
        m_label.Object.LocalPosition = new Vector3((m_label.Width - m_label.TextSize.X) / 2, 0, 0);
        Object.LocalPosition = Object.LocalPosition with { X = -m_background.Width / 2 };
    }

    public void Show()
    {
        UpdateText();
        Object.Appear();
        m_label.Get<Typewriter>()?.Restart();
    }

    public void Hide()
    {
        GameProgress.HasSeenCard((int)m_type).Value = true;
        Object.Disappear();
    }

    private string[] Signs() => m_type switch
    {
        Card.TAZER => [SignOf(Actions.Aim), SignOf(Actions.Shoot)],
        Card.JUMP or Card.JETPACK => [SignOf(Actions.Jump)],
        Card.FLASHLIGHT or Card.UVFLASHLIGHT or Card.UVFLASHLIGHT2 => [SignOf(Actions.ToggleFlashlight)],
        Card.CROUCH => [SignOf(Actions.Crouch)],
        Card.Moving => [MoveSigns()],
        Card.Camera => [LookSign()],
        Card.ZERO_G_MOVEMENT => [SignOf(Actions.Crouch), SignOf(Actions.Jump)],
        Card.ZERO_G_BOOST or Card.SPRINT => [SignOf(IsKeyboard ? Actions.SprintKeyboard : Actions.Sprint)],
        Card.TIME_MANIPULATOR => [SignOf(Actions.ToggleConcentration)],
        Card.SHOW_STATS => [SignOf(Actions.ShowStats)],
        Card.UPGRADE_HEALTHBACKPACK => [SignOf(Actions.Heal)],
        Card.UPGRADE_TASERBACKPACK => [SignOf(Actions.Reload)],
        Card.DODGE => [SignOf(Actions.Dodge)],
        Card.DODGE2 => [MoveSigns()],
        Card.MIRROR_ROTATION => [SignOf(Actions.Aim), LookSign()],
        Card.SCOPE_Level2 => [SignOf(Actions.ZoomIn), SignOf(Actions.ZoomOut)],
        _ => [],
    };

    private static bool IsKeyboard => DeviceInUse.Active?.Class == DeviceClass.Keyboard;

    private static string MoveSigns() => IsKeyboard
        ? SignOf(Actions.MoveForwards) + SignOf(Actions.MoveLeft) + SignOf(Actions.MoveBackwards) + SignOf(Actions.MoveRight)
        : InputActionsSingleton.GetSymbolNameForHandle("Left Stick", false);

    private static string LookSign() => InputActionsSingleton.GetSymbolNameForHandle("Right Stick", false);

    private static string SignOf(InputAction action)
    {
        // As it is drawn on the button on the screen.
        if (DeviceInUse.IsTouch && action == Actions.Jump)
            return @"/ChevronUp\";
        var handle = InputActionsSingleton.Instance.GetHandleForAction(action, true, false, false, true, false);
        return handle.StartsWith('/') ? handle : InputActionsSingleton.GetSymbolNameForHandle(handle, false);
    }
}
