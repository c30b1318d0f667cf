namespace Velorn.Game.Player;

/// <summary>What the player has gone through since he sat down to play, and is not told a second time.</summary>
internal sealed class Experience
{
    public static Experience Current => Profile.Current.Get<Experience>();

    /// <summary>A beam of light has burnt him.</summary>
    public bool HasMetLightShaft { get; set; }

    public bool HasSeenCrouchCard { get; set; }

    /// <summary>He knows how to use a jetpack.</summary>
    public bool HasFlown { get; set; }

    /// <summary>Spoken warnings outside the allowed area: the first eight come in order.</summary>
    public int Warnings { get; set; }

    public ColorPack.ColorPackType LastColour { get; set; } = ColorPack.ColorPackType.TOTAL_COLORS;

    /// <summary>The developer mode was on at some time in this game, so its scores don't count.</summary>
    public bool HasUsedDeveloperMode { get; set; }

    /// <summary>Health when he was last alive, for the early quick save.</summary>
    public float LastHealth { get; set; } = 100;
}
