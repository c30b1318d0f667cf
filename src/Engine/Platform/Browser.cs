namespace Velorn.Engine.Platform;

/// <summary>Shows web pages in the player's browser. Without a window it only remembers them.</summary>
public sealed class Browser
{
    internal Browser() { }

    /// <summary>The page that was asked for last.</summary>
    public string? LastOpened { get; private set; }

    /// <summary>What really opens a page; false when it cannot.</summary>
    internal Func<string, bool>? Opener { get; set; }

    /// <summary>Opens a page of the web. Any other kind of address could start a program, so it is refused.</summary>
    public bool Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page) || page.Scheme is not ("http" or "https"))
        {
            Log.Warn($"Not a web address: {address}");
            return false;
        }
        LastOpened = page.AbsoluteUri;
        if (Opener?.Invoke(page.AbsoluteUri) != false)
            return true;
        Log.Warn($"The browser does not open {page.AbsoluteUri}");
        return false;
    }
}
