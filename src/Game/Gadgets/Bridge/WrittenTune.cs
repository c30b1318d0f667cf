namespace Velorn.Game.Gadgets;

/// <summary>
/// Plates that display the notes played last: each new note sets the last plate's height, and the others take over
/// the height of their successor. A phrase is added note by note. When lowered, the plates stay where they are.
/// </summary>
public sealed class WrittenTune : Component
{
    /// <summary>The notes from low to high, as letters. Each plate has a node for each note, in this order.</summary>
    public string notes = "";

    /// <summary>From first to last. After the nodes for notes, each has one for its initial position and one for the finished bridge.</summary>
    public MovingPlatformController[] plates = [];

    /// <summary>The tune to play, one note for each plate.</summary>
    public string tune = "";

    /// <summary>One mark for each note of the tune; as many are visible as are correct.</summary>
    public SceneObject[] rightMarks = [];

    /// <summary>One mark on each plate, visible while it shows a note of the last phrase.</summary>
    public SceneObject[] newMarks = [];

    /// <summary>Seconds between the notes of a phrase.</summary>
    public float beat = 0.42f;

    /// <summary>After this many phrases, the player gets a hint.</summary>
    public int phrasesBeforeHint = 16;

    public EventList onHintNeeded = new();
    public EventList onLowered = new();

    /// <summary>The current node of each plate.</summary>
    private int[] written = [];
    private int phrases, fresh;
    private string coming = "";

    private int Resting => notes.Length;

    public bool IsLowered { get; private set; }

    protected override void OnCreate()
    {
        written = new int[plates.Length];
        Array.Fill(written, Resting);
    }

    /// <summary>Adds a phrase to the notes played before.</summary>
    public void Write(string phrase)
    {
        if (IsLowered)
            return;
        // Adds the pending notes of the previous phrase first.
        while (coming.Length > 0)
            WriteNext();
        (coming, fresh) = (phrase, 0);
        WriteNext();
        if (++phrases == phrasesBeforeHint)
            onHintNeeded.Fire();
    }

    internal void WriteNext()
    {
        CancelCalls(nameof(WriteNext));
        if (IsLowered || coming.Length == 0)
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

    /// <summary>The number of last notes that match the beginning of the tune.</summary>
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

    /// <summary>The tune is right: lowers the plates to form a bridge.</summary>
    public void Lower()
    {
        if (IsLowered)
            return;
        IsLowered = true;
        for (var i = 0; i < written.Length; i++)
            Send(i, Resting + 1);
        ShowMarks(rightMarks.Length, 0);
        onLowered.Fire();
    }

    /// <summary>Sets the finished bridge without an animation.</summary>
    public void SetLowered()
    {
        Lower();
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
