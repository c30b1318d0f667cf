namespace Velorn.Game.Hud;

/// <summary>Where the player chooses the taser's colours.</summary>
public sealed class TaserCustomizationPage : Component
{
    public SceneObject? holder;

    /// <summary>The page below the front-end, or none without a front-end.</summary>
    public static TaserCustomizationPage? Instance =>
        World.Current.Find("MainMenu")?.GetInChildren<TaserCustomizationPage>(includeInactive: true);

    public bool IsDisplayed() => holder.Exists() && holder.Active;
}
