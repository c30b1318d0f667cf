namespace Velorn.Templates;

/// <summary>
/// Speaks to whoever looks for what to do in a room, but only after more than a minute in which he has not got on: each step starts
/// the time again.
/// </summary>
internal sealed class Searching : Component
{
    private const float Patience = 75;

    private readonly EventList onSpoken = new();
    private Bounds room;
    private Func<int> steps = null!;
    private DialogController words = null!;
    private float searched;
    private int taken;

    /// <param name="steps">Counts what he has done there.</param>
    /// <param name="found">From then on there is nothing to say.</param>
    /// <returns>Fired when she speaks.</returns>
    public static EventList Build(SceneObject room, Vector3 from, Vector3 to, string line, Func<int> steps, params ReadOnlySpan<EventList> found)
    {
        var words = room.Group("Says " + line).Add<DialogController>(said => (said.dialogToActivate, said.oncePerVisit) = ([line], true));
        var search = words.Object.Add<Searching>(made => (made.room, made.steps, made.words) = (new Bounds(from, to), steps, words));
        foreach (var end in (ReadOnlySpan<EventList>)[.. found, room.LeftBehind()])
            end.Add(words.Object, nameof(SceneObject.SetActive), false).Silences(line);
        return search.onSpoken;
    }

    protected override void OnFrame()
    {
        if (Controls.Instance is not { } player || !player.CanControlCharacter() || !room.Contains(Object.ToLocal(player.Object.Position)))
            return;
        var now = steps();
        searched = now == taken ? searched + Time.Delta : 0;
        taken = now;
        if (searched < Patience)
            return;
        words.Activate();
        onSpoken.Fire();
        Enabled = false;
    }
}
