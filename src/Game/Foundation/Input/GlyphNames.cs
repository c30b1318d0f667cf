/*
 * Finds the drawing for a control in two steps: FamilyOf picks a style from the device, then Of
 * turns the control's handle into a name in that style. Signs in a text combine that name with
 * TextPrefix; sprites pass it through ForSprite first and use SpritePrefix. The name given to
 * ForSprite should come from Of with the same family, because the PlayStation stick buttons are
 * already shortened there.
 */
namespace Velorn.Game.Foundation;

/// <summary>The style of the button drawings.</summary>
internal enum GlyphFamily { Keyboard, Xbox360, XboxOne, PlayStation, Steam }

/// <summary>Turns the name of a control into the name of its drawing.</summary>
internal static class GlyphNames
{
    /// <summary>
    /// The reported style wins, and the device's name is searched only when the style is none of
    /// those listed. Neither way yields Keyboard, so a caller has to choose that family itself.
    /// </summary>
    public static GlyphFamily FamilyOf(InputDevice device) => device.Style switch
    {
        DeviceStyle.XboxOne => GlyphFamily.XboxOne,
        DeviceStyle.PlayStation2 or DeviceStyle.PlayStation3 or DeviceStyle.PlayStation4 or DeviceStyle.PlayStation5 =>
            GlyphFamily.PlayStation,
        DeviceStyle.Steam => GlyphFamily.Steam,
        _ => FamilyOf(device.Name),
    };

    /// <summary>Drawn as a mouse, whatever device the prompts are for.</summary>
    public static bool IsMouseWheel(string handle) => handle.Contains("ScrollWheel");

    public static string TextPrefix(GlyphFamily family) => family switch
    {
        GlyphFamily.Keyboard => "Keyboard_",
        GlyphFamily.Xbox360 => "x360_",
        _ => SpritePrefix(family),
    };

    public static string SpritePrefix(GlyphFamily family) => family switch
    {
        GlyphFamily.Keyboard => "Keyboard_Black_",
        GlyphFamily.XboxOne => "XboxOne_",
        GlyphFamily.PlayStation => "PS4_",
        GlyphFamily.Steam => "Steam_",
        _ => "360_",
    };

    public static string Of(string handle, GlyphFamily family)
    {
        // The first three handles must match exactly; the mouse buttons match anywhere in the
        // handle. "Left Stick Button" passes unchanged, since it does not contain "LeftButton" in
        // one piece.
        var name = handle switch
        {
            "space" => "Space",
            "Control" => "Left Control",
            "Shift" => "Left Shift",
            _ when handle.Contains("LeftButton") => handle.Replace("LeftButton", "Left Click"),
            _ when handle.Contains("RightButton") => handle.Replace("RightButton", "Right Click"),
            _ when handle.Contains("MiddleButton") => handle.Replace("MiddleButton", "Middle"),
            _ => handle,
        };
        if (family != GlyphFamily.PlayStation)
            return name;
        return ReplaceFirstOf(name,
            ("Left Stick Button", "L3"), ("Right Stick Button", "R3"), ("TouchPad Button", "Touch_Pad"));
    }

    /// <summary>Sprites have shorter names for some controls than the signs in a text.</summary>
    public static string ForSprite(string name, GlyphFamily family) => family == GlyphFamily.PlayStation
        ? name switch
        {
            _ when name.Contains("DPad ") => name.Replace("DPad ", "Dpad_"),
            _ when name.Contains("Left Trigger") => "L2",
            _ when name.Contains("Right Trigger") => "R2",
            _ when name.Contains("Left Bumper") => "L1_Square",
            _ when name.Contains("Right Bumper") => "R1_Square",
            _ when name.Contains("TouchPad") => "Touch_Pad",
            _ => name,
        }
        : ReplaceFirstOf(name,
            ("Left Stick Button", "L3"), ("Right Stick Button", "R3"), ("DPad ", "Dpad_"),
            ("Left Trigger", "LT"), ("Right Trigger", "RT"), ("Left Bumper", "LB_Square"), ("Right Bumper", "RB_Square"));

    /// <summary>
    /// The search respects case and the first match wins; a name that matches nothing counts as
    /// Xbox360.
    /// </summary>
    private static GlyphFamily FamilyOf(string name) => name switch
    {
        _ when name.Contains("One") => GlyphFamily.XboxOne,
        _ when name.Contains("PS4") || name.Contains("Sony") || name.Contains("Dualshock") || name.Contains("PlayStation") =>
            GlyphFamily.PlayStation,
        _ when name.Contains("Steam") => GlyphFamily.Steam,
        _ => GlyphFamily.Xbox360,
    };

    /// <summary>
    /// Applies only the first rule that matches and keeps the rest of the name: "DPad Left" becomes
    /// "Dpad_Left" under the rule for "DPad ".
    /// </summary>
    private static string ReplaceFirstOf(string name, params (string Part, string Replacement)[] rules)
    {
        foreach (var (part, replacement) in rules)
        {
            if (name.Contains(part))
                return name.Replace(part, replacement);
        }
        return name;
    }
}
