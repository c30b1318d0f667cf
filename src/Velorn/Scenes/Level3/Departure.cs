namespace Velorn.Scenes.Level3;

/// <summary>
/// The train shuts its door and leaves to the east with the player, out into the night, from where one sees the whole way
/// that one has come.
/// </summary>
internal sealed class Departure : Component
{
    /// <summary>Metres a second squared, and metres a second.</summary>
    private const float Acceleration = 0.75f, Cruise = 6.5f;

    public ClipPlayer door = null!;

    /// <summary>The wall that shuts the tunnel until then, and the track behind it.</summary>
    public SceneObject gate = null!, track = null!;

    /// <summary>Spoken as soon as the night is to be seen.</summary>
    public DialogController words = null!;

    /// <summary>Metres until it is out of the tunnel.</summary>
    private const float Tunnel = Dynamos.Half;

    /// <summary>Seconds of looking out until the task is done, and until the ride ends: long enough for both sides.</summary>
    private const float Glance = 5, Looks = 17;

    private bool isLeaving, isOut, hasSeen;
    private float speed, gone, looked;

    public void Leave()
    {
        isLeaving = true;
        door.Play();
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
        gone += way.Length();
        if (Controls.Instance is not { } player || !player.Exists())
            return;
        player.Object.Position += way;
        if (gone < Tunnel)
            return;
        if (!isOut)
        {
            isOut = true;
            words.Activate();
            InGameUIManager.Instance.ShowPlaceTaskNow();
        }
        if (IsLookingOut(player.view.Head.Forward))
            looked += Time.Delta;
        if (looked > Glance && !hasSeen)
        {
            hasSeen = true;
            InGameUIManager.Instance.TickPlaceTask();
        }
        if (looked > Looks)
            player.EndOutlook();
    }

    /// <summary>Through the windows on either side, and neither along the carriage nor at its floor.</summary>
    private bool IsLookingOut(Vector3 view) => MathF.Abs(Vector3.Dot(view, Object.Forward)) > 0.6f && MathF.Abs(view.Y) < 0.5f;
}
