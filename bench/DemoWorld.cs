using System.Numerics;
using Engine;
using LocalServer;
using Venmora;
using Venmora.Backend;
using Venmora.Shell;

/// <summary>The program without a window on a device of its own, with the demo's server beside it.</summary>
sealed class DemoWorld : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("venmora-bench").FullName;
    readonly Server server;

    public DemoWorld()
    {
        server = Server.Start(new ServerOptions { DataFolder = Path.Combine(folder, "server") });
        QVS_URL.Configure(server.Address, server.Address);
        LoginConfiguration.Configure(server.Address);
        _ = new Device(new DataFolder(folder));
        ReadPackagesAnew();
        PreferenceStore.SetString("Language", "TR");
        Scenes.Declare(World);
    }

    public World World { get; } = new() { WindowSize = new Vector2(1440, 900) };

    /// <summary>Forgets what has been read; the files stay on the device.</summary>
    public void ReadPackagesAnew() => _ = new PackageLoader(Path.Combine(folder, "packages"), PackageTypes.Make());

    public void Dispose()
    {
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
