namespace Velorn.Game.Player;

/// <summary>Whether the player still finds places where he has not stood, and sides to which he has not looked.</summary>
internal sealed class Exploring(Controls player)
{
    /// <summary>Places are so far apart, in metres.</summary>
    private const float Apart = 3;

    /// <summary>Parts of the view's direction, along each axis. A new side is some 40 degrees off.</summary>
    private const float Sides = 1.4f;

    private readonly HashSet<(int, int, int)> places = [], sides = [];

    /// <summary>Seconds of play since he found the last one.</summary>
    public float Stuck { get; private set; }

    public void Pass(float seconds)
    {
        if (!player.CanControlCharacter())
            return;
        var isNew = places.Add(Round(player.Object.Position / Apart)) | sides.Add(Round(player.view.Head.Forward * Sides));
        Stuck = isNew ? 0 : Stuck + seconds;
    }

    private static (int, int, int) Round(Vector3 place) => ((int)MathF.Round(place.X), (int)MathF.Round(place.Y), (int)MathF.Round(place.Z));
}
