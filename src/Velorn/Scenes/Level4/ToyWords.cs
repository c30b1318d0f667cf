namespace Velorn.Scenes.Level4;

/// <summary>
/// What she says about the toy, to whoever stands before it. Never after another line: a line that waits would be heard where he has gone
/// meanwhile.
/// </summary>
internal sealed class ToyWords : Component
{
    private const float Near = 2.4f;

    private DialogController words = null!;

    public static void Build(SceneObject room, Vector3 toy, string line)
    {
        var words = room.Group("Says " + line, toy).Add<DialogController>(said => (said.dialogToActivate, said.oncePerVisit) = ([line], true));
        words.Object.Add<ToyWords>(made => made.words = words);
    }

    protected override void OnFrame()
    {
        if (Speech.Instance.GoesOn || Controls.Instance is not { } player || !player.CanControlCharacter()
            || Vector3.Distance(player.Object.Position, Object.Position) > Near)
            return;
        words.Activate();
        Enabled = false;
    }
}
