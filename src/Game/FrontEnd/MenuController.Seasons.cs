namespace Velorn.Game.FrontEnd;

/// <summary>
/// Halloween and Christmas dress the levels and bring a level of their own: in their weeks of the year, and at any time for
/// whoever has found what is hidden.
/// </summary>
public sealed partial class MenuController
{
    public const string HalloweenMod = "Velornoween", XmasMod = "VelornXMAS";

    /// <summary>The season that was chosen; empty for none.</summary>
    public static string currentUserMod = "";

    /// <summary>The season of this run has begun with the calendar's.</summary>
    public static bool initialModCheckDone;

    /// <summary>The computer's calendar.</summary>
    internal static Func<DateTime> today = () => DateTime.Now;

    public static bool IsHalloweenPeriod() => today().Month is 10 or 11;

    public static bool IsXMASPeriod() => today() is { Month: 12, Day: >= 4 } or { Month: 1, Day: <= 8 };

    public static bool HalloweenUnlocked() => GameProgress.HasHalloween.Value;

    public static bool IsXMasUnlocked() => GameProgress.HasChristmas.Value;

    public static void SetHalloweenUnlocked(bool newState) => GameProgress.HasHalloween.Value = newState;

    public static void SetXMasUnlocked(bool newState) => GameProgress.HasChristmas.Value = newState;

    public static bool HalloweenModActive() => currentUserMod.Contains(HalloweenMod);

    public static bool XMASModActive() => currentUserMod.Contains("XMAS");

    public static bool IsForcedDefaultMod() => currentUserMod == "";

    public static bool ShouldDisplayHalloweenEvent() => HalloweenModActive() && (HalloweenUnlocked() || IsHalloweenPeriod());

    public static bool ShouldDisplayXMASEvent() => XMASModActive() && (IsXMasUnlocked() || IsXMASPeriod());

    /// <summary>Within a season's weeks the game starts in it, whatever was chosen last.</summary>
    private void CheckSeason()
    {
        if (initialModCheckDone)
            return;
        initialModCheckDone = true;
        if (!IsXMASPeriod() && !IsHalloweenPeriod())
            return;
        GameProgress.Season.Forget();
        SetNewUserMod(IsXMASPeriod() ? "XMAS" : HalloweenMod, true);
    }

    /// <summary>Chooses a season by a name that contains its word, or none. One that is still locked is refused.</summary>
    public void SetNewUserMod(string name, bool state)
    {
        if (!state)
            return;
        Log.Info("New Event Mode tried to be selected by user: " + name);
        if (name.Contains(HalloweenMod))
            Choose(HalloweenMod, HalloweenUnlocked() || IsHalloweenPeriod(), InGameUIManager.NotificationType.VelornoweenIsLocked);
        else if (name.Contains("XMAS"))
            Choose(XmasMod, IsXMasUnlocked() || IsXMASPeriod(), InGameUIManager.NotificationType.VelornXMASIsLocked);
        else
            currentUserMod = "";
        Log.Info("New Event Mode was applied: " + currentUserMod);
        GameProgress.Season.Value = currentUserMod;
        RefreshDesiredUserMod();
    }

    private static void Choose(string season, bool isOpen, InGameUIManager.NotificationType refusal)
    {
        if (isOpen)
            currentUserMod = season;
        else
            InGameUIManager.Instance.ShowNotification(refusal, InGameUIManager.NotificationColor.Red, 0, 5, true);
    }

    /// <summary>Dresses the level that is played for the chosen season.</summary>
    public static void RefreshDesiredUserMod()
    {
        currentUserMod = GameProgress.Season.Value;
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

    /// <summary>The events are no chapters: the story stays where it is.</summary>
    public void StartHalloweenEvent() => Launch(GameScene.Halloween);

    public void StartXmasEvent() => Launch(GameScene.Christmas);
}
