/*
 * Shuts down the last box and its hint first, then records the story as finished and the ending as
 * seen, and only after that starts the cinematic.
 */
namespace Velorn.Game.Gadgets;

/// <summary>Plays the loop ending once the last box was placed.</summary>
public sealed class FinalLoopEndingKineController : Component
{
    public KineScript? finalKineToActivate;
    public BlocScript? finalPandorasBox;

    public void Activate()
    {
        Controls.Instance?.CancelCalls(nameof(Controls.PlayPadoraBoxHint));
        finalPandorasBox?.RemoveActivationIcon();
        finalPandorasBox?.SetCanBeUsed(false);
        StoryEnd.MarkFinished();
        GameProgress.HasSeenLoopEnding.Value = true;
        finalKineToActivate?.Play();
    }
}
