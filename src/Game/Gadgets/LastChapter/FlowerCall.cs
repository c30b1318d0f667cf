namespace Velorn.Game.Gadgets;

/// <summary>
/// It rustles, and specks of light rise from the ground before whoever stands still, until he looks where they come from. They are
/// on this object. In the end they wander to where he looks, and the flower grows out of them.
/// </summary>
public sealed class FlowerCall : Component
{
    public const string Template = "Templates/Activable/FlowerCall";

    /// <summary>Seconds until they rise, until they wander, and until it comes, and metres before his feet.</summary>
    private const float Patience = 4, Wanders = 12, Comes = 16, Ahead = 1.5f;

    /// <summary>Having turned further away than this, in metres, he no longer sees them.</summary>
    private const float Beside = 0.8f;

    /// <summary>Seconds for which they rise at a place before it grows there.</summary>
    private const float Seen = 2.5f;

    private ParticleSystem specks = null!;
    private float stood, risen;

    protected override void OnStart() => specks = Get<ParticleSystem>()!;

    protected override void OnFrame()
    {
        if (Controls.Instance is not { } player)
            return;
        stood = player.CanControlCharacter() && player.StandsStill ? stood + Time.Delta : 0;
        if (stood < Patience)
        {
            specks.Stop();
            return;
        }
        var inView = stood < Wanders ? null : player.flower.InView;
        var place = inView ?? player.player.ToWorld(new Vector3(0, 0, Ahead)) with { Y = player.Feet.Y };
        if (!specks.IsEmitting || Vector3.Distance(place, Object.Position) > Beside)
        {
            (Object.Position, risen) = (place, 0);
            specks.Play();
            Get<AudioSource>()?.Play();
        }
        risen += Time.Delta;
        if (stood >= Comes && risen >= Seen && inView != null)
            player.flower.Come(Object.Position);
    }
}
