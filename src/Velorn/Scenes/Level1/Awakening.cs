namespace Velorn.Scenes.Level1;

/// <summary>The opening cinematic of a new game: waking up on the bed.</summary>
internal static class Awakening
{
    /// <summary>The eyes' position at the start, relative to the player's middle.</summary>
    private static readonly Vector3 standing = new(0, 0.66f, 0);

    // On the bed, relative to the same point. The first seven seconds are black.
    private static readonly Vector3 lying = new(-2.9f, -0.25f, -0.4f), sitting = new(-2.5f, 0.2f, 0.2f), rising = new(-1.6f, 0.45f, 0.5f);

    public static AnimationClip Clip { get; } = new AnimationClip("NewGameIntro")
        .Move("", (0, lying), (10.5f, lying), (12.6f, sitting), (14.2f, sitting), (15.6f, rising), (17.6f, standing))
        .Turn("", (0, new(-74, 20, 14)), (8.5f, new(-70, 24, 12)), (10.5f, new(-62, 40, 8)), (12.6f, new(4, 62, 0)),
            (14.2f, new(-2, 34, 0)), (15.6f, new(3, 8, 0)), (17.6f, Vector3.Zero));
}
