namespace Velorn.Game.Gadgets;

/// <summary>
/// Plates that write down what is played: each note hangs the last plate at its height, and all plates before it take over
/// the height of the one behind them. Once they are let down, they stay.
/// </summary>
public sealed class WrittenTune : Component
{
    /// <summary>The notes from low to high, by their letters. Each plate has a place for each of them, in this order.</summary>
    public string notes = "";

    /// <summary>From the first to the last. Behind the places for notes each has one to rest at, and one to be walked on.</summary>
    public MovingPlatformController[] plates = [];

    /// <summary>Shown on each plate while it hangs where the tune wants it.</summary>
    public SceneObject[] rightMarks = [];

    /// <summary>Phrases after which somebody has truly tried.</summary>
    public int patience = 16;

    public EventList onPatienceLost = new();
    public EventList onLetDown = new();

    /// <summary>For each plate the number of its place.</summary>
    private int[] written = [];
    private int phrases;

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
        for (var i = 0; i < written.Length; i++)
        {
            var from = i + phrase.Length;
            Send(i, from < written.Length ? written[from] : notes.IndexOf(phrase[from - written.Length]));
        }
        if (++phrases == patience)
            onPatienceLost.Fire();
    }

    /// <summary>The tune is right: the plates come down into one line.</summary>
    public void LetDown()
    {
        if (IsLetDown)
            return;
        IsLetDown = true;
        for (var i = 0; i < written.Length; i++)
            Send(i, Resting + 1);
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
        // The bridge's game knows the right place by the same name.
        rightMarks[number].SetActive(plate.currentWaypoint!.Name == BridgeMinigameController.RightPlace);
    }
}
