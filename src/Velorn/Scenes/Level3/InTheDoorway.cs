/*
 * Adds up the frame times while the player's position is inside a box, and at 1.6 seconds
 * activates one line of dialog.
 */
namespace Velorn.Scenes.Level3;

/// <summary>Speaks to whoever stops in a doorway, but not to somebody who only passes it or stands outside.</summary>
internal sealed class InTheDoorway : Component
{
    private const float Wonders = 1.6f;

    private Bounds doorway;
    private DialogController words = null!;
    private float stands;

    public static void Build(SceneObject room, Vector3 from, Vector3 to, string line)
    {
        var words = room.Group("Says " + line).Add<DialogController>(said => (said.dialogToActivate, said.oncePerVisit) = ([line], true));
        words.Object.Add<InTheDoorway>(made => (made.doorway, made.words) = (new Bounds(from, to), words));
    }

    protected override void OnFrame()
    {
        var isThere = Controls.Instance is { } player && player.Exists() && doorway.Contains(Object.ToLocal(player.Object.Position));
        // One frame outside starts the count again: two stops of a second each do not add up.
        stands = isThere ? stands + Time.Delta : 0;
        if (stands < Wonders)
            return;
        words.Activate();
        // The count stays above the limit while he stands there, so without this each further
        // frame would activate the line again.
        Enabled = false;
    }
}
