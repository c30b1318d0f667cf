namespace Velorn.Scenes.Level4;

/// <summary>
/// On the floor the mirror is too low for the light, which must not look like a mistake: she remembers whose hands it needs, once it was left
/// lying for some seconds. On its old place it looks right, so there she says it each time, as soon as the light passes over it. Elsewhere
/// she says it once, and not before he has put it down twice.
/// </summary>
internal sealed class TooLow : Component
{
    private const string Line = "MirrorFalls1";

    /// <summary>Metres from its old place within which it counts as put there, and the seconds after which nobody is just getting it right.</summary>
    private const float Near = 1.5f, Patience = 4;

    private BlocScript mirror = null!;
    private LightMirrorController[] mirrors = [];
    private DialogController words = null!;
    private Vector3 place;
    private int tries;
    private float lies;
    private bool isLeft;

    /// <param name="mirrors">Those that lead the light over its old place, when each was turned once.</param>
    public static void Build(SceneObject room, BlocScript mirror, Vector3 place, LightMirrorController[] mirrors, EventList solved)
    {
        var words = room.Group("It is too low").Add<DialogController>(said => said.dialogToActivate = [Line]);
        var waits = words.Object.Add<TooLow>(made => (made.mirror, made.place, made.mirrors, made.words) = (mirror, place, mirrors, words));
        mirror.onDrop.Listen(waits.PutDown);
        foreach (var end in (ReadOnlySpan<EventList>)[solved, room.LeftBehind()])
            end.Add(words.Object, nameof(SceneObject.SetActive), false).Silences(Line);
    }

    private void PutDown() => (tries, lies, isLeft) = (tries + 1, 0, true);

    protected override void OnFrame()
    {
        isLeft &= !mirror.activated;
        if (!isLeft)
            return;
        var isThere = Vector3.Distance(Object.ToLocal(mirror.Object.Position) with { Y = 0 }, place) < Near;
        if (isThere ? !mirrors.All(one => one.turnedOnce) : tries < 2)
            return;
        lies += Time.Delta;
        if (lies < Patience)
            return;
        isLeft = false;
        (words.canBeRepeated, words.oncePerVisit) = (isThere, !isThere);
        words.Activate();
    }
}
