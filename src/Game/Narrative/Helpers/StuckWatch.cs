namespace Velorn.Game.Narrative;

/// <summary>
/// Tells the player that there is a hint, once he has stood about for long, or failed several times at the same riddle.
/// Walking around is searching, carrying and pressing buttons are ideas that he is trying out: none of it is being stuck.
/// </summary>
public sealed class StuckWatch : Component
{
    /// <summary>Seconds on the spot, all together.</summary>
    private const float Patience = 70;

    /// <summary>So many attempts that came to nothing are enough.</summary>
    private const int Tries = 4;

    /// <summary>Seconds for one attempt: what goes wrong within them went wrong together.</summary>
    private const float Attempt = 6;

    /// <summary>Slower than that one does not walk.</summary>
    private const float Standing = 0.5f;

    /// <summary>Only the riddle at hand counts.</summary>
    private static StuckWatch? current;

    /// <summary>Which one that is, how far he has got with it, and how often he has failed there. It outlasts a death.</summary>
    private static (string Riddle, int Step) hurdle = ("", 0);
    private static int failures;

    private float stood, sinceFailure;

    /// <summary>Whether no other riddle has come up since.</summary>
    public bool IsAtHand => current == this;

    /// <summary>Called when he wakes from a death in the middle of this riddle, with how far he had got.</summary>
    public Action<int>? Resumes { get; set; }

    /// <param name="step">How many parts of the riddle are done.</param>
    public void Begin(int step = 0)
    {
        if (current.Exists() && current != this)
            current.Enabled = false;
        current = this;
        if (hurdle != (Object.Path, step))
            (hurdle, failures) = ((Object.Path, step), 0);
        (stood, sinceFailure) = (0, Attempt);
        Enabled = true;
    }

    /// <summary>The riddle is solved.</summary>
    public void End()
    {
        Enabled = false;
        if (hurdle.Riddle == Object.Path)
            (hurdle, failures) = (("", 0), 0);
    }

    /// <summary>The player has used something.</summary>
    public static void SeeHimTry()
    {
        if (current.Exists())
            current.stood = 0;
    }

    /// <summary>Something has come to nothing: he died, lost a cube, was too late, or gave a wrong answer.</summary>
    public static void SeeHimFail()
    {
        if (!current.Exists() || !current.Enabled || current.sinceFailure < Attempt)
            return;
        current.sinceFailure = 0;
        failures++;
    }

    /// <summary>He has read a hint, and tries again with it.</summary>
    public static void SeeHimLearn() => failures = 0;

    protected override void OnFrame()
    {
        if (Controls.Instance is not { } player || !player.CanControlCharacter())
            return;
        if (current != this)
        {
            Enabled = false;
            if (player.WokeFromDeath && hurdle.Riddle == Object.Path)
                Resumes?.Invoke(hurdle.Step);
            return;
        }
        sinceFailure += Time.Delta;
        if (player.playerHasBloc)
            stood = 0;
        else if (player.character.Velocity.LengthSquared() < Standing * Standing)
            stood += Time.Delta;
        if (stood < Patience && failures < Tries)
            return;
        Enabled = false;
        player.OfferHint();
    }
}
