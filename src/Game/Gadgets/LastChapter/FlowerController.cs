namespace Velorn.Game.Gadgets;

/// <summary>The flower that grows where the player looks. Its button opens the curtain.</summary>
public sealed class FlowerController : Component
{
    private const string Curtain = "CurtainOpens";

    public void Spawn()
    {
        Object.LocalScale = new Vector3(0.01f);
        Object.TweenScale(Vector3.One, 0.3f).InGameTime();
        CallLater(nameof(CanBeUsed), 0.5f);
    }

    public void CanBeUsed()
    {
        if (Get<InterrupteurController>() is not { } button)
            return;
        // The cinematic's object is inactive when the level starts.
        if (World.FindAny(Curtain) is { } curtain)
            button.objectsToActivate = [curtain];
        else
            Log.Warn("There is no curtain for the flower to open");
        button.SetCanBeUsed(true);
    }
}
