namespace Velorn.Game.Player;

/// <summary>Wind moves the player while he is in the air.</summary>
public sealed partial class Controls
{
    /// <summary>How fast the wind's speed over him changes, in metres a second per second.</summary>
    private const float WindGrowth = 9, WindLoss = 14, WindLossOnGround = 40;

    /// <summary>The view widens by so many degrees for each metre a second, and how fast it does.</summary>
    private const float ViewPerSpeed = 1.7f, ViewPerPace = 45, ViewChange = 16;

    private readonly List<Wind> winds = [];

    private float windView;

    /// <summary>The speed the wind gives him, in metres a second.</summary>
    internal Vector3 m_windMovement;

    public void EnterWind(Wind wind)
    {
        if (!winds.Contains(wind))
            winds.Add(wind);
    }

    public void LeaveWind(Wind wind) => winds.Remove(wind);

    private void FeelWind()
    {
        winds.RemoveAll(wind => !wind.Exists());
        var isFlying = !landing.IsDone && !ground.IsGrounded();
        var wanted = Vector3.Zero;
        // Only the strongest wind counts.
        foreach (var wind in winds)
        {
            if (isFlying && wind.speed.LengthSquared() > wanted.LengthSquared())
                wanted = wind.speed;
        }
        var rate = !isFlying ? WindLossOnGround : wanted == Vector3.Zero ? WindLoss : WindGrowth;
        m_windMovement = Smoothing.MoveTowards(m_windMovement, wanted, rate * Time.Delta);
        var hurry = (pace - 1) * MathF.Min(1, GetPlayerInducedHorizontalSpeed() / forwardSpeed);
        OpenView((m_windMovement with { Y = 0 }).Length() * ViewPerSpeed + hurry * ViewPerPace);
    }

    private void OpenView(float degrees)
    {
        if (soulEffectsActive || windView == degrees)
            return;
        windView = Smoothing.MoveTowards(windView, degrees, ViewChange * Time.Delta);
        envCamera.FieldOfView = m_defaultFOV + windView;
    }
}
