namespace Velorn.Scenes.Yard;

/// <summary>
/// Plates with a line each: for a cube, for the player, and one that never rises again. A lamp between them lights amber for the
/// first, and green while all are down.
/// </summary>
internal sealed class PlatesBay : Bay
{
    public override void Build(SceneObject bay)
    {
        Floor(bay);
        Cubes.Build(bay, new(0, 0, 2.5f));
        var group = bay.Add<BlocSwitchGroup>();
        Add(-2.5f, _ => { });
        Add(0, plate => plate.worksWithPlayer = true);
        Add(2.5f, plate => plate.onlyOnce = plate.stayDownAfterOnce = true);

        var (first, all) = (Lamp("First", Palette.Amber), Lamp("All", Palette.Green));
        group.onFirstDown.Add(first, nameof(SceneObject.SetActive), true);
        group.onAllPressed.Add(all, nameof(SceneObject.SetActive), true);
        group.onAnyRemoved.Add(all, nameof(SceneObject.SetActive), false);

        void Add(float x, Action<BlocSwitchScript> setup)
        {
            var plate = Plates.Build(bay, new(x, 0, 5));
            setup(plate);
            Plates.Line(bay, plate, new(x, 0.006f, 5.7f), new(x, 0.006f, Depth - 0.16f), new(x, 2.4f, Depth - 0.16f));
            group.allBlocSwitches.Add(plate);
            plate.onDropEvent.Add(group, nameof(BlocSwitchGroup.OnSwitchDown), plate);
            plate.onRemoveEvent.Add(group, nameof(BlocSwitchGroup.OnSwitchUp), plate);
        }

        SceneObject Lamp(string name, Material glow)
        {
            var lamp = bay.Moving(name, Shapes.Sphere(0.14f), glow, new(name == "All" ? 0.2f : -0.2f, 2.8f, Depth - 0.3f));
            lamp.SetActive(false);
            return lamp;
        }
    }
}
