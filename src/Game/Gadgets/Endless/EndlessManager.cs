namespace Velorn.Game.Gadgets;

/// <summary>Runs the endless mode.</summary>
public sealed class EndlessManager : Component
{
    protected override void OnStart() => Controls.Instance?.SetEndlessMode(true);
}
