namespace Velorn.Game.Player;

/// <summary>
/// How the player left the rooms he has come through. Nothing behind a checkpoint is saved, so whoever comes back at
/// one finds them like this.
/// </summary>
public sealed class RoomsBehind : Component
{
    private readonly List<EventList> rooms = [];

    public int Count => rooms.Count;

    public EventList Add()
    {
        rooms.Add(new EventList());
        return rooms[^1];
    }

    /// <summary>The first rooms, as many as lay behind.</summary>
    public void Restore(int count)
    {
        foreach (var room in rooms.Take(count))
            room.Fire();
    }
}
