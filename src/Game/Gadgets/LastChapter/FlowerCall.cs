namespace Velorn.Game.Gadgets;

/// <summary>
/// It rustles, and specks of light rise from the ground before whoever stands still, until he looks where they come from. They are
/// on this object. In the end they wander to where he looks, and the flower grows out of them. Where something stands before him, they
/// lead him to turn to a free place.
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

    /// <summary>Seconds in which they run from before him to a place aside.</summary>
    private const float Leads = 2;

    private ParticleSystem specks = null!;
    private Vector3 called;
    private float stood, risen;

    protected override void OnStart() => specks = Get<ParticleSystem>()!;

    protected override void OnFrame()
    {
        if (Controls.Instance is not { } player)
            return;
        stood = player.CanControlCharacter() && player.StandsStill ? stood + Time.Delta : 0;
        var inView = stood < Wanders ? null : player.flower.InView;
        if (stood < Patience || (inView ?? player.flower.Around(Ahead)) is not { } place)
        {
            specks.Stop();
            return;
        }
        if (!specks.IsEmitting || Vector3.Distance(place, called) > Beside)
        {
            (Object.Position, called, risen) = (place, place, 0);
            specks.Play();
            Get<AudioSource>()?.Play();
        }
        Object.Position = OnTheWayTo(place, player.player);
        risen += Time.Delta;
        if (stood >= Comes && risen >= Seen && inView != null)
            player.flower.Come(place);
    }

    /// <summary>A place that he does not see: again and again they run there from where he looks.</summary>
    private Vector3 OnTheWayTo(Vector3 place, SceneObject body)
    {
        var way = body.ToLocal(place);
        var turn = MathF.Atan2(way.X, way.Z) * Angles.ToDegrees;
        return MathF.Abs(turn) <= FlowerMoment.Aside ? place
            : body.ToWorld(Vector3.Transform(way, Angles.FromEuler(0, turn * (risen / Leads % 1 - 1), 0)));
    }
}
