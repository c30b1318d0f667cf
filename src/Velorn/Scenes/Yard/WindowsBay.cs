/*
 * Places a window above a sill and ties both states of one pedestal to it: on breaks it, off
 * restores it.
 */
namespace Velorn.Scenes.Yard;

/// <summary>A window that a lever blows in, and puts in again.</summary>
internal sealed class WindowsBay : Bay
{
    public override void Build(SceneObject bay)
    {
        Floor(bay);
        var window = Windows.Build(bay, new(0, 0.5f, 5), new(4, 2.6f));
        // Reaches 0.2 beyond the window on both sides and ends 0.06 below it.
        bay.Block("Sill", new(-2.2f, 0, 4.8f), new(2.2f, 0.44f, 5.2f), Palette.Bone);
        var charge = Switches.Pedestal(bay, new(3, 0, 0.7f), 180);
        charge.m_onActivate.Listen(() => window.ExplosionOccured(window.Object.Position + new Vector3(0.4f, 0.8f, 3), 60));
        charge.m_onDeactivate.Listen(window.UnbreakInstant);
        Try(charge, () => window.broken);
    }
}
