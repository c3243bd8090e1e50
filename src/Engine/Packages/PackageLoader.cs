using System.Buffers;
using System.Security.Cryptography;
using System.Text;

namespace Engine;

/// <summary>
/// Loads packages by address and version. Each version is downloaded once and kept on the disk; reading and building happen beside the
/// main loop.
/// </summary>
public sealed class PackageLoader
{
    const long LargestFile = 256L << 20,
        LargestPooled = 2L << 20;

    /// <summary>The common pool keeps arrays for each thread, and every package may be read on another one.</summary>
    static readonly ArrayPool<byte> buffers = ArrayPool<byte>.Create((int)LargestPooled, 2);

    static PackageLoader? current;
    static readonly SemaphoreSlim building = new(Math.Max(1, Environment.ProcessorCount / 2));

    readonly string folder;
    readonly ComponentTypes types;
    readonly Dictionary<(string, int), WeakReference<PackageLoad>> loads = [];

    public PackageLoader(string folder, ComponentTypes types)
    {
        (this.folder, this.types) = (folder, types);
        Directory.CreateDirectory(folder);
        // Left behind by downloads that were under way when the program was killed.
        foreach (var unfinished in Directory.EnumerateFiles(folder, "*.part"))
            Files.RemoveUnneeded(unfinished);
        current = this;
    }

    /// <summary>The loader the program runs with; a test makes its own.</summary>
    public static PackageLoader Current => current ?? throw new InvalidOperationException("No package loader has been made yet.");

    /// <summary>A download that stands still for this long has failed.</summary>
    public TimeSpan Patience { get; set; } = TimeSpan.FromSeconds(30);

    public PackageRequest Load(string address, int version = 0)
    {
        lock (loads)
        {
            // A package stays known for as long as somebody uses it.
            if (loads.TryGetValue((address, version), out var known) && known.TryGetTarget(out var load) && load.Join())
                return new PackageRequest(load);
            load = new PackageLoad();
            load.Join();
            loads[(address, version)] = new(load);
            load.Start((self, stop) => Fetch(self, address, version, stop));
            return new PackageRequest(load);
        }
    }

    /// <summary>Whether the package can be loaded without a network.</summary>
    public bool IsKept(string address, int version = 0) => File.Exists(FileOf(address, version));

    /// <summary>Forgets everything on the disk; packages in use stay as they are.</summary>
    public void Clear()
    {
        lock (loads)
            loads.Clear();
        foreach (var file in Directory.EnumerateFiles(folder, "*.VN"))
        {
            try
            {
                File.Delete(file);
            }
            catch (IOException error)
            {
                Log.Warning($"A kept package was not removed: {error.Message}");
            }
        }
    }

    internal void ForgetUnused()
    {
        lock (loads)
            foreach (var (key, load) in loads)
                if (!load.TryGetTarget(out _))
                    loads.Remove(key);
    }

    internal static void ForgetUnusedOfCurrent() => current?.ForgetUnused();

