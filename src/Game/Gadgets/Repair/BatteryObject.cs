namespace Velorn.Game.Gadgets;

/// <summary>A battery: the empty one is removed from the generator, the jetpack's is inserted.</summary>
public sealed class BatteryObject : RepairPiece
{
    public bool isJetpackBattery;

    /// <summary>The generator's battery slot.</summary>
    public SceneObject batterySlot = null!;
    public AudioClip? enterBatterySound;

    public override bool CanBeTaken => game.CanWorkOn(isJetpackBattery ? RepairStep.JetpackBattery : RepairStep.DeadBattery);

    public bool IsOverSlot => IsAt(batterySlot.LocalPosition);

    protected override void OnTaken()
    {
        // The jetpack's may still go back to where it was.
        if (isJetpackBattery)
            game.sourceToPlayOn?.PlayOnce(game.keySound);
        else
            game.deviceSource?.PlayOnce(enterBatterySound);
    }

    protected override void OnDropped()
    {
        if (IsOverSlot != isJetpackBattery)
        {
            Return();
        }
        else if (isJetpackBattery)
        {
            Object.TweenPosition(batterySlot.LocalPosition, 0.15f).InGameTime();
            game.BatteryReplaced();
        }
        else
        {
            Vanish();
            game.BatteryRemoved();
        }
    }
}
