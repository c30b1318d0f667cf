namespace Velorn.Game.Gadgets;

/// <summary>The cinematic that opens the curtain. It makes both desks usable.</summary>
public sealed class OpenCurtainKineController : Component
{
    public InterrupteurController? pupitreLog;
    public InterrupteurController? pupitrePandora;

    protected override void OnStart() => Object.SetActive(false);

    public void SetLogPupitreUsable() => pupitreLog?.IsNowUsable();

    public void SetPandoraPupitreUsable() => pupitrePandora?.IsNowUsable();
}