    string FileOf(string address, int version)
    {
        var end = address.Split('?')[0];
        var name = Path.GetFileNameWithoutExtension(end[(end.LastIndexOf('/') + 1)..]);
        // A server on this machine may have another port each time.
        var place = Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.IsLoopback ? uri.PathAndQuery : address;
        var mark = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(place)).AsSpan(0, 8));
        return Files.Inside(folder, $"{name}-{mark}-{version}.VN");
    }

    async Task<PackageContent> Fetch(PackageLoad load, string address, int version, CancellationToken stop)
    {
        var path = FileOf(address, version);
        if (File.Exists(path) && !await IsOutdated(path, address, stop))
        {
            try
            {
                return await Build(budget => Build(path, budget), stop);
            }
            catch (Exception error) when (error is PackageException or IOException)
            {
                Log.Warning($"The kept package \"{path}\" cannot be used and is downloaded again: {error.Message}");
            }
        }
        var beside = Files.Beside(path);
        try
        {
            await Download(load, address, beside, stop);
            // Only what could be read is kept: a wrong reply must not stay for ever.
            var content = await Build(budget => Build(beside, budget), stop);
            try
            {
                Files.Place(beside, path, replace: true);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Log.Warning($"\"{path}\" cannot be kept: {error.Message}");
            }
            return content;
        }
        catch (DiskFailed error)
        {
            // Nobody has to do without the product because of that.
            Log.Warning($"\"{path}\" cannot be kept: {error.Message}");
        }
        finally
        {
            Files.RemoveUnneeded(beside);
        }
        var memory = new MemoryStream();
        await Download(load, address, memory, stop);
        return await Build(
            budget =>
            {
                budget.Spend(memory.Length);
                return PackageContent.Read(memory.GetBuffer().AsMemory(0, (int)memory.Length), types, budget);
            },
            stop
        );
    }

    sealed class DiskFailed(Exception error) : Exception(error.Message);

    /// <summary>
    /// A server on this machine makes its packages anew without giving them new versions, and asking it costs nothing. While it does not
    /// answer, what is kept will do.
    /// </summary>
    async Task<bool> IsOutdated(string path, string address, CancellationToken stop)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var place) || !place.IsLoopback)
            return false;
        var outdated = false;
        try
        {
            using var message = new HttpRequestMessage(HttpMethod.Head, place);
            await Network.Exchange(
                message,
                Patience,
                stop,
                reply => outdated = reply.IsSuccessStatusCode && reply.Content.Headers.LastModified > File.GetLastWriteTimeUtc(path),
                _ => default
            );
        }
        catch (Exception error) when (error is HttpRequestException or IOException or TimeoutException) { }
        return outdated;
    }

    async Task Download(PackageLoad load, string address, string path, CancellationToken stop)
    {
        FileStream file;
        try
        {
            file = new FileStream(path, FileMode.CreateNew, FileAccess.Write, FileShare.None, 1, useAsync: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new DiskFailed(error);
        }
        await using (file)
            await Download(load, address, file, stop);
    }

    async Task Download(PackageLoad load, string address, Stream to, CancellationToken stop)
    {
        using var message = new HttpRequestMessage(HttpMethod.Get, address);
        long length = 0,
            arrived = 0;
        await Network.Exchange(
            message,
            Patience,
            stop,
            reply =>
            {
                if (!reply.IsSuccessStatusCode)
                {
                    var refusal = $"{(int)reply.StatusCode} {reply.ReasonPhrase}";
                    throw (int)reply.StatusCode is 502 or 503 or 504 ? new HttpRequestException(refusal) : new PackageException(refusal);
                }
                length = reply.Content.Headers.ContentLength ?? 0;
            },
            async piece =>
            {
                arrived += piece.Length;
                if (Math.Max(length, arrived) > LargestFile)
                    throw new PackageException("The package is too large.");
                if (length > 0)
                    load.Progress = Math.Min(1, (float)arrived / length);
                try
                {
                    await to.WriteAsync(piece, stop);
                }
                catch (IOException error)
                {
                    throw new DiskFailed(error);
                }
            }
        );
    }

    static async Task<PackageContent> Build(Func<MemoryBudget, PackageContent> read, CancellationToken stop)
    {
        await building.WaitAsync(stop);
        try
        {
            using var budget = new MemoryBudget();
            return read(budget);
        }
        finally
        {
            building.Release();
        }
    }

    PackageContent Build(string path, MemoryBudget budget)
    {
        using var file = File.OpenHandle(path);
        var length = RandomAccess.GetLength(file);
        budget.Spend(length);
        // The pool never gives its arrays back, so large ones stay out of it.
        var pooled = length <= LargestPooled ? buffers.Rent((int)length) : null;
        try
        {
            var buffer = pooled ?? GC.AllocateUninitializedArray<byte>((int)length);
            var read = 0;
            while (read < length && RandomAccess.Read(file, buffer.AsSpan(read, (int)length - read), read) is > 0 and var count)
                read += count;
            return PackageContent.Read(buffer.AsMemory(0, read), types, budget);
        }
        finally
        {
            if (pooled is not null)
                buffers.Return(pooled);
        }
    }
}
