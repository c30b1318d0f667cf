namespace Velorn.Game.Gadgets;

/// <summary>What a win brings: all bells hang again and ring together, the evening grows warm and bright, and the snow glitters.</summary>
public sealed partial class XmasManager
{
    /// <summary>Seconds until the evening is at its brightest.</summary>
    private const float Dawning = 1.5f;

    /// <summary>The glitter, inactive until then. It is moved to the player.</summary>
    public SceneObject? glitter;

    /// <summary>How the evening looks then.</summary>
    public Colour feastLight = new(0.5f, 0.4f, 0.34f);
    public float feastExposure = 0.78f;

    private bool isFeast;

    internal void BeginFeast()
    {
        isFeast = true;
        fireBeacon?.Object.SetActive(false);
        foreach (var (i, bell) in World.All<Bell>(includeInactive: true).ToArray().Index())
        {
            bell.Object.SetActive(true);
            bell.RingOn(after: i * 0.13f);
        }
        if (Controls.Instance is not { } player)
            return;
        glitter?.Position = player.Object.Position;
        glitter?.SetActive(true);
        // Nothing stands before it: neither the taser nor a notice about its last shot.
        player.gunController?.PutAway();
        InGameUIManager.Instance.CancelNotifications();
        InGameUIManager.Instance.ForceHideObjective(true);
    }

    private void Brighten()
    {
        var air = World.Stage.Surroundings;
        var part = MathF.Min(1, 3 * Time.Delta / Dawning);
        air.Ambient = Colour.Lerp(air.Ambient, feastLight, part);
        air.Exposure = float.Lerp(air.Exposure, feastExposure, part);
    }
}
