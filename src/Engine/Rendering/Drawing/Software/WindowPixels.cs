using SDL;
using static SDL.SDL3;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// Shows pictures on the window without OpenGL, which in software drawing could only do so while nothing else is being drawn. Any
/// thread may write them and show them; all else belongs to the context's own.
/// </summary>
internal sealed unsafe class WindowPixels(SDL_Window* window)
{
    private readonly SharedWork<Action> finishing = new(static finish => finish());
    private readonly List<Action> last = [];
    private SDL_Surface* surface;

    /// <summary>Once the window could not be had this way, nobody asks again.</summary>
    private bool isRefused = !CanBeHad();

    /// <summary>Asks for the window's pixels as they are to be from now on. False if it has none of that size.</summary>
    public bool Take(int width, int height)
    {
        Wait();
        if (isRefused)
            return false;
        surface = SDL_GetWindowSurface(window);
        isRefused = surface == null || surface->format is not (SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888);
        return !isRefused && (surface->w, surface->h) == (width, height);
    }

    /// <summary>A row of them, counted from the top: four bytes each, blue first.</summary>
    public Span<uint> Row(int y) => new((byte*)surface->pixels + y * surface->pitch, surface->w);

    /// <summary>Lets one of the crew finish a picture, while the caller does something else.</summary>
    /// <param name="finish">Writes all pixels, together with the others, and shows them at last.</param>
    public void Begin(Action finish, Crew crew)
    {
        last.Clear();
        last.Add(finish);
        finishing.Begin(last, crew);
    }

    /// <summary>Waits until the last picture is on the window.</summary>
    public void Wait() => finishing.Finish();

    /// <summary>If the window has got another size meanwhile, this does nothing.</summary>
    public void Show()
    {
        var all = new SDL_Rect { w = surface->w, h = surface->h };
        SDL_UpdateWindowSurfaceRects(window, &all, 1);
    }

    /// <summary>Elsewhere, the library would draw them with a device of its own.</summary>
    private static bool CanBeHad()
    {
        if (SDL_GetCurrentVideoDriver() is not ("x11" or "offscreen"))
            return false;
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
        return true;
    }
}
