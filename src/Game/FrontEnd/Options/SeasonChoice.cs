namespace Velorn.Game.FrontEnd;

/// <summary>Choosing a season, and what it decorates; see <see cref="Seasons"/>.</summary>
public static class SeasonChoice
{
    /// <summary>The date was checked in this run.</summary>
    public static bool WasChecked;

    /// <summary>
    /// The first start in a season's weeks begins with it, whatever was chosen before, and each new player too. Whoever then switches it
    /// off has peace until the next one.
    /// </summary>
    public static void Check()
    {
        if (WasChecked && GameProgress.Season.IsSet)
            return;
        WasChecked = true;
        if (Seasons.Present is not { } present || present == GameProgress.SeasonBegun.Value)
            return;
        GameProgress.SeasonBegun.Value = present;
        GameProgress.Season.Forget();
        Choose(Seasons.IsChristmasTime ? Seasons.Christmas : Seasons.Halloween);
    }

    /// <summary>Chooses a season by a name that contains its keyword. Locked ones are refused.</summary>
    public static void Choose(string name)
    {
        Log.Info("New Event Mode tried to be selected by user: " + name);
        if (name.Contains(Seasons.Halloween))
            Choose(Seasons.Halloween, Seasons.MayBeHalloween, InGameUIManager.NotificationType.VelornoweenIsLocked);
        else if (name.Contains("XMAS"))
            Choose(Seasons.Christmas, Seasons.MayBeChristmas, InGameUIManager.NotificationType.VelornXMASIsLocked);
        else
            Seasons.Chosen = "";
        Log.Info("New Event Mode was applied: " + Seasons.Chosen);
        Decorate();
    }

    private static void Choose(string season, bool isOpen, InGameUIManager.NotificationType refusal)
    {
        if (isOpen)
            Seasons.Chosen = season;
        else
            InGameUIManager.Instance.ShowNotification(refusal, InGameUIManager.NotificationColor.Red, 0, 5, ignoreTimeScale: true);
    }

    /// <summary>Decorates the current level for the chosen season.</summary>
    public static void Decorate()
    {
        var world = World.Current;
        if (world.Scenes.Active.Index < (int)GameScene.Level1)
            return;
        foreach (var one in world.All<EnableOnHalloweenOnly>(includeInactive: true).ToArray())
            one.RefreshHalloweenState();
        foreach (var one in world.All<EnableOnXmasOnly>(includeInactive: true).ToArray())
            one.RefreshXmasState();
        foreach (var one in world.All<SnowIfXmas>(includeInactive: true).ToArray())
            one.RefreshState();
    }
}
