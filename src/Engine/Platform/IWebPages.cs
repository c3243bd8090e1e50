using static SDL.SDL3;

namespace Engine;

/// <summary>Shows web pages to the user.</summary>
public interface IWebPages
{
    /// <summary>Whether the page is being shown. Only http and https addresses are.</summary>
    bool Open(string address);
}

/// <summary>Pages open in the system's browser.</summary>
public sealed class BrowserPages : IWebPages
{
    readonly Func<string, bool> open;

    public BrowserPages()
        : this(address => SDL_OpenURL(address)) { }

    internal BrowserPages(Func<string, bool> open) => this.open = open;

    public bool Open(string address)
    {
        // Anything else could start programs or show files.
        if (!Uri.TryCreate(address.Trim(), UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https"))
        {
            Log.Warning($"\"{address}\" is no web address and was not opened.");
            return false;
        }
        if (open(uri.AbsoluteUri))
            return true;
        Log.Warning("The browser could not be opened.");
        return false;
    }
}
