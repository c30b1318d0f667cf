namespace Velorn.Game.Gadgets;

/// <summary>
/// Plates that write down what is played: each note hangs the last plate at its height, and all plates before it take over
/// the height of the one behind them. A phrase comes in note by note, as it sounds. Once they are let down, they stay.
/// </summary>
public sealed class WrittenTune : Component
{
    /// <summary>The notes from low to high, by their letters. Each plate has a place for each of them, in this order.</summary>
    public string notes = "";

    /// <summary>From the first to the last. Behind the places for notes each has one to rest at, and one to be walked on.</summary>
    public MovingPlatformController[] plates = [];

    /// <summary>What they shall write, a note for each plate.</summary>
    public string tune = "";

    /// <summary>One for each note of the tune. So many are shown, from the first on, as of its beginning were played last.</summary>
    public SceneObject[] rightMarks = [];

    /// <summary>One on each plate, shown while it holds a note of the last phrase.</summary>
    public SceneObject[] newMarks = [];

    /// <summary>Seconds from one note of a phrase to the next.</summary>
    public float beat = 0.42f;

    /// <summary>Phrases after which somebody has truly tried.</summary>
    public int patience = 16;

    public EventList onPatienceLost = new();
    public EventList onLetDown = new();

    /// <summary>For each plate the number of its place.</summary>
    private int[] written = [];
    private int phrases, fresh;
    private string coming = "";

    private int Resting => notes.Length;

    public bool IsLetDown { get; private set; }

    protected override void OnCreate()
    {
        written = new int[plates.Length];
        Array.Fill(written, Resting);
    }

    /// <summary>Writes notes behind all that was played before.</summary>
    public void Write(string phrase)
    {
        if (IsLetDown)
            return;
        // Whatever is still on its way comes first.
        while (coming.Length > 0)
            WriteNext();
        (coming, fresh) = (phrase, 0);
        WriteNext();
        if (++phrases == patience)
            onPatienceLost.Fire();
    }

    internal void WriteNext()
    {
        CancelCalls(nameof(WriteNext));
        if (IsLetDown || coming.Length == 0)
            return;
        for (var i = 1; i < written.Length; i++)
            Send(i - 1, written[i]);
        Send(written.Length - 1, notes.IndexOf(coming[0]));
        coming = coming[1..];
        fresh++;
        ShowMarks(Known, fresh);
        if (coming.Length > 0)
            CallLater(nameof(WriteNext), beat);
    }

    /// <summary>How many of the last notes make the beginning of the tune.</summary>
    private int Known
    {
        get
        {
            var count = Math.Min(tune.Length, written.Length);
            while (count > 0 && !tune.AsSpan(0, count).SequenceEqual(Last(count)))
                count--;
            return count;

            string Last(int count) => string.Concat(written[^count..].Select(place => place < notes.Length ? notes[place] : ' '));
        }
    }

    private void ShowMarks(int right, int arrived)
    {
        for (var i = 0; i < rightMarks.Length; i++)
            rightMarks[i].SetActive(i < right);
        for (var i = 0; i < newMarks.Length; i++)
            newMarks[i].SetActive(i >= newMarks.Length - arrived);
    }

    /// <summary>The tune is right: the plates come down into one line.</summary>
    public void LetDown()
    {
        if (IsLetDown)
            return;
        IsLetDown = true;
        for (var i = 0; i < written.Length; i++)
            Send(i, Resting + 1);
        ShowMarks(rightMarks.Length, 0);
        onLetDown.Fire();
    }

    /// <summary>The same long ago: they lie there already.</summary>
    public void LieDown()
    {
        LetDown();
        foreach (var plate in plates)
            plate.Object.Position = plate.currentWaypoint!.Position;
    }

    private void Send(int number, int place)
    {
        written[number] = place;
        var plate = plates[number];
        plate.SetWaypointIndex(place);
        plate.SetCurrentWaypointFromIndex();
        plate.ActivateIfNotActivated();
    }
}
