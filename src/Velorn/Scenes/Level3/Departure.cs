namespace Velorn.Scenes.Level3;

/// <summary>
/// The train shuts its door and leaves to the east with the player, out into the night, from where one sees the whole way
/// that one has come.
/// </summary>
internal sealed class Departure : Component
{
    /// <summary>Metres a second squared, and metres a second.</summary>
    private const float Acceleration = 0.75f, Cruise = 6.5f;

    /// <summary>Its door, the wall that shuts the tunnel until then, and the track behind it.</summary>
    public SceneObject door = null!, gate = null!, track = null!;

    private bool isLeaving;
    private float speed;

    public void Leave()
    {
        isLeaving = true;
        door.SetActive(true);
        gate.SetActive(false);
        track.SetActive(true);
    }

    protected override void OnFrame()
    {
        if (!isLeaving)
            return;
        speed = MathF.Min(speed + Acceleration * Time.Delta, Cruise);
        var way = Object.Right * speed * Time.Delta;
        Object.Position += way;
        if (Controls.Instance is { } player && player.Exists())
            player.Object.Position += way;
    }
}
