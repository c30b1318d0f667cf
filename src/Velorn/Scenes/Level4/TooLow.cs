namespace Velorn.Scenes.Level4;

/// <summary>
/// On the floor the mirror is too low for the light, which must not look like a mistake: once it was put down twice beside its place, and
/// left lying for some seconds, she remembers whose hands it needs.
/// </summary>
internal sealed class TooLow : Component
{
    private const string Line = "MirrorFalls1";

    /// <summary>Seconds after which nobody is just getting it right.</summary>
    private const float Patience = 4;

    private BlocScript mirror = null!;
    private DialogController words = null!;
    private int tries;
    private float lies;

    public static void Build(SceneObject room, BlocScript mirror, EventList solved)
    {
        var words = room.Group("It is too low").Add<DialogController>(said => (said.dialogToActivate, said.oncePerVisit) = ([Line], true));
        var waits = words.Object.Add<TooLow>(made => (made.mirror, made.words) = (mirror, words));
        mirror.onDrop.Listen(waits.PutDown);
        foreach (var end in (ReadOnlySpan<EventList>)[solved, room.LeftBehind()])
            end.Add(words.Object, nameof(SceneObject.SetActive), false).Silences(Line);
    }

    private bool IsOnTheFloor => mirror is { activated: false, IsInPlace: false, IsHome: false };

    private void PutDown() => (tries, lies) = (tries + (IsOnTheFloor ? 1 : 0), 0);

    protected override void OnFrame()
    {
        if (tries < 2 || !IsOnTheFloor)
            return;
        lies += Time.Delta;
        if (lies < Patience)
            return;
        words.Activate();
        Enabled = false;
    }
}
