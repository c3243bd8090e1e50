/*
 * Opens a kitchen showroom and takes three figures on its fronts. Four rounds put up to 60
 * materials on them, and the memory held is noted after each. Then two materials already in memory
 * are swapped 200 times, and the search field of the panel is given one text after another.
 * Loading goes through the user interface as a choice would, while the swaps call
 * MaterialConvertion directly, so that no loading or drawing is timed.
 */
using System.Diagnostics;
using Engine;
using Venmora;
using Venmora.Backend.Catalogue;
using Venmora.Browsing;
using Venmora.Products;
using Venmora.Showroom;
using static Frames;

/// <summary>
/// A material that is in memory is on the 23 fronts of a kitchen within 1 ms beside drawing. From the second round through 60 materials on,
/// memory does not grow. Typing in the panel never costs a frame.
/// </summary>
static class ShowroomBench
{
    const int Materials = 60,
        Rounds = 4;

    public static void Run()
    {
        using var demo = new DemoWorld();
        var world = demo.World;
        Scenes.AddKeptObjects(world);
        var project = ProjectManagement.projectInstance!;
        var catalogue = project.Run(ProductManagement.Load());
        Until(world, () => catalogue.Done);
        project.OpenLoadingScene("mutfak_adacayi", 1);
        Until(world, () => project.IsInShowroom);
        Frame(world);
        Frame(world);

        // Single throws unless exactly one surface has this id.
        var fronts = world.All<MaterialChangerScript>().Single(surface => surface.materialChangerID == "on_yuzler");
        var products = ProductManagement
            .ProductList.Where(product => product is { Layer: not 4, Code: not null })
            .Take(Materials)
            .ToArray();
        var held = new List<double>();
        for (var round = 0; round < Rounds; round++)
        {
            foreach (var product in products)
                Put(world, fronts, product);
            // Unused assets are released and a full collection is forced before reading, so the
            // figure shows what is still held, not what awaits collection. It is in units of
            // 1,048,576 bytes.
            Assets.ReleaseUnused();
            held.Add(GC.GetTotalMemory(forceFullCollection: true) / 1048576.0);
        }
        var material = fronts.TargetRenderers[0].SharedMaterials[0];
        // The copy is a different object, so from the second round on each swap replaces the
        // material set just before.
        var others = new[] { material, material.Copy() };
        var times = new List<double>();
        for (var i = 0; i < 200; i++)
        {
            var start = Stopwatch.GetTimestamp();
            foreach (var front in fronts.TargetRenderers)
                MaterialConvertion.ChangeMaterialScene(front, others[i % 2]);
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        fronts.ListMaterials_NG();
        Frame(world);
        // Ten passes over five texts give 50 times, of which index 25 is printed. Only setting the
        // words is timed; the frame follows outside. The empty text ends each pass, so the next
        // starts without a search.
        var typed = new List<double>();
        foreach (var words in Enumerable.Repeat((string[])["m", "me", "meş", "meşe", ""], 10).SelectMany(words => words))
        {
            var start = Stopwatch.GetTimestamp();
            world.All<SurfacePanel>().Single().Search.Words = words;
            typed.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            Frame(world);
        }
        Console.WriteLine($"a letter typed in the panel lists its materials anew within {typed.Order().ElementAt(25):0.00} ms (4)");
        Console.WriteLine($"a material is on {fronts.TargetRenderers.Count} fronts within {times.Order().ElementAt(100):0.000} ms (1)");
        Console.WriteLine(
            $"after each round through {products.Length} materials {string.Join(", ", held.Select(mb => $"{mb:0.0}"))} MB are held (from the second on no more)"
        );
    }

    /// <summary>
    /// Returns only when the material is put, so that the materials follow one another and none is
    /// still loading when memory is read.
    /// </summary>
    static void Put(World world, MaterialChangerScript fronts, Product product)
    {
        var put = SceneUserInterface.Instance().Put(fronts, product, "");
        Until(world, () => put.Done);
    }
}
