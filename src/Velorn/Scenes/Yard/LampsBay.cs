namespace Velorn.Scenes.Yard;

/// <summary>Lamps and a screen that buttons switch.</summary>
internal sealed class LampsBay : Bay
{
    public override void Build(SceneObject bay)
    {
        Floor(bay);
        const float Wall = Depth - 0.11f;
        var sconce = Lamps.Switched(Lamps.Sconce(bay, new(-2.4f, 2.4f, Wall), 180, 1.6f, 8));
        Try(Switches.Button(bay, new(-2.4f, 1.2f, Wall), 180, sconce.Object), () => sconce.active);
        var pendant = Lamps.Switched(Lamps.Pendant(bay, new(0, 2.8f, 5), Height - 2.8f), isOn: true, lamp => lamp.m_defaultColor = Palette.AmberLight);
        var screen = Screens.Monitor(bay, new(2.4f, 2.3f, Wall), 180, "Room_Control", setup: made => made.m_associatedLight = pendant);
        Try(Switches.Button(bay, new(0, 1.2f, Wall), 180, pendant.Object), () => pendant.active);
        Try(Switches.Button(bay, new(2.4f, 1.2f, Wall), 180, screen.Object), () => screen.m_shown);
    }
}
