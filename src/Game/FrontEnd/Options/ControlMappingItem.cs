using Fault = Velorn.Game.Foundation.RemappableControls.Fault;

namespace Velorn.Game.FrontEnd;

/// <summary>One row of the controls list: an action with its two slots.</summary>
public sealed class ControlMappingItem : Component
{
    private const float SlotHeight = 52;

    private static readonly Vector2 slotSize = new(150, SlotHeight);

    private ControlsMappingWindow window = null!;
    private Label playerActionLabel = null!;
    private Slot primary = null!, secondary = null!;

    public InputAction associatedPlayerAction { get; private set; } = null!;

    private sealed record Slot(Button Button, Sprite Sign, Sprite Nothing);

    public static void Build(SceneObject list, InputAction action, ControlsMappingWindow window)
    {
        var plate = list.AddSprite(action.Name, "Button", OptionRow.Size, Theme.Button).Object;
        plate.Add<ControlMappingItem>(item =>
        {
            (item.window, item.associatedPlayerAction) = (window, action);
            var text = "Action_" + action.Name;
            item.playerActionLabel = plate.AddLabel("Label", "", new Vector2(350, OptionRow.Size.Y), new Vector2(24 + 175 - OptionRow.Size.X / 2, 0), TextAlignment.Left);
            (item.playerActionLabel.FontSize, item.playerActionLabel.Overflow) = (Theme.SmallSize + 4, TextOverflow.Shrink);
            item.playerActionLabel.Reading(text);
            item.primary = item.AddSlot("Primary", OptionRow.Size.X / 2 - 1.5f * slotSize.X - Theme.Gap);
            item.secondary = item.AddSlot("Secondary", OptionRow.Size.X / 2 - slotSize.X / 2 - Theme.Gap / 2);
        });
        plate.Add<OptionRow>(row => row.Show(plate.Get<ControlMappingItem>()!.Refresh));
    }

    public SceneObject GetButton(bool isPrimary) => (isPrimary ? primary : secondary).Button.Object;

    /// <summary>Shows the bound controls and any conflict.</summary>
    public void Refresh()
    {
        var fault = RemappableControls.FaultOf(associatedPlayerAction, ControlsMappingWindow.m_currentEnv);
        playerActionLabel.Colour = fault == Fault.None ? Theme.Bone : Theme.Vermilion;
        Show(primary, isPrimary: true, fault.HasFlag(Fault.Primary));
        Show(secondary, isPrimary: false, fault.HasFlag(Fault.Secondary));
    }

    private void Show(Slot slot, bool isPrimary, bool isWrong)
    {
        var binding = RemappableControls.Slot(associatedPlayerAction, ControlsMappingWindow.m_currentEnv, isPrimary);
        slot.Sign.Name = binding is { IsValid: true } ? InputActionsSingleton.SpriteOf(binding) : "";
        slot.Nothing.Enabled = slot.Sign.Name == "";
        slot.Button.NormalColour = isWrong ? Theme.Vermilion : Theme.Deep;
    }

    private Slot AddSlot(string name, float x)
    {
        var button = Object.AddButton(name, "", slotSize, new Vector2(x, 0));
        var nothing = button.Object.AddSprite("Nothing", "Track", new Vector2(22, 4), Theme.Dust);
        var sign = button.Object.AddSprite("Sign", "", new Vector2(slotSize.X - 2 * Theme.Gap, SlotHeight - 12), Theme.Bone);
        // Only for the button's sounds.
        button.Object.Add<ButtonController>();
        button.Clicked.Listen(() => window.OnRemapRequest(this, isPrimary: name == "Primary"));
        return new Slot(button, sign, nothing);
    }
}
