/*
 * Builds a room of 500 kinematic boxes with child colliders from a fixed seed and measures three
 * things on it, printing each result: plain ray casts, ray casts that each follow a move, and one
 * physics step. Best runs each piece of work Rounds times and keeps the fastest. The measurements
 * share one world and run in order, so the third sees the first product where the second has left
 * it. The limit of 20 ms is only printed beside the time, and going over it stops nothing.
 */
using System.Diagnostics;
using System.Numerics;
using Engine;

/// <summary>
/// Ray casts in a full room: 500 products, each with the colliders of its parts and of its faces. To be under 20 ms for 10,000.
/// </summary>
static class SpaceBench
{
    const int Products = 500,
        Casts = 10_000;

    public static void Run()
    {
        var world = new World();
        // The fixed seed gives the same room and rays on each run, so times can be compared. One
        // more draw anywhere shifts all values drawn after it.
        var random = new Random(1);
        float Next(float from, float to) => from + random.NextSingle() * (to - from);
        var products = new List<SceneObject>();
        for (var i = 0; i < Products; i++)
        {
            var size = new Vector3(Next(0.3f, 2), Next(0.3f, 2), Next(0.3f, 1));
            var product = new SceneObject($"{i}", new BoxCollider { Size = size }, new Body { Kinematic = true })
            {
                Layer = 8,
                LocalPosition = new(Next(-30, 30), -3, Next(-30, 30)),
                LocalAngles = new(0, random.Next(4) * 90, 0),
                LocalScale = new(5),
            };
            for (var part = 0; part < 8; part++)
                product.Children.Add(
                    new SceneObject($"part {part}", new BoxCollider { Size = size / 2 })
                    {
                        // Two parts each on layers 9 to 12, apart from the product's own box on
                        // layer 8, which the first measurement asks for.
                        Layer = 9 + part % 4,
                        LocalPosition = new(Next(-0.2f, 0.2f)),
                    }
                );
            for (var face = 0; face < 6; face++)
                product.Children.Add(
                    new SceneObject($"face {face}", new BoxCollider { Size = size with { X = 0.01f }, Trigger = true })
                    {
                        Layer = Layers.Helpers,
                    }
                );
            products.Add(world.Add(product));
        }

        var rays = Enumerable
            .Range(0, Casts)
            .Select(_ => new Ray(
                new(Next(-40, 40), Next(0, 10), Next(-40, 40)),
                Vector3.Normalize(new(Next(-1, 1), Next(-0.6f, 0.1f), Next(-1, 1)))
            ))
            .ToArray();
        // Counts over all rounds, so the output divides by Rounds too: 40,000 hits * 100 / 10,000
        // casts / 10 rounds gives 40 %.
        var hits = 0;
        var single = Best(() =>
        {
            foreach (var ray in rays)
                if (world.Space.Cast(ray, out _, Layers.Of(8)))
                    hits++;
        });
        Console.WriteLine(
            $"ray casts: {Casts:N0} against {Products} products in {single:0.0} ms (at most 20), {hits * 100 / Casts / Rounds} % hit something"
        );

        var moving = products[0].Need<BoxCollider>();
        var changing = Best(() =>
        {
            foreach (var ray in rays)
            {
                // The moves add up over all rounds, to about 100 units along X.
                products[0].LocalPosition += new Vector3(0.001f, 0, 0);
                world.Space.Cast(ray, moving, out _);
            }
        });
        Console.WriteLine($"ray casts: {Casts:N0} that each follow a move in {changing:0.0} ms");

        var step = Best(() => world.Frame(World.StepLength));
        Console.WriteLine($"overlaps: one physics step at rest in {step:0.000} ms");
    }

    const int Rounds = 10;

    static double Best(Action work)
    {
        // The least time is the one least disturbed by compilation and other programs.
        var best = double.MaxValue;
        for (var i = 0; i < Rounds; i++)
        {
            var watch = Stopwatch.StartNew();
            work();
            best = Math.Min(best, watch.Elapsed.TotalMilliseconds);
        }
        return best;
    }
}
