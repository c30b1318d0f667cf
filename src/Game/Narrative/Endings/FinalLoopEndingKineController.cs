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
        VelornSave.SaveKey("Game_Finished", true, true);
        VelornSave.SaveKey("LoopEnding_Finished", true, true);
        finalKineToActivate?.Play();
    }
}
