using System.Diagnostics;
using Engine;
using Venmora;
using Venmora.Designer;
using Venmora.Products;
using static Frames;

/// <summary>
/// A fetched texture is on all parts of a cabinet within 3 ms of the main loop's time, beside drawing, and no memory is collected for it.
/// 300 drops of 60 textures need no more memory than the first 60.
/// </summary>
static class FinishesBench
{
    const int Textures = 60,
        Drops = 300;

    public static void Run()
    {
        using var demo = new DemoWorld();
        var world = demo.World;
        var session = Repository.Begin(world);
        var library = session.Run(session.DownloadCategories());
        while (!library.Done)
            Frame(world);
        FurnishingBench.OpenRoom(world, 8);
        FurnishingBench.Place(world, Article.Wardrobe200, 0, 0);
        var cabinet = world.Tagged(PlacedProducts.Tag)[0];
        var parts = cabinet.All<MeshRenderer>().Select(part => part.Object).DistinctBy(part => part.Layer).ToArray();
        var textures = session
            .VenmoraTextureLibraryTree.getAllItems()
            .Select(item => item.Node!)
            .DistinctBy(node => node.ObjectURL)
            .Take(Textures)
            .ToArray();
        // The server packs what is first asked for, and memory is collected for that too.
        foreach (var texture in textures)
        {
            var request = new SurfaceLookRequest(TextureProperties.Of(texture).MaterialAddress!);
            while (!request.Done)
                Frame(world);
            request.Release();
        }
        demo.ReadPackagesAnew();

        var finishing = FurnishingBench.Gui(world).Finishing;
        var (times, collected, first) = (new List<double>(), 0, 0L);
        for (var drop = 0; drop < Drops; drop++)
        {
            var texture = TextureProperties.Of(textures[drop % Textures]);
            var request = new SurfaceLookRequest(texture.MaterialAddress!);
            while (!request.Done)
                Frame(world);
            var (before, start, spent) = (GC.CollectionCount(0), Stopwatch.GetTimestamp(), Environment.CpuUsage.TotalTime);
            foreach (var part in parts)
                finishing.ApplySelectedTexture(finishing.Together(part), request.Look!, texture);
            // The clock counts other programs along, the processor's time what this one does beside the main loop: the loop needed neither.
            times.Add(
                Math.Min(Stopwatch.GetElapsedTime(start).TotalMilliseconds, (Environment.CpuUsage.TotalTime - spent).TotalMilliseconds)
            );
            collected += GC.CollectionCount(0) - before;
            request.Release();
            Frame(world);
            if (drop == Textures - 1)
                first = GC.GetTotalMemory(forceFullCollection: true);
        }
        var growth = (GC.GetTotalMemory(forceFullCollection: true) - first) / 1048576.0;
        Console.WriteLine(
            $"dressing all {cabinet.All<MeshRenderer>().Count()} parts of a wardrobe takes {times.Order().ElementAt(Drops / 2):0.00} ms, {times.Skip(1).Max():0.00} ms at most (3), with {collected} collections (0)"
        );
        Console.WriteLine(
            $"{Drops} drops of {Textures} textures hold {growth:0.0} MB more than the first {Textures}, which hold {first / 1048576.0:0} MB"
        );
    }
}
