namespace Velorn.Game.Gadgets;

/// <summary>Runs the Christmas level.</summary>
public sealed class XmasManager : Component
{
    private static XmasManager? instance;

    public static XmasManager? Instance => instance.Exists() ? instance : null;

    public int Deaths { get; private set; }

    public bool IsFreezing { get; private set; }

    protected override void OnCreate() => instance = this;

    public void OnPlayerDeath() => Deaths++;

    public void StartColdDamage() => IsFreezing = true;

    public void StopColdDamage() => IsFreezing = false;
}
