namespace Velorn.Game.FrontEnd;

/// <summary>Greets those differently who have seen the story close in on itself.</summary>
public sealed class WelcomeOrWelcomeBack : Component
{
    protected override void OnEnable() => Get<LocalisedLabel>()!.Key =
        GameProgress.HasSeenLoopEnding.Value ? "WelcomeBackString" : "WelcomeString";
}
