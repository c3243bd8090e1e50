/*
 * Records each address it is asked to open and reports success only for those that begin with
 * http.
 */
using Engine;

namespace Venmora.Tests.Workspace;

/// <summary>Notes which pages were opened.</summary>
sealed class Browser : IWebPages
{
    public List<string> Opened { get; } = [];

    public bool Open(string address)
    {
        Opened.Add(address);
        return address.StartsWith("http");
    }
}
