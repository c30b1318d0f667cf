namespace Velorn.Game.Narrative;

/// <summary>
/// Tells the player that there is a hint, once he has stood about for long. Walking around is searching, carrying and
/// pressing buttons are ideas that he is trying out: none of it is being stuck.
/// </summary>
public sealed class StuckWatch : Component
{
    /// <summary>Seconds on the spot, all together.</summary>
    private const float Patience = 70;

    /// <summary>Slower than that one does not walk.</summary>
    private const float Standing = 0.5f;

    /// <summary>Only the riddle at hand counts.</summary>
    private static StuckWatch? current;

    private float stood;

    public StuckWatch() => Enabled = false;

    public void Begin()
    {
        if (current.Exists() && current != this)
            current.Enabled = false;
        current = this;
        stood = 0;
        Enabled = true;
    }

    /// <summary>The player has used something.</summary>
    public static void SeeHimTry()
    {
        if (current.Exists())
            current.stood = 0;
    }

    protected override void OnFrame()
    {
        if (Controls.Instance is not { } player || !player.CanControlCharacter())
            return;
        if (player.playerHasBloc)
            stood = 0;
        else if (player.character.Velocity.LengthSquared() < Standing * Standing)
            stood += Time.Delta;
        if (stood < Patience)
            return;
        Enabled = false;
        player.OfferHint();
    }
}
