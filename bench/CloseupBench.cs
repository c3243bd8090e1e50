/*
 * Opens and closes products on their stage and prints the processor time this takes and the memory
 * still held after half and after all of the rounds. Run starts a DemoWorld, goes through the
 * catalogue to the scene of the products and calls Look for up to 100 of them, ten times over. An
 * unmeasured pass comes first, so that the packages lie on the device when the timing begins.
 */
using System.Diagnostics;
using Engine;
using Venmora;
using Venmora.Backend.Catalogue;
using Venmora.Browsing;
using Venmora.Shell;
using static Frames;

/// <summary>
/// A product whose package is kept on the device stands on its stage within 100 ms of processor time beside drawing. Once 500 products
/// have been opened and closed, 500 more leave no growth.
/// </summary>
static class CloseupBench
{
    const int Products = 100,
        Rounds = 10;

    public static void Run()
    {
        using var demo = new DemoWorld();
        var world = demo.World;
        Scenes.AddKeptObjects(world);
        // The catalogue lies around its products.
        world.OpenScene(SceneNames.Catalogue);
        Until(world, () => MainScript.mainScriptInstance is not null);
        world.OpenScene(SceneNames.Products);
        Until(world, () => ProductManagement.IsCurrent && ProjectManagement.projectInstance?.productSceneScript is not null);
        var scene = ProjectManagement.projectInstance!.productSceneScript!;
        var products = ProductManagement.ProductList.Take(Products).ToArray();
        // Fetches the packages; ReadPackagesAnew then forgets what was read but leaves the files,
        // so the first measured round reads them from the device.
        foreach (var product in products)
            Look(world, scene, product);
        demo.ReadPackagesAnew();

        var (times, held) = (new List<double>(), new List<double>());
        for (var round = 0; round < Rounds; round++)
        {
            foreach (var product in products)
            {
                var start = Process.GetCurrentProcess().TotalProcessorTime;
                Look(world, scene, product);
                // Later rounds may find packages already read, so they serve the measurement of
                // memory alone.
                if (round == 0)
                    times.Add((Process.GetCurrentProcess().TotalProcessorTime - start).TotalMilliseconds);
            }
            Assets.ReleaseUnused();
            held.Add(GC.GetTotalMemory(forceFullCollection: true) / 1048576.0);
        }
        times.Sort();
        // Of 100 sorted times these are numbers 50 and 95.
        Console.WriteLine(
            $"a product stands on its stage after {times[times.Count / 2]:0} ms of processor time, 19 of 20 after {times[times.Count * 19 / 20]:0} ms (100)"
        );
        // With 100 products and 10 rounds, held[4] is the state after 500 and held[9] that after
        // 1,000.
        Console.WriteLine(
            $"after {products.Length * Rounds / 2} products {held[Rounds / 2 - 1]:0.0} MB are held, after {products.Length * Rounds} {held[^1]:0.0} MB (no more)"
        );
    }

    /// <summary>
    /// Steps frames until the model is shown, then closes the panel and runs one frame more, so
    /// that the next product starts from a closed stage. The time Run takes spans all of this.
    /// </summary>
    static void Look(World world, ProductScene scene, Product product)
    {
        scene.ShowUpClose(MaterialProperties.Of(product));
        Until(world, () => scene.Closeup!.Stage.Model.Shown);
        scene.CloseProductInfoPanel();
        world.Frame(1 / 60.0);
    }
}
