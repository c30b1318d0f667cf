using System.Runtime.InteropServices;
using SDL;

namespace Velorn.Engine.Platform;

/// <summary>
/// The system's language. The runtime's own way needs a library that is not installed everywhere, and
/// without which the program would not start.
/// </summary>
internal static unsafe class SystemLocale
{
    /// <summary>Two letters, like "de"; empty if unknown.</summary>
    public static string Language
    {
        get
        {
            using var locales = SDL3.SDL_GetPreferredLocales();
            return locales is { Count: > 0 } ? Marshal.PtrToStringUTF8((nint)locales[0].language) ?? "" : "";
        }
    }
}
