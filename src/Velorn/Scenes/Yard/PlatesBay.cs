namespace Velorn.Scenes.Yard;

/// <summary>Plates with a lamp each: for a cube, for the player, and one that never rises again.</summary>
internal sealed class PlatesBay : Bay
{
    public override void Build(SceneObject bay)
    {
        Floor(bay);
        Cubes.Build(bay, new(0, 0, 2.5f));
        Add(-2.5f, _ => { });
        Add(0, plate => plate.worksWithPlayer = true);
        Add(2.5f, plate => plate.onlyOnce = plate.stayDownAfterOnce = true);

        void Add(float x, Action<BlocSwitchScript> setup)
        {
            var plate = Plates.Build(bay, new(x, 0, 5));
            setup(plate);
            Plates.Line(bay, plate, new(x, 0.006f, 5.7f), new(x, 0.006f, Depth - 0.16f), new(x, 2.4f, Depth - 0.16f));
        }
    }
}
