namespace Velorn.Scenes.Level3;

/// <summary>
/// What one bumps into when flying into the painted sky. Touched or shot, it loses some paint around the last
/// generator's cable, and the bricks behind it show.
/// </summary>
internal sealed class PaintedWall : Component
{
    /// <summary>So near to the wall, in metres, he touches it.</summary>
    private const float Near = 0.75f;

    public float radius;
    public DestructibleWall bricks = null!;

    /// <summary>The paint over them, before and after it was touched.</summary>
    public SceneObject whole = null!, chipped = null!;
    public ParticleSystem flakes = null!;
    public AudioSource crumbling = null!;
    public EventList onTouched = new();

    private bool isTouched;

    protected override void OnFrame()
    {
        if (isTouched || Controls.Instance is not { } player)
            return;
        var at = Object.ToLocal(player.Object.Position);
        if (at.Z > 0 && new Vector2(at.X, at.Z).Length() > radius - Near)
            Touch();
    }

    public void Touch()
    {
        if (isTouched || bricks.broken)
            return;
        isTouched = true;
        whole.SetActive(false);
        chipped.SetActive(true);
        flakes.Play();
        crumbling.Play();
        onTouched.Fire();
    }
}
