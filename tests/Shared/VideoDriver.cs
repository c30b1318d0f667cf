using static SDL.SDL3;

namespace Velorn.Tests.Shared;

/// <summary>Opens the windows of a test on a chosen kind of screen, whatever the surroundings prefer.</summary>
internal sealed class VideoDriver : IDisposable
{
    public VideoDriver(string name) =>
        SDL_SetHintWithPriority(SDL_HINT_VIDEO_DRIVER, name, SDL.SDL_HintPriority.SDL_HINT_OVERRIDE);

    public void Dispose() => SDL_ResetHint(SDL_HINT_VIDEO_DRIVER);
}
