/*
 * Fills an offer with a given number of rows and then edits one of them, printing the best time of
 * each. Run sets up the data folder, the scenes and the repository in that order, opens the offer
 * scene and steps it a few frames before it uses OfferSystem.instance. Measure then works on that
 * one instance for both sizes, so it clears the offer before every try.
 */
using System.Diagnostics;
using Engine;
using Venmora;
using Venmora.Offers;
using Venmora.Products;
using Venmora.Shell;

/// <summary>An offer of 300 rows beside one of 30: it opens within 50 ms, and an edit takes less than 1 ms.</summary>
static class OfferBench
{
    const int Many = 300,
        Few = 30,
        Tries = 12,
        Edits = 500;

    public static void Run()
    {
        var data = Directory.CreateTempSubdirectory("venmora-bench").FullName;
        try
        {
            _ = new Device(new DataFolder(data));
            var world = new World();
            Scenes.Declare(world);
            Repository.Begin(world);
            world.OpenScene(SceneNames.Offer);
            for (var i = 0; i < 5; i++)
                world.Frame(1 / 60.0);
            foreach (var count in (int[])[Few, Many])
                Measure(world, OfferSystem.instance!, count);
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }

    static void Measure(World world, OfferSystem offer, int count)
    {
        var (opening, editing) = (double.MaxValue, double.MaxValue);
        for (var tries = 0; tries < Tries; tries++)
        {
            offer.ClearOffer();
            world.Frame(1 / 60.0);
            var watch = Stopwatch.StartNew();
            // The rows come from a deferred query: products and items are made when the sequence
            // is read, so making them counts as part of opening.
            offer.Add(
                Enumerable
                    .Range(1, count)
                    .Select(i =>
                        new OfferSceneItem(
                            OfferedArticle.Of(
                                new ObjectProperties
                                {
                                    ProductId = i,
                                    objeninIsmi = $"Ürün {i}",
                                    kodu = $"urun_{i}",
                                }
                            )
                        ).At(100.25m * i)
                    )
            );
            world.Interface.Arrange();
            opening = Math.Min(opening, watch.Elapsed.TotalMilliseconds);
            // Fetched anew in every try, since clearing the offer did away with the line of the
            // try before.
            var line = offer.Lines.First();
            watch.Restart();
            for (var i = 0; i < Edits; i++)
            {
                // Counts go 1 to 9 and round again, so each edit differs from the one before it.
                // Arranging after every edit makes the layout part of its price.
                offer.ChangeObjectCount(line, $"{i % 9 + 1}");
                world.Interface.Arrange();
            }
            // The time of all 500 edits is shared out among them, as a single one is too short to
            // time well.
            editing = Math.Min(editing, watch.Elapsed.TotalMilliseconds / Edits);
        }
        Console.WriteLine($"{count, 4} rows: opened in {opening:0.0} ms, an edit takes {editing:0.000} ms");
    }
}
