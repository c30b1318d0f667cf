namespace Velorn.Scenes.Christmas;

/// <summary>Twelve places, each with a green and a red bell close together, so that the wrong one is easily rung.</summary>
internal static class Bells
{
    private static readonly Vector3[] places =
    [
        new(-16, 0, -10.7f), new(-3.2f, 0, -10.8f), new(7.4f, 0, -10.8f), new(11, 0, -5.6f), new(-16, 0, 4.2f), new(4.5f, 0, -5.6f),
        new(-16, 3, 7.6f), new(-3, 3, 7.9f), new(4.2f, 3, 8), new(16.4f, 3, 8), new(-12.4f, 6, 16.4f), new(4, 6, 16.4f),
    ];

    public static void Build(SceneObject town)
    {
        foreach (var (i, place) in places.Index())
            Frame(town, place, i);
        foreach (var clip in (ReadOnlySpan<Vector3>)[new(-6, 0, -14.5f), new(15.5f, 0, 3), new(-8, 0, -3.5f), new(4.5f, 3, 11)])
            Tasers.Clip(town, clip);
    }

    private static void Frame(SceneObject town, Vector3 at, int number)
    {
        const float Height = 2.62f, Half = 1.3f, Beam = 0.75f;
        // Turned to face whoever comes: at the last bell the way runs along the other axis.
        var frame = town.Group("Bells", at, number is 10 ? 90 : 0);
        frame.Detail("Beam", Shapes.BevelledBox(2 * Half + 0.3f, 0.16f, 0.16f, 0.02f), Natural.DarkWood, new(0, Height, 0));
        Winter.Cap(frame, new(-Half - 0.15f, Height + 0.08f, -0.08f), new(Half + 0.15f, Height + 0.08f, 0.08f), 0.12f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            frame.Block("Post", new(side * Half - 0.07f, 0, -0.07f), new(side * Half + 0.07f, Height, 0.07f), Natural.DarkWood, 0.02f);
            var colour = side < 0 == (number % 2 == 0) ? XmasManager.BellType.GREEN : XmasManager.BellType.RED;
            // At two heights, so that from the side one does not hide the other.
            var hanging = colour == XmasManager.BellType.GREEN ? 1.7f : 2.2f;
            var rope = Height - hanging - 0.3f;
            frame.Fine("Rope", Shapes.Box(0.025f, rope, 0.025f), [Palette.Dark], new(side * Beam, Height - rope / 2, 0));
            Winter.Bell(frame, new(side * Beam, hanging, 0), colour);
        }
    }
}
