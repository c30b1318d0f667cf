namespace Velorn.Game.Gadgets;

/// <summary>A generator's rotor, which speeds up and slows down gradually.</summary>
public sealed class GeneratorRotor : Component
{
    public GeneratorController generator = null!;

    /// <summary>The full speed in degrees a second, how much it gains and loses a second, and how much of both when it stumbles.</summary>
    public float fullSpeed = 900, gain = 420, loss = 260, jerk = 2600;

    private float speed, angle;

    protected override void OnStart() => speed = generator.m_isOn ? fullSpeed : 0;

    protected override void OnFrame()
    {
        var isOn = generator.m_isOn;
        speed = Smoothing.MoveTowards(speed, fullSpeed * generator.Strength, (!isOn ? loss : generator.IsStumbling ? jerk : gain) * Time.Delta);
        if (speed == 0)
            return;
        angle = (angle + speed * Time.Delta) % 360;
        Object.LocalAngles = new Vector3(0, 0, angle);
    }
}
