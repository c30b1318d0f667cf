namespace Velorn.Game.Devices;

/// <summary>
/// Lets nobody wait for a platform between two landings: it sets out soon after somebody has stepped on it, and comes by
/// itself when he stands at its other end. The nodes of its path are such that it stops at.
/// </summary>
public sealed class Ferry : Component
{
    /// <summary>Seconds until it leaves with whoever has stepped on, and with whoever has come with it and does not step off.</summary>
    private const float Boarding = 0.8f, Turning = 4;

    /// <summary>So far away he stands at the other end.</summary>
    public float apart;

    /// <summary>Seconds for which it halts between the ends.</summary>
    public float halt;
    public SceneObject? halfway;

    private MovingPlatformController platform = null!;
    private float stood;
    private bool hasCome;

    /// <summary>There is nothing more to halt for.</summary>
    public void HaltNoMore() => halt = 0;

    protected override void OnStart() => platform = Get<MovingPlatformController>()!;

    protected override void OnFrame()
    {
        if (platform.activated || Controls.Instance is not { } player || !player.IsAlive())
        {
            (stood, hasCome) = (0, true);
            return;
        }
        stood += Time.Delta;
        if (halfway.Exists() && Vector3.Distance(Object.Position, halfway.Position) < 0.1f)
        {
            if (stood >= halt)
                platform.Activate();
        }
        else if (platform.playerOnThisPlatform)
        {
            if (stood >= (hasCome ? Turning : Boarding))
                platform.Activate();
        }
        else
        {
            (stood, hasCome) = (0, false);
            if (player.character.Grounded && Vector3.Distance(player.Object.Position, Object.Position) > apart)
                platform.Activate();
        }
    }
}
