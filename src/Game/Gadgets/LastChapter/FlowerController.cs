namespace Velorn.Game.Gadgets;

/// <summary>The flower that grows where the player looks. Its button opens the curtain.</summary>
public sealed class FlowerController : Component
{
    private const string Curtain = "CurtainOpens";

    /// <summary>Seconds: so slowly that one sees it come.</summary>
    private const float Grows = 1.6f;

    /// <summary>Light around it, until it has been touched.</summary>
    public SceneObject? glimmer;

    /// <summary>It sings while it grows.</summary>
    public AudioSource? song;

    public void Spawn()
    {
        Object.LocalScale = new Vector3(0.01f);
        Object.TweenScale(Vector3.One, Grows).InGameTime().Ease = Ease.Out;
        glimmer?.SetActive(true);
        song?.Play();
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
        // Also for whoever comes back to it.
        glimmer?.SetActive(true);
        button.m_onActivate.Listen(() => glimmer?.SetActive(false));
    }
}
