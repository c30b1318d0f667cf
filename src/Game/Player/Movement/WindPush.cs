namespace Velorn.Game.Player;

/// <summary>Wind moves the player while he is in the air.</summary>
internal sealed class WindPush(Controls player)
{
    /// <summary>How fast the wind's speed over him changes, in metres a second per second.</summary>
    private const float Growth = 9, Loss = 14, LossOnGround = 40;

    /// <summary>The view widens by so many degrees for each metre a second, and how fast it does.</summary>
    private const float ViewPerSpeed = 1.7f, ViewPerPace = 45, ViewChange = 16;

    private readonly List<Wind> winds = [];
    private float view;

    /// <summary>That of the player in the loaded level, or null when there is none.</summary>
    public static WindPush? Instance => Controls.Instance?.wind;

    /// <summary>The speed the wind gives him, in metres a second.</summary>
    public Vector3 Movement { get; private set; }

    private Clock Time => player.World.Time;

    public void Enter(Wind wind)
    {
        if (!winds.Contains(wind))
            winds.Add(wind);
    }

    public void Leave(Wind wind) => winds.Remove(wind);

    public void Stop() => Movement = Vector3.Zero;

    public void Feel()
    {
        winds.RemoveAll(wind => !wind.Exists());
        var isFlying = !player.landing.IsDone && !player.ground.IsGrounded();
        var wanted = Vector3.Zero;
        // Only the strongest wind counts.
        foreach (var wind in winds)
        {
            if (isFlying && wind.speed.LengthSquared() > wanted.LengthSquared())
                wanted = wind.speed;
        }
        var rate = !isFlying ? LossOnGround : wanted == Vector3.Zero ? Loss : Growth;
        Movement = Smoothing.MoveTowards(Movement, wanted, rate * Time.Delta);
        var hurry = (player.walk.Pace - 1) * MathF.Min(1, player.walk.ReachedSpeed() / player.walk.Speed);
        OpenView((Movement with { Y = 0 }).Length() * ViewPerSpeed + hurry * ViewPerPace);
    }

    private void OpenView(float degrees)
    {
        if (player.soulEffects.IsActive || view == degrees)
            return;
        view = Smoothing.MoveTowards(view, degrees, ViewChange * Time.Delta);
        player.view.Camera.FieldOfView = player.view.FieldOfView + view;
    }
}
