namespace Velorn.Game.Player;

using ColorPackType = ColorPack.ColorPackType;

/// <summary>The taser's colours: their look on each part, and which are unlocked.</summary>
public static partial class TaserCustomizationManager
{
    /// <summary>The parts with a colour of their own.</summary>
    public enum ColorObjectType { TASER, LASER_DEFAULT, LASER_ACTIVE, SCREEN, IMPACT, HANDS }

    /// <summary>One colour's shades.</summary>
    /// <param name="Taser">The glowing parts.</param>
    /// <param name="TaserV2">The same with the screen open; also for impacts and hands.</param>
    /// <param name="Laser">The laser line.</param>
    /// <param name="LaserActive">The laser line on a target.</param>
    /// <param name="Screen">The screen's background.</param>
    public readonly record struct Shades(Colour Taser, Colour TaserV2, Colour Laser, Colour LaserActive, Colour Screen);

    private static readonly Shades[] shades = Enum.GetValues<ColorPackType>()
        .Where(colour => colour != ColorPackType.TOTAL_COLORS).Select(Mix).ToArray();

    /// <summary>Available from the start.</summary>
    private static readonly ColorPackType[] defaultColors =
        [ColorPackType.CYAN, ColorPackType.GREEN, ColorPackType.RED, ColorPackType.BLUE, ColorPackType.WHITE, ColorPackType.BLACK];

    /// <summary>Special, but also available from the start.</summary>
    private static readonly ColorPackType[] specialColors = [ColorPackType.GOLD];

    public static Colour GetTaserColorForType(ColorObjectType _object, ColorPackType _colorType, bool _v2 = false)
    {
        var known = (uint)_colorType < shades.Length ? _colorType : ColorPackType.CYAN;
        var look = shades[(int)known];
        return _object switch
        {
            ColorObjectType.LASER_DEFAULT => look.Laser,
            ColorObjectType.LASER_ACTIVE => look.LaserActive,
            ColorObjectType.SCREEN => look.Screen,
            _ => _v2 ? look.TaserV2 : look.Taser,
        };
    }

    public static bool IsDefaultColor(ColorPackType _colorType) => defaultColors.Contains(_colorType);

    public static bool IsSpecialColor(ColorPackType _colorType) => specialColors.Contains(_colorType);

    public static bool IsCollectableColor(ColorPackType _colorType) => !IsDefaultColor(_colorType) && !IsSpecialColor(_colorType);

    /// <summary>The player can choose it.</summary>
    public static bool ColorIsUnlocked(ColorPackType _colorTypeToCheck) =>
        !IsCollectableColor(_colorTypeToCheck) || GameProgress.HasColour(_colorTypeToCheck.ToString()).Value;

    /// <summary>The chapter in which the colour can be found.</summary>
    public static string GetLocatedChapterStringForColor(ColorPackType _colorType) => _colorType switch
    {
        ColorPackType.DARK_CYAN or ColorPackType.DARK_GREEN or ColorPackType.ORANGE => Utils.GetLoc("Chapter1"),
        ColorPackType.DARK_RED or ColorPackType.DARK_BLUE or ColorPackType.DARK_YELLOW => Utils.GetLoc("Chapter2"),
        ColorPackType.YELLOW or ColorPackType.DARK_PURPLE => Utils.GetLoc("Chapter3"),
        ColorPackType.DARK_ORANGE or ColorPackType.DARK_PINK or ColorPackType.BROWN => Utils.GetLoc("Chapter4"),
        ColorPackType.PINK or ColorPackType.GRAY or ColorPackType.PURPLE => Utils.GetLoc("Chapter5"),
        _ => "a next update!",
    };

    /// <summary>The saved name of the colour for a part.</summary>
    public static Saved<string> SavedFor(ColorObjectType part) => Saved.Text(part switch
    {
        ColorObjectType.LASER_DEFAULT => "DesiredLaserColor_Normal",
        ColorObjectType.LASER_ACTIVE => "DesiredLaserColor_Active",
        ColorObjectType.SCREEN => "DesiredScreenColor_Normal",
        ColorObjectType.IMPACT => "DesiredImpactColor",
        ColorObjectType.HANDS => "DesiredHandsColor",
        _ => "DesiredTaserColor",
    });

    public static ColorPackType DefaultOf(ColorObjectType part) =>
        part == ColorObjectType.LASER_ACTIVE ? ColorPackType.GREEN : ColorPackType.CYAN;

    /// <summary>The colour for a part. Unknown names in the save are ignored.</summary>
    public static ColorPackType ChosenFor(ColorObjectType part) =>
        Enum.TryParse<ColorPackType>(SavedFor(part).Value, out var colour) && (uint)colour < shades.Length
            ? colour : DefaultOf(part);

    private static Shades Mix(ColorPackType colour)
    {
        var seen = Colour.FromHex(colour switch
        {
            ColorPackType.RED => "FF3030",
            ColorPackType.BLUE => "2F6BFF",
            ColorPackType.GOLD => "FFC23A",
            ColorPackType.WHITE => "F2F6F8",
            ColorPackType.BLACK => "1A1E22",
            ColorPackType.GREEN => "3CE070",
            ColorPackType.DARK_CYAN => "1A8494",
            ColorPackType.DARK_GREEN => "1C7A3C",
            ColorPackType.ORANGE => "FF8A24",
            ColorPackType.DARK_RED => "9C1A1E",
            ColorPackType.DARK_BLUE => "1E3A9C",
            ColorPackType.DARK_YELLOW => "A8921C",
            ColorPackType.YELLOW => "FFE83A",
            ColorPackType.DARK_PURPLE => "5A2494",
            ColorPackType.DARK_ORANGE => "B4521A",
            ColorPackType.DARK_PINK => "B02A78",
            ColorPackType.BROWN => "7A4A28",
            ColorPackType.PINK => "FF7AC4",
            ColorPackType.GRAY => "808890",
            ColorPackType.PURPLE => "A052FF",
            _ => "38D4EA",
        })!.Value;
        // The laser keeps the hue, but is bright enough even for dark colours.
        var (hue, saturation, value) = seen.ToHsv();
        var line = Colour.FromHsv(hue, saturation, MathF.Max(value, 0.45f));
        return new Shades(seen, Colour.FromHsv(hue, saturation, MathF.Min(1, value * 1.15f + 0.05f)), line,
            Colour.FromHsv(hue, saturation * 0.9f, MathF.Max(value, 0.6f)), Colour.FromHsv(hue, saturation, value * 0.32f));
    }
}
