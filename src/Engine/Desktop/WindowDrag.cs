using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Velorn.Engine.Desktop;

/// <summary>
/// Windows and macOS hold a program up while somebody drags its window's edge, until he lets go. They only ask it for pictures;
/// without them, the window would keep one of its old size, and rubbish beside it.
/// </summary>
internal sealed unsafe class WindowDrag : IDisposable
{
    private readonly GCHandle self;

    public WindowDrag()
    {
        self = GCHandle.Alloc(this);
        SDL_AddEventWatch(&Watch, GCHandle.ToIntPtr(self));
    }

    /// <summary>Draws a picture of the window's new size.</summary>
    public Action? Asks { get; set; }

    /// <summary>A picture is drawn for it just now. Whoever looked for events would take them from the system.</summary>
    public bool IsAsking { get; private set; }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Watch(nint drag, SDL_Event* happened)
    {
        if (happened->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && happened->window.data1 == 1)
            ((WindowDrag)GCHandle.FromIntPtr(drag).Target!).Ask();
        return true;
    }

    private void Ask()
    {
        if (IsAsking)
            return;
        IsAsking = true;
        try
        {
            Asks?.Invoke();
        }
        catch (Exception error)
        {
            // It must not reach the system, which has called this.
            Log.ErrorAt("the window's new size", error);
        }
        IsAsking = false;
    }

    public void Dispose()
    {
        SDL_RemoveEventWatch(&Watch, GCHandle.ToIntPtr(self));
        self.Free();
    }
}
