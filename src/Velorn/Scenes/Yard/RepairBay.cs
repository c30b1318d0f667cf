namespace Velorn.Scenes.Yard;

/// <summary>A generator with a dead battery, and lamps that wait for it.</summary>
internal sealed class RepairBay : Bay
{
    public override void Build(SceneObject bay)
    {
        Floor(bay);
        var lamps = Enumerable.Range(-1, 3).Select(i => Lamps.Switched(Lamps.Pendant(bay, new(i * 2.2f, 3.2f, 7.5f), Height - 3.2f)).Object);
        Generators.Dead(bay, new(-0.4f, 0, 6.5f), 180, [.. lamps]);
    }
}
