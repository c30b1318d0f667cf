namespace Velorn.Game.Gadgets;

/// <summary>The heavy part inside a generator: it takes its time to get up to speed, and to run down.</summary>
public sealed class GeneratorRotor : Component
{
    public GeneratorController generator = null!;

    /// <summary>Degrees a second at full speed, and how much faster or slower it gets in one.</summary>
    public float fullSpeed = 900, gain = 420, loss = 260;

    private float speed, angle;

    protected override void OnStart() => speed = generator.m_isOn ? fullSpeed : 0;

    protected override void OnFrame()
    {
        var isOn = generator.m_isOn;
        speed = Smoothing.MoveTowards(speed, isOn ? fullSpeed : 0, (isOn ? gain : loss) * Time.Delta);
        if (speed == 0)
            return;
        angle = (angle + speed * Time.Delta) % 360;
        Object.LocalAngles = new Vector3(0, 0, angle);
    }
}
