namespace Velorn.Game.Narrative;

/// <summary>The cinematic that opens the curtain. On its way it gives the player both desks.</summary>
public sealed class OpenCurtainKineController : Component
{
    public InterrupteurController? pupitreLog;
    public InterrupteurController? pupitrePandora;

    protected override void OnStart() => Object.SetActive(false);

    public void SetLogPupitreUsable() => pupitreLog?.IsNowUsable();

    public void SetPandoraPupitreUsable() => pupitrePandora?.IsNowUsable();
}
