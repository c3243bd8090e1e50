using LocalServer;
using LocalServer.Content;
using LocalServer.Packing;

namespace Venmora.Tests.Workspace;

/// <summary>The demo's server, shared by the tests of a class.</summary>
public sealed class DemoServer : IDisposable
{
    // Packages take long to make, so all servers have the same, and no test waits for them.
    static readonly Lazy<string> packages = new(Pack);

    internal static string Packages => packages.Value;

    readonly string folder = Directory.CreateTempSubdirectory("venmora-").FullName;

    public DemoServer() => Server = Server.Start(new ServerOptions { DataFolder = folder, PackageFolder = packages.Value });

    /// <param name="content">Another catalogue.</param>
    internal DemoServer(string content) => Server = Server.Start(new ServerOptions { DataFolder = folder, ContentFolder = content });

    /// <summary>Somebody else's.</summary>
    internal DemoServer(Server server) => Server = server;

    public Server Server { get; }

    public void Dispose()
    {
        Server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    static string Pack()
    {
        var folder = Path.Combine(AppContext.BaseDirectory, "packages");
        using var claim = Claim(folder + ".lock");
        new PackageStore(ContentFolder.Find(), folder).PackAllAsync().GetAwaiter().GetResult();
        return folder;
    }

    /// <summary>Several processes may run tests at once.</summary>
    static FileStream Claim(string file)
    {
        while (true)
        {
            try
            {
                return new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException) when (File.Exists(file))
            {
                Thread.Sleep(50);
            }
        }
    }
}
