namespace Velorn.Scenes.Level4;

/// <summary>
/// What somebody sees whom a horse has hit, most often from behind: the carousel stands still for a moment, with that horse right
/// before him. Then he is put back.
/// </summary>
internal sealed class RunDown : Component
{
    private const float Seen = 0.9f;

    /// <summary>Ahead of the horse, in degrees of its circle.</summary>
    private const float Ahead = 21;

    public ScieScript[] horses = [];

    /// <summary>Puts him back.</summary>
    public Action<Controls> after = null!;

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
        if (player == null || (left -= Time.Delta) > 0)
            return;
        Run(speed);
        player.control.Give(HeldBy.Scene);
        after(player);
        player = null;
    }

    private void Run(float pace)
    {
        foreach (var horse in horses)
            horse.movingSpeed = pace;
    }
}
