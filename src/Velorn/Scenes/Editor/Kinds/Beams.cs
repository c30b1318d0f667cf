using Option = Velorn.Game.Editor.ConnectionOptions.ConnectionOption;

namespace Velorn.Scenes.Editor.Kinds;

/// <summary>Laser beams and mines.</summary>
internal static class Beams
{
    private const float LaserDepth = 0.3f, LaserOffSurface = 0.26f * LaserDepth;
    private const float MineSide = 0.5f, MineOffSurface = 0.6f * MineSide, ArmLength = 2.4f;

    public static readonly Placeable Laser = new("Laser", Family.Laser, BuildToolsController.ObjectCategory.Traps, new(0.24f, 0.24f, LaserDepth), BuildLaser)
    {
        Tolerates = Family.All & ~Family.Laser,
        Cell = new(0.05f),
        Stands = LaserOffSurface,
        Device = WithSettings(hasPanel: true)
            .Number("DMG", laser => laser.laserHitDamage, (laser, value) => laser.laserHitDamage = value)
            .Does(Option.TURN_ON, laser => laser.SwitchOn())
            .Does(Option.TURN_OFF, laser => laser.SwitchOff())
            .Does(Option.INVERT_ON, laser => laser.Activate()),
    };

    public static readonly Placeable Mine = new("Mine", Family.Mine, BuildToolsController.ObjectCategory.Traps, new(MineSide), BuildMine)
    {
        Tolerates = Family.All & ~Family.Mine,
        Cell = new(0.05f),
        Stands = MineOffSurface,
        Device = WithSettings(hasPanel: false).Number("DMG", _ => 34, (_, _) => { }),
    };

    private static PlaceableDevice<Laser_H_Controller> WithSettings(bool hasPanel) =>
        new PlaceableDevice<Laser_H_Controller>(laser => laser.onActivate, laser => laser.onDeactivate) { HasPanel = hasPanel }
            .Switch("GAS", laser => laser.activeEditorState, (laser, value) => laser.activeEditorState = value)
            .Switch("LConst", laser => laser.constantEditorState, (laser, value) => laser.constantEditorState = value)
            .Number("OnD", laser => laser.onDuration, (laser, value) => laser.onDuration = value, laser => !laser.constantEditorState)
            .Number("OffD", laser => laser.offDuration, (laser, value) => laser.offDuration = value, laser => !laser.constantEditorState);

    private static void BuildLaser(SceneObject place)
    {
        var laser = Lasers.Beam(place, new(0, 0, 0.26f - LaserOffSurface - 0.02f), 0);
        // Over an abyss, too, one wants to see where it shines.
        laser.showIfTouchesNothing = true;
    }

    private static void BuildMine(SceneObject place)
    {
        place.Moving("Foot", Shapes.Cylinder(0.14f, MineOffSurface, 20), Palette.Casing, new(0, 0, -MineOffSurface / 2 - 0.01f), new(90, 0, 0));
        var lying = new SceneObject("Lying", place) { LocalAngles = new(90, 0, 0) };
        // Along whatever surface it stands on.
        Lasers.Mine(lying, default, ArmLength).rotateCom!.world = false;
    }
}
