/*
 * Checks how PackageStore keeps built packages on disk: built once for many callers, reused by a
 * later store, rebuilt after a source changes, and tried again after a failure. A second store on
 * the same folder stands for a restarted server.
 */
using LocalServer.Packing;
using LocalServer.Tests.Content;

namespace LocalServer.Tests.Packing;

public sealed class PackageStoreTests : IDisposable
{
    /// <summary>
    /// Hides System.IO.Path within the class, which is why that is written out in full below.
    /// </summary>
    const string Path = $"ZAV/doku/{Article.ClayPaint}.VN";

    /// <summary>
    /// One copy per test, not a shared fixture, because tests here change the sources.
    /// </summary>
    readonly ContentCopy content = new();

    string Packages => System.IO.Path.Combine(content.Root, "packages");

    public void Dispose() => content.Dispose();

    [Fact]
    public async Task A_package_is_made_once_for_all_who_ask_and_kept_for_the_next_start()
    {
        var store = new PackageStore(content.Folder, Packages);
        // Twenty overlapping requests must all end with the same file.
        var asked = await Task.WhenAll(Enumerable.Range(0, 20).Select(_ => store.FindAsync(Path)));
        var file = Assert.Single(asked.Distinct())!;
        var made = File.GetLastWriteTimeUtc(file);

        Assert.Equal(file, await new PackageStore(content.Folder, Packages).FindAsync(Path));

        Assert.Equal(made, File.GetLastWriteTimeUtc(file));
        // No temporary or second file may remain beside the package.
        Assert.Single(Directory.EnumerateFiles(System.IO.Path.GetDirectoryName(file)!));
    }

    [Fact]
    public async Task Packages_are_made_anew_when_a_source_changes()
    {
        var before = File.ReadAllBytes((await new PackageStore(content.Folder, Packages).FindAsync(Path))!);
        File.WriteAllText(
            content.At("materials.json"),
            File.ReadAllText(content.At("materials.json")).Replace("\"sizeCm\": [50.0, 50.0]", "\"sizeCm\": [70.0, 50.0]")
        );

        var after = File.ReadAllBytes((await new PackageStore(content.Folder, Packages).FindAsync(Path))!);

        Assert.NotEqual(before, after);
    }

    [Fact]
    public async Task A_source_that_was_wrong_can_be_mended_while_the_server_runs()
    {
        var picture = content.At("materials", "boya_kil", "albedo.jpg");
        var right = File.ReadAllBytes(picture);
        File.WriteAllText(picture, "no picture");
        var store = new PackageStore(content.Folder, Packages);
        // The same store is asked again below, so it must not hold on to the failed attempt.
        await Assert.ThrowsAsync<PackingException>(() => store.FindAsync(Path));

        File.WriteAllBytes(picture, right);

        Assert.True(File.Exists(await store.FindAsync(Path)));
    }
}
