namespace Velorn.Scenes.Yard;

/// <summary>Two jets that take turns, and one that a switch lights.</summary>
internal sealed class FlamesBay : Bay
{
    public override void Build(SceneObject bay)
    {
        const float Left = -Width / 2 + 0.1f;
        Floor(bay);
        Flames.Jet(bay, new(Left, 1.2f, 3), 90, 5.5f).Bursts(2.5f, 2.5f);
        Flames.Jet(bay, new(-Left, 1.2f, 5), -90, 5.5f).Bursts(2.5f, 2.5f, later: 2.5f);
        var constant = Flames.Jet(bay, new(Left, 1.2f, 7.5f), 90, 4);
        var tap = Switches.Pedestal(bay, new(3, 0, 0.7f), 180, constant.Object);
        tap.activated = true;
        Try(tap, () => constant is { m_isOn: true, Object.ActiveInHierarchy: true });
    }
}
