namespace Velorn.Game.Gadgets;

/// <summary>Runs the Christmas level.</summary>
public sealed class XmasManager : Component
{
    /// <summary>The colour of a bell.</summary>
    public enum BellType { NONE, GREEN, RED }

    private static XmasManager? instance;

    /// <summary>Bells of one colour needed to win, and those rung so far.</summary>
    public int bellWinGoal = 10;
    public int correctBellsCount;

    public static XmasManager? Instance => instance.Exists() ? instance : null;

    public int Deaths { get; private set; }

    public bool IsFreezing { get; private set; }

    protected override void OnCreate() => instance = this;

    public void OnPlayerDeath() => Deaths++;

    public void StartColdDamage() => IsFreezing = true;

    public void StopColdDamage() => IsFreezing = false;
}
