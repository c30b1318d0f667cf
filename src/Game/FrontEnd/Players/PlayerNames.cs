namespace Velorn.Game.FrontEnd;

/// <summary>Greets a signed-in player by name; otherwise shows a general text.</summary>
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

/// <summary>Shows a signed-in player's name; otherwise the text stays.</summary>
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
