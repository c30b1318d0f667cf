namespace Velorn.Game.FrontEnd;

/// <summary>Greets whoever is signed in by his name, and everybody else with a wish.</summary>
public sealed class PlayerName : Component
{
    public string before = "", after = "";

    protected override void OnEnable()
    {
        var wish = World.Scenes.IsIn(GameScene.Level5) || GameProgress.HasSeenLoopEnding.Value ? "HopeStillOk" : "HopeOk";
        Get<Label>()?.Text = AchievementsController.service is { IsSignedIn: true } service ? before + service.PlayerName + after : Utils.GetLoc(wish);
        Enabled = false;
    }
}

/// <summary>Writes the name of whoever is signed in; for all others the book stays as it is.</summary>
public sealed class PlayerNameOnBook : Component
{
    public string before = "", after = "";

    protected override void OnEnable()
    {
        if (AchievementsController.service is { IsSignedIn: true } service)
            Get<Label>()?.Text = before + service.PlayerName + after;
        Enabled = false;
    }
}
