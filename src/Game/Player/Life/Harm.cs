namespace Velorn.Game.Player;

/// <summary>What harms the player. The screen calls it by the text "Harm_" and its name here.</summary>
public enum HarmKind { Beam, Saw, Horse, Flames, Pumpkin, Shot, Current, Press, Squeeze, Lava, Fall, Lid }

/// <summary>What harmed the player, and where it is.</summary>
/// <param name="Place">The screen glows on the side of this place.</param>
public readonly record struct Harm(HarmKind Kind, Vector3 Place)
{
    /// <summary>Points between its two ends that are looked for, and how close to the picture's border one may be, as a part of the picture.</summary>
    private const int Points = 16;
    private const float Border = 0.04f;

    /// <summary>A point before it may lie in the thing's own body, which hides nothing, by so many metres.</summary>
    private const float Body = 0.5f;

    private const float Around = 0.05f;

    /// <summary>A beam reaches from one of them to the other. Small things are only at their place.</summary>
    public (Vector3 From, Vector3 To) Ends { get; init; } = (Place, Place);

    /// <summary>It goes on by itself, so nobody stands in it for long.</summary>
    public bool IsPassing { get; init; }

    public static Harm Within(HarmKind kind, Bounds area, Vector3? place = null) => new(kind, place ?? area.Centre) { Ends = (area.Min, area.Max) };

    /// <summary>Whether any of it is in the picture, and nothing stands before it.</summary>
    public bool IsSeenBy(Camera eye)
    {
        // Flames around one's head.
        if (Vector3.Distance(Place, eye.Object.Position) < Around)
            return true;
        for (var i = 0; i <= Points; i++)
        {
            if (IsSeen(eye, Vector3.Lerp(Ends.From, Ends.To, i / (float)Points)))
                return true;
        }
        return false;
    }

    private static bool IsSeen(Camera eye, Vector3 point)
    {
        if (!eye.Frames(point, Border))
            return false;
        var way = point - eye.Object.Position;
        var free = way.Length() - Body;
        return free <= 0 || !eye.Object.World.Physics.RayCast(eye.Object.Position, Vector3.Normalize(way), free, out _, GameLayers.Hiding, hitTriggers: false);
    }
}
