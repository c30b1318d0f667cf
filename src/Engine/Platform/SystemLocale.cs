using System.Runtime.InteropServices;
using SDL;

namespace Velorn.Engine.Platform;

/// <summary>
/// What language the player's system speaks. The runtime would need a library of the system's for that, which is not
/// everywhere, and without which a program that asks for it doesn't even start.
/// </summary>
internal static unsafe class SystemLocale
{
    /// <summary>Two letters, like "de"; empty when the system doesn't say.</summary>
    public static string Language
    {
        get
        {
            using var locales = SDL3.SDL_GetPreferredLocales();
            return locales is { Count: > 0 } ? Marshal.PtrToStringUTF8((nint)locales[0].language) ?? "" : "";
        }
    }
}
