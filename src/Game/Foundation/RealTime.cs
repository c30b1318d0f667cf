namespace Velorn.Game.Foundation;

/// <summary>The clock that goes on while the game is paused.</summary>
public static class RealTime
{
    public static float time => World.Current.Time.RealNow;

    public static float deltaTime => World.Current.Time.RealDelta;
}
