namespace Velorn.Scenes;

/// <summary>
/// The place and direction of a room's exit, where the next room begins. Rooms are chained this way, so one can be resized
/// without changing the others.
/// </summary>
internal readonly record struct Exit(Vector3 At, float Yaw)
{
    /// <summary>Through a wall of the usual thickness, starting at its inner face.</summary>
    /// <param name="turn">Relative to the room's direction: 90 is to the right.</param>
    public static Exit Through(SceneObject room, Vector3 face, float turn = 0)
    {
        var (sin, cos) = MathF.SinCos(turn * Angles.ToRadians);
        var beyond = face + new Vector3(sin, 0, cos) * (2 * Wall.Thickness);
        return new Exit(room.ToWorld(beyond), Angles.ToEuler(room.Rotation).Y + turn);
    }

    /// <summary>A single frame for both rooms' walls.</summary>
    public static void Frame(SceneObject room) => Doorway.Build(room, new(0, 0, -Wall.Thickness), 0, 2 * Wall.Thickness);

    /// <summary>Saves whoever comes through that frame, while he is still in it: from there on he has this room's task. He comes back inside.</summary>
    public static CheckpointController Checkpoint(SceneObject room, string name)
    {
        var checkpoint = room.Checkpoint(name, new(-1, 0, -Wall.Thickness), new(1, 2, 1.4f));
        checkpoint.WakesAt(room, new(0, 1, 0.9f));
        return checkpoint;
    }

    /// <summary>The opening in this room's wall.</summary>
    public static Way WayIn => Way.Hole(Side.South, 0, 0, Doorway.Width, Doorway.Height);

    public static Way WayOut(Side side, float at, float bottom = 0) => Way.Hole(side, at, bottom, Doorway.Width, Doorway.Height);
}
