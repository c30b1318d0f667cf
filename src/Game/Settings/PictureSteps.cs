namespace Velorn.Game.Settings;

/// <summary>What each step of the picture settings means for the renderer. 0 is always the fastest.</summary>
public static class PictureSteps
{
    public const int Qualities = 3;
    public const int Smoothings = 4;
    public const int Reflections = 3;
    public const int Resolutions = 4;
    public const int FullResolution = Resolutions - 1;

    /// <summary>
    /// The pictures that are chosen by themselves, best first, and what a frame costs as a part of the first one's. They were
    /// chosen side by side, in five rooms: fewer pixels harm less than missing glow, shine and shadows, and cost less. The last
    /// one is still good; the player may go below it.
    /// </summary>
    public static readonly (int Quality, int Resolution, float Cost)[] Line = [(2, 3, 1), (1, 3, 0.7f), (1, 2, 0.45f), (1, 1, 0.32f)];

    /// <summary>A window lower than that has as many lines as one of this height, if there is room for them. On fewer, no sign could be read.</summary>
    private const int SmallWindow = 720;

    /// <summary>As parts of the window's size.</summary>
    private static readonly float[] resolutions = [1 / 3f, 0.5f, 2 / 3f, 1];

    private static readonly int[] edgeSamples = [0, 1, 4, 8];
    private static readonly int[] reflectionSides = [0, 128, 256];

    /// <summary>The best place on the line where a frame takes no longer than that, judged by how long it takes at another place.</summary>
    public static int FindPlace(int from, float seconds, float longest)
    {
        var found = Array.FindIndex(Line, one => seconds * one.Cost / Line[from].Cost <= longest);
        return found < 0 ? Line.Length - 1 : found;
    }

    /// <summary>Sets the quality step and the smoothing and reflections that belong to it.</summary>
    public static void SetAll(GraphicsQuality picture, int step)
    {
        SetQuality(picture, step);
        SetSmoothing(picture, SmoothingOf(step));
        SetReflections(picture, step);
    }

    /// <summary>The edge smoothing that belongs to a quality step.</summary>
    public static int SmoothingOf(int quality) => quality + 1;

    /// <summary>Textures, lights and shadows.</summary>
    public static void SetQuality(GraphicsQuality picture, int step)
    {
        picture.HasBloom = true;
        picture.SmallestPart = step == 0 ? 0.008f : 0.0055f;
        picture.HasCreases = step == 2;
        picture.HasShine = step > 0;
        picture.TextureLimit = step == 0 ? 1 : 0;
        picture.SlopeSamples = step switch { 0 => 1, 1 => 4, _ => 16 };
        picture.LightsPerObject = step == 0 ? 1 : 4;
        (picture.ShadowDistance, picture.ShadowSide) = step switch { 0 => (0f, 1024), 1 => (40f, 1024), _ => (80f, 2048) };
    }

    public static void SetSmoothing(GraphicsQuality picture, int step) => picture.EdgeSamples = edgeSamples[step];

    /// <summary>The size of the 3D picture, as a part of the window's.</summary>
    /// <param name="height">The window's, in pixels.</param>
    public static float ResolutionOf(int step, int height) => MathF.Min(1, resolutions[step] * MathF.Max(1, (float)SmallWindow / height));

    public static void SetReflections(GraphicsQuality picture, int step) => picture.ReflectionSide = reflectionSides[step];
}
