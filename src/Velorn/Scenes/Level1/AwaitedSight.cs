namespace Velorn.Scenes.Level1;

/// <summary>Switches on what is to be seen once the player turns to it, so that nobody finds it over already. It doesn't wait for ever.</summary>
internal sealed class AwaitedSight : Component
{
    /// <summary>The cosine of the angle up to which it is well in view.</summary>
    private const float InView = 0.7f;

    public SceneObject sight = null!;

    /// <summary>Where it is to be seen.</summary>
    public Vector3 place;

    /// <summary>Seconds after which it begins behind his back.</summary>
    public float patience;

    protected override void OnFrame()
    {
        patience -= Time.Delta;
        if (patience > 0 && PlayerView.Instance?.LooksTowards(place, InView) != true)
            return;
        sight.SetActive(true);
        Enabled = false;
    }
}
