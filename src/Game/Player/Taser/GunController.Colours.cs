/*
 * Turns the player's chosen colour types into the colours of the taser, its laser, screen, shots
 * and hands. RefreshTaserColorSet reads every choice and passes it to one setter per part; each
 * setter looks up the base colour and derives paler, darker or purer shades from its hue. Black,
 * grey and white have no hue to build on, so they mostly get fixed greys or white. Some results go
 * straight to materials and lights, while others are kept in fields for the laser, the ammunition
 * bar and new marks.
 */
namespace Velorn.Game.Player;

using ColorPackType = ColorPack.ColorPackType;
using Part = TaserCustomizationManager.ColorObjectType;

/// <summary>Applies the chosen colours to all glowing parts.</summary>
public sealed partial class GunController
{
    /// <summary>The paint around them, in a dark shade of the body's colour.</summary>
    public Material? casing;

    /// <summary>The materials with the screen closed, and with it open.</summary>
    public Material? props1;
    public Material? props2;
    public Material? handsMat;

    /// <summary>The materials of a shot's glow, sparks and scorch mark.</summary>
    public Material? impactTextureMat;
    public Material? particlesHitMat;
    public Material? lightningShotMat;

    public LensFlare? gunBodyFlare2;
    public Light? gunBodyLight;

    internal Colour defaultLaserColor = Colour.White, activeLaserColor = Colour.White;
    /// <summary>
    /// The dot's colours. SetLaserColor writes each together with its line colour, so that the two
    /// match.
    /// </summary>
    internal Colour desiredLaserPointColor = Colour.White, desiredActiveLaserPointColor = Colour.White;
    internal Colour defaultScreenBGColor = Colour.Black, defaultScreenTextColor = Colour.White;

    /// <summary>For new marks.</summary>
    public Colour desiredImpactColor = Colour.White;

    public void RefreshTaserColorSet()
    {
        SetTaserColor(TaserCustomizationManager.ChosenFor(Part.TASER));
        SetLaserColor(TaserCustomizationManager.ChosenFor(Part.LASER_DEFAULT), false);
        // The active laser comes last: in the preview each call shows its own laser, so that the
        // active one remains to be seen.
        SetLaserColor(TaserCustomizationManager.ChosenFor(Part.LASER_ACTIVE), true);
        SetTaserScreenColor(TaserCustomizationManager.ChosenFor(Part.SCREEN));
        SetImpactColor(TaserCustomizationManager.ChosenFor(Part.IMPACT));
        SetHandsColor(TaserCustomizationManager.ChosenFor(Part.HANDS));
        // The preview has already updated its laser in SetLaserColor. Here the new colours are put
        // on the normal laser, even if its state hasn't changed.
        if (!isPreviewTaser)
            SetInteractionLaser(false, forceUpdate: true);
    }

    public void SetTaserColor(ColorPackType newColor)
    {
        // Without both materials nothing is coloured, not even the flares, the light and the bar.
        if (props1 == null || props2 == null)
            return;
        var closed = TaserCustomizationManager.GetTaserColorForType(Part.TASER, newColor);
        var open = TaserCustomizationManager.GetTaserColorForType(Part.TASER, newColor, true);
        (props1.Colour, props1.Emission) = (Tone(closed, newColor, 0.3f, 0.2f, 0.5f), closed);
        if (casing != null)
        {
            var (hue, saturation, value) = closed.ToHsv();
            // Brightness goes from 0.06 for black to 0.26 for a colour of full value, so the
            // casing stays dark but is never quite black.
            casing.Colour = Colour.FromHsv(hue, saturation * 0.75f, 0.06f + 0.2f * value);
        }
        (props2.Colour, props2.Emission) = (Tone(open, newColor, 0.3f, 0.4f, 0.6f), open);
        // A pale tone, so that the bar stands out. It must be set before UpdateAmmoSliderColor
        // below, which puts it on the bar if the clip isn't low.
        defaultAmmoColor = Tone(closed, newColor, 0.6f, 0.45f, 0.7f);
        foreach (var flare in (ReadOnlySpan<LensFlare?>)[gunScreenFlare, gunBodyFlare2])
        {
            if (flare != null)
                flare.Colour = open;
        }
        if (gunBodyLight != null)
            gunBodyLight.Colour = open;
        UpdateAmmoSliderColor();
    }

