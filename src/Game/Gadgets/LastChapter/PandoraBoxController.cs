/*
 * Passes the desk that the box becomes to the curtain cinematic, which can later make it usable,
 * and gives it the objects to enable.
 */
namespace Velorn.Game.Gadgets;

/// <summary>The box of the last chapter, which turns into a desk.</summary>
public sealed class PandoraBoxController : BecomesDesk
{
    public SceneObject[] objectsToEnableOnlyWithDesk = [];

    protected override string DeskName => "PupitrePandora";

    protected override string[] Words => ["PandoraTurnsConsole1", "PandoraTurnsConsole2", "PandoraTurnsConsole3"];

    protected override float FullSize => 0.5f;

    /// <summary>
    /// ObjectDropArea calls this one second after the box was accepted there.
    /// </summary>
    public override void TransformToButton()
    {
        base.TransformToButton();
        FlowerMoment.Instance?.Begin();
    }

    protected override void Connect(InterrupteurController desk)
    {
        base.Connect(desk);
        desk.objectsToEnableOnly = objectsToEnableOnlyWithDesk;
        if (openCurtainKineController.Exists())
            openCurtainKineController.pupitrePandora = desk;
    }
}
