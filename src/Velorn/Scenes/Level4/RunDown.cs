namespace Velorn.Scenes.Level4;

/// <summary>
/// What somebody sees whom a horse has hit, most often from behind: the carousel stands still for a moment, with that horse right
/// before him. Then he is put back to the refuge from which he set out, never further on.
/// </summary>
internal sealed class RunDown : Component
{
    private const float Seen = 0.9f;

    /// <summary>Ahead of the horse, in degrees of its circle.</summary>
    private const float Ahead = 21;

    public ScieScript[] horses = [];

    /// <summary>Everybody begins in the first one.</summary>
    public Refuge[] refuges = [];

    /// <summary>Puts him back.</summary>
    public Action<Controls, Refuge> after = null!;

    private Refuge? last;
    private Controls? player;
    private float speed, left;

    /// <param name="lane">The radius of the horses' circle around this object.</param>
    public void Show(ScieScript horse, Controls who, float lane)
    {
        if (player != null)
            return;
        (player, left, speed) = (who, Seen, horse.movingSpeed);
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
                last = refuges.FirstOrDefault(refuge => refuge.Holds(Object.ToLocal(somebody.Object.Position) with { Y = 0 })) ?? last;
            return;
        }
        if ((left -= Time.Delta) > 0)
            return;
        Run(speed);
        player.control.Give(HeldBy.Scene);
        after(player, last ?? refuges[0]);
        player = null;
    }

    private void Run(float pace)
    {
        foreach (var horse in horses)
            horse.movingSpeed = pace;
    }
}
