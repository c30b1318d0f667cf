namespace Velorn.Scenes.Level1;

/// <summary>
/// While a valve is open, steam escapes, and the blades beside it run down: each stops as soon as it is off the walk. The valve shuts by itself.
/// </summary>
internal sealed class SteamLetOff : Component
{
    /// <summary>Seconds for which all of them stand still, and from when they are heard again until they move.</summary>
    private const float Rest = 4, Warning = 1.5f;

    private InterrupteurController valve = null!;
    private (ScieScript Blade, Vector3 Out)[] blades = [];
    private SceneObject steam = null!;
    private float left;

    /// <param name="at">Where the steam comes out.</param>
    /// <param name="blades">They begin or end their way off the walk, to the south.</param>
    public static void Build(SceneObject room, InterrupteurController valve, Vector3 at, ScieScript[] blades)
    {
        var steam = new SceneObject("Steam", room, active: false) { LocalPosition = at };
        Steam.Jet(steam, default, new(0.5f, 0.9f, -0.6f));
        steam.Hum("Devices/Torch", default, 14, 0.7f).Pitch = 0.7f;
        valve.Object.Add<SteamLetOff>(made =>
        {
            (made.valve, made.steam, made.Enabled) = (valve, steam, false);
            made.blades = [.. blades.Select(blade => (blade, SouthEnd(blade)))];
            valve.m_onActivate.Listen(made.Open);
            valve.m_onDeactivate.Listen(made.Shut);
        });
    }

    private static Vector3 SouthEnd(ScieScript blade)
    {
        var (here, there) = (blade.Object.Position, blade.currentWaypoint!.Position);
        return here.Z < there.Z ? here : there;
    }

    private void Open()
    {
        left = Rest;
        Enabled = true;
        steam.SetActive(true);
    }

    private void Shut()
    {
        Enabled = false;
        steam.SetActive(false);
        foreach (var (blade, _) in blades)
        {
            if (blade.activated)
                continue;
            blade.TurnOn();
            blade.timerBeforeNextWaypoint = Warning;
        }
    }

    protected override void OnFrame()
    {
        var stand = true;
        foreach (var (blade, outside) in blades)
        {
            if (blade.activated && Vector3.Distance(blade.Object.Position, outside) < 0.05f)
                blade.TurnOff();
            stand &= !blade.activated;
        }
        if (stand)
            left -= Time.Delta;
        if (left <= 0)
            valve.DeactivateSwitch();
    }
}
