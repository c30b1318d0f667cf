using Option = Velorn.Game.Editor.ConnectionOptions.ConnectionOption;

namespace Velorn.Scenes.Editor.Kinds;

/// <summary>A pressure plate in a low step.</summary>
internal static class Plate
{
    private const float Side = 2, Thickness = 0.08f;

    public static readonly Placeable Kind = new("BlocSwitch", Family.Plate, BuildToolsController.ObjectCategory.Activables, new(Side, Thickness, Side), Build)
    {
        Tolerates = Family.Ground,
        // Free space for standing in front of it.
        Room = new(2.8f, Thickness, 2.8f),
        Cell = new(2, 4, 2),
        Offset = new(Side / 2),
        Height = 0.49f * GroundTile.Thickness + Thickness / 2,
        Device = new PlaceableDevice<BlocSwitchScript>(plate => plate.onDropEvent, plate => plate.onRemoveEvent)
            .Switch("U", plate => plate.usableEditorState, (plate, value) => plate.usableEditorState = value)
            .Switch("UO", plate => plate.onlyOnceEditorState, (plate, value) => plate.onlyOnceEditorState = value)
            .Switch("WWP", plate => plate.worksWithPlayerEditorState, (plate, value) => plate.worksWithPlayerEditorState = value)
            .Does(Option.SET_USABLE, plate => plate.SetAvailable())
            .Does(Option.SET_UNUSABLE, plate => plate.SetUnavailble())
            .Does(Option.INVERT_USABLE, plate => plate.InvertAvailableState()),
    };

    private static void Build(SceneObject place)
    {
        const float Top = -Thickness / 2 + 0.03f;
        place.Block("Step", new(-Side / 2, -Thickness / 2, -Side / 2), new(Side / 2, Top, Side / 2), Palette.Casing, 0.01f);
        Plates.Build(place, new(0, Top, 0));
    }
}
