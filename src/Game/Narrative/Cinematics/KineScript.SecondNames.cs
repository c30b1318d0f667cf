namespace Velorn.Game.Narrative;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class KineScript
{
    public void CheckBlocSwitchsDelayed()
    {
        CancelCalls(nameof(CheckBlocSwitchs));
        CallLater(nameof(CheckBlocSwitchs), 0.1f);
    }

    public void AskForSkipFadeOut() => GUIController.Instance?.StartScreenFadeOut(8);
    public bool WasPlayedOnceThisSession() => alreadyPlayed;
    public bool WasPlayedOnceThisGame() => alreadyPlayedThisGame;
}
