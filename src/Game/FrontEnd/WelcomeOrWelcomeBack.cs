namespace Velorn.Game.FrontEnd;

/// <summary>Another greeting for players who have seen the loop ending.</summary>
public sealed class WelcomeOrWelcomeBack : Component
{
    protected override void OnEnable() => Get<LocalisedLabel>()!.Key =
        GameProgress.HasSeenLoopEnding.Value ? "WelcomeBackString" : "WelcomeString";
}
