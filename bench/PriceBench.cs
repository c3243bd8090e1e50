/*
 * Averages the processor time of ProductPrice.Of over 200 calls on one set of 25 parts with 24
 * pieces each, where the set's CatalogSelection holds five choices for every part. The same number
 * of calls runs beforehand and is not timed, so that compilation and first use stay out of the
 * figure. The figure is only printed beside its limit; exceeding it does not fail the run.
 */
using System.Diagnostics;
using Engine;
using Venmora.Backend;
using Venmora.Products;

/// <summary>The price of a configured set, as it is shown anew after every choice: 25 parts take at most 1 ms of processor time.</summary>
static class PriceBench
{
    const int Parts = 25,
        Pieces = 24,
        Choices = 5,
        Rounds = 200;

    public static void Run()
    {
        var world = new World();
        var set = new SceneObject("set", new ObjectProperties { GroupedObject = true }, new CatalogSelection())
        {
            Tag = PlacedProducts.Tag,
        };
        for (var i = 0; i < Parts; i++)
        {
            var part = new SceneObject($"part{i}", new ObjectProperties { birimFiyat = 1000, ProductId = i + 1 })
            {
                Tag = PlacedProducts.Tag,
            };
            // The remainder spreads the pieces over the five properties chosen below: piece 7 gets
            // property 2, and properties 0 to 3 have five pieces each, property 4 has four.
            for (var piece = 0; piece < Pieces; piece++)
                part.Children.Add(new SceneObject($"piece{piece}", new CatologProperties { CatalogProp = piece % Choices }));
            set.Children.Add(part);
            for (var property = 0; property < Choices; property++)
                set.Need<CatalogSelection>()
                    .Choose(
                        part,
                        property,
                        new CustomerRoomProductSelection
                        {
                            CatalogPropertyId = property,
                            SelectionValue = Article.WalnutPanel,
                            price = 10,
                        }
                    );
        }
        world.Add(set);
        for (var i = 0; i < Rounds; i++)
            _ = ProductPrice.Of(set);
        // This is the time of the whole process, so work on other threads counts as well.
        var before = Process.GetCurrentProcess().TotalProcessorTime;
        var amount = 0m;
        for (var i = 0; i < Rounds; i++)
            amount = ProductPrice.Of(set).Amount;
        var each = (Process.GetCurrentProcess().TotalProcessorTime - before).TotalMilliseconds / Rounds;
        Console.WriteLine($"price of a set of {Parts} parts, {Numbers.Amount(amount)}: {each:0.000} ms of processor time (at most 1)");
    }
}
