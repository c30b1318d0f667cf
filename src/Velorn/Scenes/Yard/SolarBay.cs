namespace Velorn.Scenes.Yard;

/// <summary>Two panels, each with a switch in place of its light, and a lamp that needs both.</summary>
internal sealed class SolarBay : Bay
{
    public override void Build(SceneObject bay)
    {
        Floor(bay);
        var lamp = Lamps.Switched(Lamps.Sconce(bay, new(0, 2.6f, Depth - Wall.Thickness / 2), 180));
        var panels = ((ReadOnlySpan<float>)[-1.8f, 1.8f]).ToArray().Select(x =>
        {
            var panel = Solar.Panel(bay, new(x, 0, 5), 180);
            var light = Switches.Pedestal(bay, new(x, 0, 2), 180);
            light.m_onActivate.Add(panel, nameof(SolarPanel.OnHitByLight));
            light.m_onDeactivate.Add(panel, nameof(SolarPanel.OnInDarkness));
            Try(light, panel.IsOn);
            return panel;
        }).ToArray();
        Solar.Together(bay, panels).onAllOn.Add(lamp, nameof(RealtimeCeilingLight.SwitchOn));
    }
}
