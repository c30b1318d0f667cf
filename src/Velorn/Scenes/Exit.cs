namespace Velorn.Scenes;

/// <summary>
/// Where a room lets one out: the next one begins there and looks that way. So the chapter hangs together like a chain,
/// and a room can grow without the others knowing.
/// </summary>
internal readonly record struct Exit(Vector3 At, float Yaw)
{
    /// <summary>Through a wall of the usual thickness into the next room's own, from the inner face of the first.</summary>
    /// <param name="turn">Against the room's own direction: 90 is to the right.</param>
    public static Exit Through(SceneObject room, Vector3 face, float turn = 0)
    {
        var (sin, cos) = MathF.SinCos(turn * Angles.ToRadians);
        var beyond = face + new Vector3(sin, 0, cos) * (2 * Wall.Thickness);
        return new Exit(room.ToWorld(beyond), Angles.ToEuler(room.Rotation).Y + turn);
    }

    /// <summary>One frame for both walls, seen from the room that is entered.</summary>
    public static void Frame(SceneObject room) => Doorway.Build(room, new(0, 0, -Wall.Thickness), 0, 2 * Wall.Thickness);

    /// <summary>The hole on this side of it.</summary>
    public static Way WayIn => Way.Hole(Side.South, 0, 0, Doorway.Width, Doorway.Height);

    public static Way WayOut(Side side, float at, float bottom = 0) => Way.Hole(side, at, bottom, Doorway.Width, Doorway.Height);
}
