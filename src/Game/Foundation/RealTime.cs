namespace Velorn.Game.Foundation;

/// <summary>Real time, which also runs while the game is paused.</summary>
public static class RealTime
{
    public static float time => World.Current.Time.RealNow;

    public static float deltaTime => World.Current.Time.RealDelta;
}
