namespace Velorn.Game.Gadgets;

using Kind = EndlessPart.Type;

/// <summary>
/// Runs the endless corridor. It places copies of a few rooms: a straight set, a corner, and the next set
/// behind that corner, where it appears out of sight. Rooms far behind are removed. See also
/// <c>EndlessManager.Laying.cs</c>.
/// </summary>
public sealed partial class EndlessManager : Component, IEventRound
{
    private const int FirstSetLength = 2, MostAlike = 4;

    public SceneObject? partsLibraryHolder;
    public SceneObject? dynamicPartsHolder;
    public SceneObject? startPart;
    public List<EndlessPart> allPartsLibrary = [];

    /// <summary>From the oldest to the newest.</summary>
    public List<EndlessPart> allCurrentParts = [];

    public int roomSetsSpawned;
    public int activeRoomSets;
    public int currentPartsCount;
    public int roomsPassed;
    public int totalLengthPassed;
    public int roomsEntered;
    public int totalLengthEntered;

    /// <summary>The number of rooms between two corners.</summary>
    public int currentSetLength = FirstSetLength;
    public EndlessPart? currentPlayerPart;

    private Routine? spawnRoomSetRoutine;

    protected override void OnStart() => Begin();

    protected override void OnFrame()
    {
        if (World.Input.Keyboard.WasPressed(Key.F12))
            Restart();
        if (Controls.Instance is { } player)
            Follow(player);
    }

    private void Begin()
    {
        startPart?.SetActive(true);
        allPartsLibrary = partsLibraryHolder?.GetAllInChildren<EndlessPart>(includeInactive: true) ?? [];
        foreach (var part in allPartsLibrary)
            part.Object.SetActive(false);
        // Even the first steps differ from run to run.
        SpawnNextRoom(Kind.JUMPS, EndlessPart.Difficulty.EASY, GetRandomVariantNumber(Kind.JUMPS));
        SpawnNextRoom(AnyCorner(), EndlessPart.Difficulty.EMPTY, EndlessPart.Variant.V1);
        CountSet();
        EndlessMode.Begin();
        BeginRun();
    }

    /// <summary>Starts the corridor from its beginning.</summary>
    public void Restart()
    {
        Count();
        DestroyAllRooms();
        (currentSpawnPosition, currentSpawnEuler, axisToIncrement) = (firstPlace, default, "Z");
        allCurrentParts = [];
        roomSetsSpawned = activeRoomSets = currentPartsCount = roomsPassed = totalLengthPassed = roomsEntered = totalLengthEntered = laidLength = 0;
        currentPlayerPart = null;
        currentSetLength = FirstSetLength;
        if (Controls.Instance is { } player)
            player.Object.LocalPosition = default;
        Begin();
    }

    public void SpawnRoomSet(int _length)
    {
        if (roomSetsSpawned == 2)
            startPart?.SetActive(false);
        if (roomSetsSpawned % 3 == 0)
            currentSetLength++;
        spawnRoomSetRoutine ??= StartRoutine(SpawnRoomSetRoutine(_length));
    }

    /// <summary>One room a frame, to keep frames short.</summary>
    public IEnumerator<Wait> SpawnRoomSetRoutine(int _length)
    {
        var stretch = lastStretch = ChooseStretch();
        for (var i = 0; i <= _length; i++)
        {
            // A long way takes another style before its corner too.
            if (i > 0 && i < _length && i % MostAlike == 0)
                stretch = lastStretch = ChooseStretch();
            if (i < _length)
                SpawnNextRoom(stretch.Type, stretch.Difficulty, AnyVariantOf(stretch));
            else
                SpawnNextRoom(AnyCorner(), EndlessPart.Difficulty.EMPTY, stretch.Corner);
            yield return Wait.NextFrame;
            DestroyPreviousRooms();
            yield return Wait.NextFrame;
        }
        CountSet();
        spawnRoomSetRoutine = null;
    }

    /// <summary>To the right or to the left.</summary>
    private static Kind AnyCorner() => Random.Shared.Next(2) == 0 ? Kind.TURN_RIGHT : Kind.TURN_LEFT;

    private void CountSet()
    {
        roomSetsSpawned++;
        activeRoomSets++;
    }

    public static EndlessPart.Variant GetRandomVariantNumber(Kind _type) =>
        _type == Kind.JUMPS ? (EndlessPart.Variant)Random.Shared.Next(5) : EndlessPart.Variant.V1;

    /// <summary>Removes the oldest room when it is out of sight.</summary>
    public void DestroyPreviousRooms()
    {
        if (allCurrentParts.Count > 2 * currentSetLength + 1)
            DestroyOldest();
        if (startPart is { Active: false } && allCurrentParts.Count > 0)
            allCurrentParts[0].gate?.SetActive(true);
    }

    public void DestroyAllRooms()
    {
        StopRoutine(spawnRoomSetRoutine);
        spawnRoomSetRoutine = null;
        while (allCurrentParts.Count > 0)
            DestroyOldest();
    }

    private void DestroyOldest()
    {
        allCurrentParts[0].Object.Destroy();
        allCurrentParts.RemoveAt(0);
        currentPartsCount--;
    }

    public void OnRoomEntered(EndlessPart _partEntered)
    {
        roomsEntered++;
        currentPlayerPart = _partEntered;
        totalLengthEntered += _partEntered.length;
        _partEntered.Begin();
        // Not when the player walks back into an earlier corner.
        if (!_partEntered.IsCorner || allCurrentParts.LastOrDefault() != _partEntered)
            return;
        Turn(_partEntered);
        RunFaster();
        SpawnRoomSet(currentSetLength);
    }

    public void OnRoomPassed(EndlessPart _partPassed)
    {
        roomsPassed++;
        totalLengthPassed += _partPassed.length;
        PlayOn();
    }
}
