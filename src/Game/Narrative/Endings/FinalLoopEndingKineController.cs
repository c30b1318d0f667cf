namespace Velorn.Game.Narrative;

/// <summary>The last box lies where it belongs: the story closes in on itself.</summary>
public sealed class FinalLoopEndingKineController : Component
{
    public KineScript? finalKineToActivate;
    public BlocScript? finalPandorasBox;

    public void Activate()
    {
        Controls.Instance?.CancelCalls(nameof(Controls.PlayPadoraBoxHint));
        finalPandorasBox?.RemoveActivationIcon();
        finalPandorasBox?.SetCanBeUsed(false);
        GameProgress.HasFinished.Value = true;
        GameProgress.HasSeenLoopEnding.Value = true;
        finalKineToActivate?.Play();
    }
}
