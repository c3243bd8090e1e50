using System.Collections.Concurrent;

namespace LocalServer.Packing;

/// <summary>Packages in a folder: made when first asked for or all at once, kept until their sources or the packer change.</summary>
public sealed class PackageStore
{
    public const string Extension = ".VN";

    readonly string folder;
    readonly PackageList list;
    readonly ConcurrentDictionary<string, Lazy<Task<string>>> made = new();
    int newlyMade;

    public PackageStore(string contentFolder, string packageFolder)
    {
        folder = packageFolder;
        list = new PackageList(new ContentLists(contentFolder));
        RemoveOutdated(Fingerprint.Of(contentFolder));
    }

    /// <summary>The file of a package, which is made now when it isn't there yet; null when there is no such package.</summary>
    /// <param name="path">Below "/Bundles/Android/", in any letter case.</param>
    /// <exception cref="PackingException">Its sources are wrong.</exception>
    public async Task<string?> FindAsync(string path)
    {
        if (list.Find(path) is not { } package)
            return null;
        try
        {
            return await made.GetOrAdd(package.Path, _ => new(() => Task.Run(() => Make(package)))).Value;
        }
        catch
        {
            made.TryRemove(package.Path, out _); // The next caller tries again: a source may have been mended, or the disk was full.
            throw;
        }
    }

    /// <summary>Makes all packages that aren't there yet.</summary>
    /// <param name="progress">Is told the finished part, from 0 to 1.</param>
    /// <exception cref="PackingException">Some have wrong sources; all others are there.</exception>
    public async Task PackAllAsync(IProgress<float>? progress = null, CancellationToken cancel = default)
    {
        var (done, wrong) = (0, new ConcurrentBag<string>());
        // Somebody may be using the program meanwhile, and draw without a graphics card.
        var options = new ParallelOptions
        {
            CancellationToken = cancel,
            MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2),
        };
        await Parallel.ForEachAsync(list.All, options, async (package, _) =>
        {
            try
            {
                await FindAsync(package.Path);
            }
            catch (PackingException e)
            {
                wrong.Add(e.Message);
            }
            progress?.Report((float)Interlocked.Increment(ref done) / list.All.Count);
        });
        list.ForgetPictures();
        // Packing leaves hundreds of megabytes behind, which the rest of the program would not get back for long.
        if (Interlocked.Exchange(ref newlyMade, 0) > 0)
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        if (!wrong.IsEmpty)
            throw new PackingException(string.Join(Environment.NewLine, wrong.Distinct().Order()));
    }

    string Make(Package package)
    {
        var file = Path.Combine(folder, package.Path);
        if (File.Exists(file))
            return file;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        Write(file, package.Build());
        Interlocked.Increment(ref newlyMade);
        return file;
    }

    void RemoveOutdated(string fingerprint)
    {
        Directory.CreateDirectory(folder);
        // Left behind when the server was killed while it packed.
        foreach (var unfinished in Directory.EnumerateFiles(folder, "*.part", SearchOption.AllDirectories))
            if (File.GetLastWriteTimeUtc(unfinished) < DateTime.UtcNow.AddHours(-1))
                File.Delete(unfinished); // Another server may be writing the newer ones.
        var stamp = Path.Combine(folder, "sources.txt");
        if (File.Exists(stamp) && File.ReadAllText(stamp) == fingerprint)
            return;
        foreach (var old in list.All.Select(p => Path.Combine(folder, p.Path)).Where(File.Exists))
            File.Delete(old);
        Write(stamp, System.Text.Encoding.UTF8.GetBytes(fingerprint));
    }

    // Written beside and renamed, so that a package is whole or not there.
    static void Write(string file, ReadOnlySpan<byte> bytes)
    {
        const int mostTries = 10,
            pause = 50;
        var part = $"{file}.{Guid.NewGuid():n}.part";
        File.WriteAllBytes(part, bytes);
        for (var tries = 1; ; tries++)
        {
            try
            {
                File.Move(part, file, true);
                return;
            }
            // On Windows a virus scanner keeps each new file to itself for a moment.
            catch (Exception error) when (tries < mostTries && error is (IOException or UnauthorizedAccessException))
            {
                Thread.Sleep(pause);
            }
        }
    }
}
