namespace Velorn.Scenes.Level3;

/// <summary>The train shuts its door and leaves to the east with the player, until the screen is dark.</summary>
internal sealed class Departure : Component
{
    /// <summary>Metres a second squared, and the metres that the tunnel has room for.</summary>
    private const float Acceleration = 0.75f, Room = 6.8f;

    public SceneObject door = null!;

    private bool isLeaving;
    private float speed, gone;

    public void Leave()
    {
        isLeaving = true;
        door.SetActive(true);
    }

    protected override void OnFrame()
    {
        if (!isLeaving || gone >= Room)
            return;
        speed += Acceleration * Time.Delta;
        var step = MathF.Min(speed * Time.Delta, Room - gone);
        gone += step;
        var way = Object.Right * step;
        Object.Position += way;
        if (Controls.Instance is { } player && player.Exists())
            player.Object.Position += way;
    }
}
