using Option = Velorn.Game.Editor.ConnectionOptions.ConnectionOption;

namespace Velorn.Scenes.Editor.Kinds;

/// <summary>A button on whatever surface lies under the pointer.</summary>
internal static class Switch
{
    private const float Thickness = 0.1f, OffSurface = 0.6f * Thickness;

    public static readonly Placeable Kind = new("Button", Family.Switch, BuildToolsController.ObjectCategory.Activables, new(0.42f, 0.54f, Thickness), Build)
    {
        Tolerates = Family.All & ~Family.Switch,
        Cell = new(0.05f),
        Stands = OffSurface,
        IsForHands = true,
        SurfaceTurn = -90,
        Device = new PlaceableDevice<InterrupteurController>(lever => lever.m_onActivate, lever => lever.m_onDeactivate)
            .Switch("U", lever => lever.usableEditorState, (lever, value) => lever.usableEditorState = value)
            .Switch("UO", lever => lever.onlyOnceEditorState, (lever, value) => lever.onlyOnceEditorState = value)
            .Switch("IO", lever => lever.isOnEditorState, (lever, value) => lever.isOnEditorState = value)
            .Does(Option.SET_USABLE, lever => lever.IsNowUsable())
            .Does(Option.SET_UNUSABLE, lever => lever.IsNowUnusable())
            .Does(Option.INVERT_USABLE, lever => lever.InvertUsableState())
            .Does(Option.TURN_OFF, lever => lever.DeactivateSwitch())
            .Does(Option.TURN_ON, lever => lever.ActivateSwitch()),
    };

    private static void Build(SceneObject place)
    {
        place.Detail("Foot", Shapes.Box(0.4f, 0.52f, 0.05f), Palette.Casing, new(0, 0, -OffSurface));
        Switches.Button(place, new(0, 0, -OffSurface));
    }
}
