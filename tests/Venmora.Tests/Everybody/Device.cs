using System.Reflection;
using System.Runtime.Loader;
using LocalServer;

namespace Venmora.Tests.Everybody;

/// <summary>
/// The program of one device. What it keeps for its whole process is apart from that of other devices, so several people work at the same time.
/// </summary>
sealed class Device : AssemblyLoadContext
{
    static readonly string[] own = ["Venmora.Tests", "Venmora", "Engine"];

    protected override Assembly? Load(AssemblyName name) =>
        own.Contains(name.Name) ? LoadFromAssemblyPath(Path.Combine(AppContext.BaseDirectory, $"{name.Name}.dll")) : null;

    /// <summary>The types of each device are others, so the one who sits there goes by no type here.</summary>
    public dynamic Start(Server server, string folder) =>
        Activator.CreateInstance(LoadFromAssemblyName(new(own[0])).GetType(typeof(Person).FullName!)!, server, folder)!;
}
