namespace Velorn.Scenes.Level4;

/// <summary>A room to wait in, with benches as high as they once were.</summary>
internal static class WaitingRoom
{
    private const float Width = 12, Height = 7.5f, Length = 20;

    public static Exit Build(SceneObject level)
    {
        var room = Room.Build(level, "Waiting room", default, new(Width, Height, Length), Memory.Look, Memory.WayOut(Side.North, 0));
        room.Start(new(0, 0, 2));
        room.Shine(new(0, 4, 10), Palette.AmberLight, 3, 16, 0.5f);
        return Exit.Through(room, new(0, 0, Length));
    }
}
