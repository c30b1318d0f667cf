namespace Velorn.Game.Hud;

/// <summary>
/// A terminal with a melody on it. It hears from its page when the melody has been played, and passes that on; one that is
/// left half-way begins anew the next time.
/// </summary>
public sealed class HackingTerminal : PageConsole
{
    /// <summary>After the player has his hands free again.</summary>
    public EventList onHacked = new();

    /// <summary>The terminal's own screen in the level shows the code from then on.</summary>
    public Label? screen;
    public HackingPageController page = null!;

    public void OnLeaveButton()
    {
        if (!alreadyLeaving && !IsMoving && !page.IsSolved)
            Leave();
    }

    public void SuccessfullyHacked()
    {
        alreadyLeaving = true;
        if (screen.Exists())
            (screen.Text, screen.Colour) = (page.m_correctCombination, page.m_successColor);
        Switch?.SetUnusableMaterials();
        Move(-1);
        CallLater(nameof(End), LeavingTime);
    }

    public void End()
    {
        Finish();
        onHacked.Fire();
    }

    protected override void OnFrame()
    {
        if (InputActionsSingleton.Instance.playerActions.Cancel.WasPressed)
            OnLeaveButton();
    }
}
