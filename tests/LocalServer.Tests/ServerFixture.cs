/*
 * Keeps one server on a temporary data folder for the test classes of one collection, and makes
 * its callers when they are first used.
 */
namespace LocalServer.Tests;

/// <summary>One running server for many tests; each makes what it works with.</summary>
public sealed class ServerFixture : IDisposable
{
    /// <summary>
    /// Property initializers run before this body, so the folder exists by now.
    /// </summary>
    public ServerFixture() => Server = Server.Start(new ServerOptions { DataFolder = Folder });

    public string Folder { get; } = Directory.CreateTempSubdirectory("venmora-server").FullName;

    public Server Server { get; }

    /// <summary>Elif, who sells.</summary>
    internal Caller Staff => field ??= new Caller(Server).SignIn(Server.DemoAccounts.First(account => account.IsStaff));

    /// <summary>Mert, who buys.</summary>
    internal Caller Customer => field ??= new Caller(Server).SignIn(Server.DemoAccounts.First(account => !account.IsStaff));

    internal Caller Nobody => field ??= new Caller(Server);

    public void Dispose()
    {
        // The server goes first, because files it holds open could keep the folder from being
        // deleted.
        Server.Dispose();
        Directory.Delete(Folder, recursive: true);
    }
}

[CollectionDefinition(Name)]
public sealed class RunningServer : ICollectionFixture<ServerFixture>
{
    public const string Name = "running server";
}
