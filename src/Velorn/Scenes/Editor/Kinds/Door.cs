using Option = Velorn.Game.Editor.ConnectionOptions.ConnectionOption;

namespace Velorn.Scenes.Editor.Kinds;

/// <summary>A wall with a door, which opens automatically by default.</summary>
internal static class Door
{
    public static readonly Placeable Kind = new("Door_0.5x4x4", Family.Door, BuildToolsController.ObjectCategory.Activables, new(Walls.Thin, Walls.Height, Walls.Length), Build)
    {
        Tolerates = Family.Ground | Family.Switch | Family.Laser | Family.Mine,
        Room = new(Walls.Thin, Walls.Height, Walls.FreeLength),
        Offset = new(0, -Walls.Length / 2),
        Height = Walls.Middle,
        Angles = new(0, 90, 0),
        TurnAxis = Vector3.UnitY,
        Device = new PlaceableDevice<PorteScript>()
            .Switch("AS", door => door.autoEditorState, (door, value) => (door.autoEditorState, door.doorEditorState, door.isLedByConnections) = (value, door.doorEditorState && !value, false))
            .Switch("Open", door => door.doorEditorState, (door, value) => door.doorEditorState = value, door => !door.autoEditorState)
            .Switch("Led", door => door.isLedByConnections, (door, value) => door.isLedByConnections = value, _ => false)
            .Does(Option.OPEN, door => door.Open())
            .Does(Option.CLOSE, door => door.Close())
            .Does(Option.SET_AUTOMATIC, door => door.SetAutomatic())
            .Does(Option.INVERT_OPEN, door => door.Activate()),
    };

    private static void Build(SceneObject wall)
    {
        const float Top = Walls.Height / 2, End = Walls.Length / 2, Side = Doorway.Width / 2;
        // Its sill lies on the floor, not in it.
        const float Floor = 0.137f + GroundTile.Thickness / 2 - Top;
        Walls.Around(wall, new Opening(End, 0, Doorway.Width, Floor + Top + Doorway.Height));
        Walls.Foot(wall, Walls.Thin, -End, -Side - 0.1f);
        Walls.Foot(wall, Walls.Thin, Side + 0.1f, End);
        Doorway.Build(wall, new(0, Floor, 0), 90, Walls.Thin);
        Doors.Automatic(wall, new(0, Floor, 0), 90);
    }
}
