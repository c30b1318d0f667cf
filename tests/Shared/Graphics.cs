namespace Velorn.Tests.Shared;

/// <summary>Opens what a test draws on.</summary>
internal static class Graphics
{
    /// <summary>For tests that start the program itself.</summary>
    public static void Require() => Open(() => GraphicsContext.Offscreen(8, 8)).Dispose();

    /// <summary>
    /// The test is skipped on a computer without OpenGL. A build server has to have it, or nothing would be left to
    /// notice broken drawing.
    /// </summary>
    public static T Open<T>(Func<T> open)
    {
        try
        {
            return open();
        }
        catch (InvalidOperationException error) when (Environment.GetEnvironmentVariable("CI") == null)
        {
            Assert.Skip($"Nothing can be drawn here. {error.Message}");
            throw;
        }
    }
}
