using System.Runtime.InteropServices;

namespace Velorn.Tests.Shared;

/// <summary>Asks a window to close, as the button in its title bar does. xdotool can only destroy windows.</summary>
internal static partial class CloseButton
{
    private const int ClientMessage = 33;

    // The size is that of the platform's largest event.
    [StructLayout(LayoutKind.Sequential, Size = 192)]
    private struct Message
    {
        public int Type;
        public nuint Serial;
        public int IsSent;
        public nint Display;
        public nuint Window;
        public nuint Kind;
        public int Format;
        public nuint What;
        public nuint When;
    }

    public static void Press(string display, string window)
    {
        var connection = Open(display);
        Assert.True(connection != 0, $"No screen {display}");
        var message = new Message
        {
            Type = ClientMessage,
            Window = nuint.Parse(window),
            Kind = FindAtom(connection, "WM_PROTOCOLS", 0),
            Format = 32,
            What = FindAtom(connection, "WM_DELETE_WINDOW", 0),
        };
        Send(connection, message.Window, 0, 0, ref message);
        Close(connection);
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XOpenDisplay", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint Open(string display);

    [LibraryImport("libX11.so.6", EntryPoint = "XInternAtom", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nuint FindAtom(nint display, string name, int onlyIfExists);

    [LibraryImport("libX11.so.6", EntryPoint = "XSendEvent")]
    private static partial int Send(nint display, nuint window, int propagate, nint mask, ref Message message);

    [LibraryImport("libX11.so.6", EntryPoint = "XCloseDisplay")]
    private static partial int Close(nint display);
}
