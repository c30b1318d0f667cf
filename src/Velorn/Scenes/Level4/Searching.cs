namespace Velorn.Scenes.Level4;

/// <summary>
/// Speaks to whoever looks for something in a room, but only after more than a minute in which he has not got on: turning a mirror
/// starts the time again.
/// </summary>
internal sealed class Searching : Component
{
    private const float Patience = 75;

    private Bounds room;
    private LightMirrorController[] mirrors = [];
    private DialogController words = null!;
    private float searched;
    private int turned;

    /// <param name="found">From then on there is nothing to say.</param>
    public static void Build(SceneObject room, Vector3 from, Vector3 to, LightMirrorController[] mirrors, EventList found, string line)
    {
        var words = room.Group("Says " + line).Add<DialogController>(said => (said.dialogToActivate, said.oncePerVisit) = ([line], true));
        words.Object.Add<Searching>(made => (made.room, made.mirrors, made.words) = (new Bounds(from, to), mirrors, words));
        foreach (var end in (ReadOnlySpan<EventList>)[found, room.LeftBehind()])
            end.Add(words.Object, nameof(SceneObject.SetActive), false).Silences(line);
    }

    protected override void OnFrame()
    {
        if (Controls.Instance is not { } player || !player.CanControlCharacter() || !room.Contains(Object.ToLocal(player.Object.Position)))
            return;
        var now = mirrors.Count(mirror => mirror.turnedOnce);
        searched = now == turned ? searched + Time.Delta : 0;
        turned = now;
        if (searched < Patience)
            return;
        words.Activate();
        Enabled = false;
    }
}
