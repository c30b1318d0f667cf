namespace Velorn.Game.Player;

/// <summary>Restores the rooms before the checkpoint at which the player comes back, as they aren't saved.</summary>
public sealed class RoomsBehind : Component
{
    private readonly List<EventList> rooms = [];

    public int Count => rooms.Count;

    public EventList Add()
    {
        rooms.Add(new EventList());
        return rooms[^1];
    }

    /// <summary>Restores the first rooms, up to that number.</summary>
    public void Restore(int count)
    {
        foreach (var room in rooms.Take(count))
            room.Fire();
    }
}