    public void SetLaserColor(ColorPackType newColor, bool forActive)
    {
        var line = TaserCustomizationManager.GetTaserColorForType(forActive ? Part.LASER_ACTIVE : Part.LASER_DEFAULT, newColor);
        // The dot has the line's hue at full strength. White, grey and black need their own cases:
        // without a hue they give 0, which at full saturation is red.
        var dot = newColor switch
        {
            ColorPackType.WHITE => Grey(forActive ? 1 : 0.6f),
            ColorPackType.GRAY => Grey(0.5f),
            ColorPackType.BLACK => Grey(forActive ? 0.3f : 0.2f),
            _ => Colour.FromHsv(line.ToHsv().Hue, 1, 1),
        };
        if (forActive)
            (activeLaserColor, desiredActiveLaserPointColor) = (line, dot);
        else
            (defaultLaserColor, desiredLaserPointColor) = (line, dot);
        // Only after the fields are set, as the preview is to show the new colours at once.
        if (isPreviewTaser)
            SetInteractionLaser(forActive, forceUpdate: true);
    }

    public void SetTaserScreenColor(ColorPackType newScreenColorNormal)
    {
        defaultScreenBGColor = TaserCustomizationManager.GetTaserColorForType(Part.SCREEN, newScreenColorNormal);
        // White text with a tint of the background's hue; a background without hue gives pure
        // white. Passing WHITE avoids the cases for black and grey, so the last two numbers play
        // no part.
        defaultScreenTextColor = Tone(defaultScreenBGColor, ColorPackType.WHITE, 0.27f, 1, 1);
        ColourScreen();
    }

    public void SetImpactColor(ColorPackType newColorType)
    {
        var chosen = TaserCustomizationManager.GetTaserColorForType(Part.IMPACT, newColorType, true);
        // Grey and black get fixed values here, whatever the table gives for them.
        desiredImpactColor = newColorType switch
        {
            ColorPackType.GRAY => Grey(0.5f),
            ColorPackType.BLACK => Grey(0.2f),
            _ => chosen,
        };
        Paint(particlesHitMat, desiredImpactColor);
        // The glow is a pale tint and turns black for BLACK, while the bolt below has full
        // saturation and keeps a grey of 0.2, so that it can still be seen.
        Paint(impactTextureMat, Glow(0.4f, 0));
        var bolt = Glow(1, 0.2f);
        Paint(lightningShotMat, bolt);
        if (lightning != null)
            lightning.StartColour = lightning.EndColour = bolt;
        impact?.SetColor(desiredImpactColor);

        // Unlike other parts, these also keep the hue of red, which is 0.
        Colour Glow(float saturation, float black) => newColorType switch
        {
            ColorPackType.WHITE => Colour.White,
            ColorPackType.BLACK => Grey(black),
            ColorPackType.GRAY => Grey(0.5f),
            _ => Colour.FromHsv(chosen.ToHsv().Hue, saturation, 1),
        };

        static void Paint(Material? material, Colour colour)
        {
            if (material != null)
                material.Colour = material.Emission = colour;
        }
    }

    public void SetHandsColor(ColorPackType newColor)
    {
        if (handsMat == null)
            return;
        // The surface gets a pale tone and the emission the chosen colour itself. For BLACK the
        // surface is a grey of 0.4, for GRAY one of 0.6.
        var chosen = TaserCustomizationManager.GetTaserColorForType(Part.HANDS, newColor, true);
        (handsMat.Colour, handsMat.Emission) = (Tone(chosen, newColor, 0.22f, 0.4f, 0.6f), chosen);
    }

    private void ColourScreen()
    {
        if (tazerScreenSprite != null)
            tazerScreenSprite.Colour = defaultScreenBGColor;
        if (tazerScreenText != null)
            tazerScreenText.Colour = defaultScreenTextColor;
        if (tazerScreenIcon != null)
            tazerScreenIcon.Colour = defaultScreenTextColor;
    }

    /// <summary>A bright tone of the colour with the given saturation. Black and grey become greys.</summary>
    private static Colour Tone(Colour colour, ColorPackType type, float saturation, float black, float gray)
    {
        // Hue 0 stands for a colour without hue and gives white: saturation 0 at value 1. A red of
        // exactly hue 0 turns white, too.
        var hue = colour.ToHsv().Hue;
        return type switch
        {
            ColorPackType.BLACK => Grey(black),
            ColorPackType.GRAY => Grey(gray),
            _ => Colour.FromHsv(hue, hue > 0 ? saturation : 0, 1),
        };
    }

    private static Colour Grey(float value) => new(value, value, value);
}
