namespace Velorn.Scenes.Yard;

/// <summary>Cubes to carry and stack, stairs, a ledge that two of them reach, and a veil that keeps them in.</summary>
internal sealed class CarryingBay : Bay
{
    public override void Build(SceneObject bay)
    {
        Floor(bay);
        Cubes.Build(bay, new(-2.5f, 0, 3));
        Cubes.Build(bay, new(-1.2f, 0, 4.2f), 20);
        Cubes.Build(bay, new(0.4f, 0, 3.2f), -15);
        bay.Block("Ledge", new(-4, 0, 7.5f), new(0, 2.6f, Depth), Palette.PaleFloor, 0.03f);
        bay.Block("Low ledge", new(0, 0, 7.5f), new(2, 1.2f, Depth), Palette.PaleFloor, 0.03f);
        Walkways.Stairs(bay, new(1, 0, 5.2f), 0, 2, 1.2f, 2.3f, Palette.PaleSteps);
        Doorway.Build(bay, new(3, 0, 7.5f));
        Cubes.Veil(bay, new(3, 0, 7.5f));
    }
}
