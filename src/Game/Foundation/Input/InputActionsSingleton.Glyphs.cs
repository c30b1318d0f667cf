namespace Velorn.Game.Foundation;

/// <summary>Names and drawings of controls, for prompts.</summary>
public sealed partial class InputActionsSingleton
{
    private const string NotBound = "[None]";
    private const string Touched = "Tap";

    /// <summary>The name of an action's first or second binding, for the kind of device in use.</summary>
    public string GetHandleForAction(InputAction action, bool primaryBinding, bool forSprite, bool forceControllerDisplay,
        bool useSquareVersion, bool includeInvalid)
    {
        var showsKeys = IsKeyboardInUse && (IsKeyboardActive || !forceControllerDisplay);
        var binding = action.AllBindings
            .Where(one => showsKeys
                ? one.Kind is BindingKind.Key or BindingKind.Mouse && (one.IsValid || includeInvalid)
                : one.Kind == BindingKind.Device && (one.IsValid || forceControllerDisplay || includeInvalid))
            .ElementAtOrDefault(primaryBinding ? 0 : 1);

        var text = binding?.Name ?? NotBound;
        if (binding is { Kind: not BindingKind.Device } && !forSprite)
            text = GetSymbolNameForHandle(text, false);
        if (useSquareVersion && text.Contains("Space"))
            text = forSprite ? text + "_Square" : text.Replace("Space\\", "Space_Square\\");
        return IsKeyboardActive || !showsKeys ? text : Touched;
    }

    /// <summary>The drawing of what works an action, for a prompt of its own.</summary>
    public string SpriteOf(InputAction action)
    {
        var name = GetSpriteNameForHandle(GetHandleForAction(action, true, forSprite: true, false, useSquareVersion: true, false));
        return name.Contains(Touched) ? Touched : name;
    }

    /// <summary>The same as markup for a label, or the word "Tap" on a touch screen.</summary>
    public string SignOf(InputAction action)
    {
        var handle = GetHandleForAction(action, true, forSprite: false, false, useSquareVersion: true, false);
        return handle.StartsWith('/') || handle is Touched or NotBound ? handle : GetSymbolNameForHandle(handle, false);
    }

    /// <summary>Markup for a label, or the word for a tap on a touch screen.</summary>
    public string SignOrTap(InputAction action) =>
        DeviceInUse.ReplacesTouch ? SignOf(action) : Utils.GetLoc("Interaction" + DeviceInUse.TextEnding);

    /// <summary>The drawing of a key or a button, whatever is in the player's hands.</summary>
    public static string SpriteOf(Binding binding)
    {
        var family = binding.Kind == BindingKind.Device ? GlyphNames.FamilyOf(Devices.Gamepad ?? InputDevice.None) : Foundation.GlyphFamily.Keyboard;
        return GlyphNames.SpritePrefix(family) + GlyphNames.ForSprite(GlyphNames.Of(binding.Name, family), family);
    }

    public static string GetSpriteNameForHandle(string handle) => GetSymbolNameForHandle(handle, true);

    /// <summary>
    /// The drawing of a control: as markup for a label, or as the name of a sprite. A control without a drawing is
    /// spelled out.
    /// </summary>
    public static string GetSymbolNameForHandle(string handle, bool sprite)
    {
        var family = GlyphNames.IsMouseWheel(handle) ? Foundation.GlyphFamily.Keyboard : GlyphFamily();
        var name = GlyphNames.Of(handle, family);
        if (sprite)
            return GlyphNames.SpritePrefix(family) + GlyphNames.ForSprite(name, family);
        var symbol = GlyphNames.TextPrefix(family) + name;
        return HasSymbolFor(symbol) ? $"/{symbol}\\" : name;
    }

    public static bool HasSymbolFor(string symbol) => Drawings.Has(symbol);

    private static bool IsKeyboardActive => DeviceInUse.Active?.Class == DeviceClass.Keyboard;

    private static bool IsKeyboardInUse => IsKeyboardActive || !DeviceInUse.ReplacesTouch
        || (!DeviceInUse.IsAttachedController && DeviceInUse.IsKeyboard);

    private static GlyphFamily GlyphFamily()
    {
        var active = Devices.Active;
        var isKeyboard = IsKeyboardActive || active == InputDevice.None || !DeviceInUse.IsAttached
            || (DeviceInUse.IsKeyboardOrController && !DeviceInUse.ReplacesTouch);
        return isKeyboard ? Foundation.GlyphFamily.Keyboard : GlyphNames.FamilyOf(active);
    }
}
