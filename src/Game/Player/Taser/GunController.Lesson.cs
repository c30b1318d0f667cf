/*
 * Moves the first lesson along as the player shoots and runs out of ammo. Shoot calls EndLesson
 * for each shot that gets fired, which drops the taser hint and hands over to the objective of the
 * first switch. The ammo half works as a chain of delayed calls, from dialog to objective. Both
 * prefer an objective from the scene and otherwise tell the task list by name.
 */
namespace Velorn.Game.Player;

/// <summary>The end of the first lesson: the clip is empty, and the player gets the objective to find one.</summary>
public sealed partial class GunController
{
    public ObjectiveController? findAmmoObjective;
    public ObjectiveController? shootFirstSwitchObjective;

    private void EndLesson(Controls player)
    {
        player.lessons.CancelCalls(nameof(Lessons.ShowTaser));
        if (player.guiController is { activeScreenLayer: "Gun" })
            CallLater(nameof(RemoveGunTutorial), 0.2f);
        var hud = InGameUIManager.Instance;
        if (!m_tutorialMode || !hud.HasActiveObjective("ShootFirsTime"))
            return;
        if (shootFirstSwitchObjective.Exists())
            shootFirstSwitchObjective.Activate();
        else
            hud.tasks.Tell("ShootFirstSwitch");
    }

    public void RemoveGunTutorial()
    {
        if (Controls.Instance is not { } player)
            return;
        player.lessons.End("Gun");
        player.lessons.CallLater(nameof(Lessons.ShowTaserButton), 1);
    }

    public void ShowAmmoObjectiveNow()
    {
        // Mobile starts the dialog at once and the objective after 2.5 seconds; elsewhere these
        // become 2.5 and 5.
        var delay = Utils.isMobilePlatform ? 0 : 2.5f;
        InGameUIManager.Instance.PlayDialog(["FindEnergy"], delay, canRepeat: true);
        CallLater(nameof(ShowObjectiveNow), delay + 2.5f);
    }

    public void ShowObjectiveNow()
    {
        if (findAmmoObjective.Exists())
            findAmmoObjective.Activate();
        else
            InGameUIManager.Instance.tasks.Tell("FindAmmo");
    }
}
