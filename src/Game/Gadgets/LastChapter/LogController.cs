namespace Velorn.Game.Gadgets;

/// <summary>The log of the last chapter, which turns into a desk.</summary>
public sealed class LogController : BecomesDesk
{
    protected override string DeskName => "PupitreLog";

    protected override string[] Words => ["LogTurnsConsole1", "LogTurnsConsole2"];

    protected override void Connect(InterrupteurController desk)
    {
        base.Connect(desk);
        if (openCurtainKineController.Exists())
            openCurtainKineController.pupitreLog = desk;
    }
}
