namespace Velorn.Scenes.Level4;

/// <summary>
/// What somebody sees whom a horse has hit, most often from behind: the carousel stands still for a moment, with that horse right
/// before him. Then he is put back to the refuge from which he set out, never further on. For whoever is hit again and again, the
/// horses run slower.
/// </summary>
internal sealed class RunDown : Component
{
    private const float Seen = 0.9f;

    /// <summary>Ahead of the horse, in degrees of its circle.</summary>
    private const float Ahead = 21;

    /// <summary>From this hit on they are slower, by so much each time, down to the slowest.</summary>
    private const int Patience = 3;
    private const float Slower = 1 / 6f, Slowest = 2 / 3f;

    public ScieScript[] horses = [];

    /// <summary>Everybody begins in the first one.</summary>
    public Refuge[] refuges = [];

    /// <summary>Puts him back.</summary>
    public Action<Controls, Refuge> after = null!;

    private Refuge? last;
    private Controls? player;
    private float speed, left;

    private static Bruises Had => Profile.Current.Visit.Get<Bruises>();

    private float Pace => speed * Math.Clamp(1 - (Had.Count - Patience + 1) * Slower, Slowest, 1);

    protected override void OnStart()
    {
        speed = horses[0].movingSpeed;
        // After a death he is no wiser.
        Run(Pace);
    }

    /// <summary>He has made it.</summary>
    public void Forget() => Had.Count = 0;

    /// <param name="lane">The radius of the horses' circle around this object.</param>
    public void Show(ScieScript horse, Controls who, float lane)
    {
        if (player != null)
            return;
        (player, left) = (who, Seen);
        Had.Count++;
        who.control.Take(HeldBy.Scene);
        who.ForceHideTaser();
        Run(0);
        var place = Object.ToLocal(horse.Object.Position);
        var (sin, cos) = MathF.SinCos(MathF.Atan2(place.X, place.Z) + Ahead * Angles.ToRadians);
        who.Object.Position = Object.ToWorld(new Vector3(sin * lane, 0, cos * lane)) with { Y = who.Object.Position.Y };
        who.place.TurnTo(horse.Object.Position);
    }

    protected override void OnFrame()
    {
        if (player == null)
        {
            if (Controls.Instance is { } somebody)
                Follow(Object.ToLocal(somebody.Object.Position) with { Y = 0 });
            return;
        }
        if ((left -= Time.Delta) > 0)
            return;
        Run(Pace);
        player.control.Give(HeldBy.Scene);
        after(player, last ?? refuges[0]);
        player = null;
    }

    private void Follow(Vector3 place)
    {
        foreach (var refuge in refuges)
        {
            if (!refuge.Holds(place))
                continue;
            last = refuge;
            return;
        }
    }

    private void Run(float pace)
    {
        foreach (var horse in horses)
            horse.movingSpeed = pace;
    }

    /// <summary>How often he was run down in this stay.</summary>
    private sealed class Bruises
    {
        public int Count { get; set; }
    }
}
