using System.Globalization;

namespace Velorn.Game.Gadgets;

/// <summary>The player's position, for reports from event levels.</summary>
internal static class EventPlace
{
    public static string Tell(Controls? player)
    {
        var place = player?.Object.Position ?? default;
        return string.Create(CultureInfo.InvariantCulture, $"({place.X:F1}, {place.Y:F1}, {place.Z:F1})");
    }
}
