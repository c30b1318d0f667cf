namespace Velorn.Scenes.Yard;

/// <summary>Three generators to shoot at, each before its window, and a lever that switches the first. The last lights a lamp.</summary>
internal sealed class GeneratorsBay : Bay
{
    public override float Length => 14;

    public override void Build(SceneObject bay)
    {
        Floor(bay, Length);
        var generators = new GeneratorController[3];
        for (var i = 0; i < generators.Length; i++)
        {
            var x = (i - 1) * 2.5f;
            generators[i] = Generators.Build(bay, new(x, 0, 9), 180);
            generators[i].m_breakableWindows = [Windows.Build(bay, new(x, 0.1f, 11.5f), new(2.2f, 2.6f))];
        }
        var lamp = Lamps.Switched(Lamps.Pendant(bay, new(0, 3.4f, 6.5f), Height - 3.4f));
        Screens.Generators(bay, new(Width / 2 - 0.1f, 2.6f, 5.4f), -90, generators);
        Generators.Group(bay, generators).onAllExploded.Add(lamp, nameof(lamp.Activate));
        Screens.Generators(bay, new(0, 3.9f, Length - Wall.Thickness / 2), 180, generators);
        Tasers.Clip(bay, new(-2.8f, 0, 1.8f));
        Try(Switches.Pedestal(bay, new(2.8f, 0, 2.4f), 180, generators[0].Object), () => generators[0].m_isOn);
    }
}
