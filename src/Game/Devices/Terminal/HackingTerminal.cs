namespace Velorn.Game.Devices;

/// <summary>
/// A terminal with a melody puzzle. It fires its event when its page reports the solution. Leaving the page early resets
/// it.
/// </summary>
public sealed class HackingTerminal : PageConsole
{
    /// <summary>Fired once the player can move again.</summary>
    public EventList onHacked = new();

    /// <summary>The screen in the level, which then shows the code.</summary>
    public Label? screen;
    public HackingPageController page = null!;

    public bool IsHacked { get; private set; }

    public void OnLeaveButton()
    {
        if (alreadyLeaving || IsMoving)
            return;
        // Whoever does not wait for the end of the melody has solved it all the same.
        if (page.IsSolved)
            page.OnWin();
        else
            Leave();
    }

    public void SuccessfullyHacked()
    {
        alreadyLeaving = true;
        ShowHacked();
        Move(-1);
        CallLater(nameof(End), LeavingTime);
    }

    /// <summary>As it is after it was hacked, with what it opens.</summary>
    public void LeaveHacked()
    {
        ShowHacked();
        Switch?.IsNowUnusable();
        ActivateTargets();
        Remove();
    }

    private void ShowHacked()
    {
        IsHacked = true;
        if (screen.Exists())
            (screen.Text, screen.Colour) = (page.m_correctCombination, page.m_successColor);
        Switch?.SetUnusableMaterials();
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
