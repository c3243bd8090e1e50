/*
 * Times a product panel over a small and a large category held in one tree. Run makes a temporary
 * data folder before anything reads preferences, builds the tree and goes through all measurements
 * twice, printing in the second round only. Measure opens a category repeatedly and then scrolls
 * it, both by the clock; Search types texts letter by letter and counts processor time instead.
 * DrawnFrame brings the world up to date between steps, inside the timed part where drawing is to
 * count and outside it where not.
 */
using System.Diagnostics;
using System.Numerics;
using Engine;
using Venmora;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Products;
using static Frames;

/// <summary>
/// A category with 5,000 products opens within 100 ms of processor time, and each letter that is typed to search them costs less than 20
/// ms. Scrolling is measured beside a category of 20.
/// </summary>
static class LibraryBench
{
    const int Many = 5000,
        Few = 20,
        Frames = 150;

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("venmora-bench").FullName;
        try
        {
            // Constructed for its effect alone, and before the preference on the next line is set.
            _ = new DataFolder(folder);
            PreferenceStore.SetString("Language", "TR");
            var world = new World { WindowSize = new Vector2(1440, 900) };
            Repository.Begin(world);
            var root = new VenmoraTreeNode("");
            foreach (var count in (int[])[Few, Many])
                root.Add(Category(count));
            var panel = new LibraryPanel(
                new ProductTree(_ => root)
                {
                    Name = "Objects",
                    Icon = "cabinet",
                    Turkish = "Objeler",
                    English = "Objects",
                }
            );
            panel.Object.Rect.Fill(left: 1440 - 336);
            world.Add(new SceneObject("Screen", new Canvas()) { Children = { panel.Object } });
            DrawnFrame(world);
            // The first round is for the compiler.
            foreach (var said in (bool[])[false, true])
            {
                foreach (var category in root)
                    Measure(world, panel, category, said);
                Search(world, panel, root, said);
            }
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>
    /// Numbering starts at 0 in each category, so the IDs p0 to p19 occur in both. The names differ
    /// in their number alone, which lets a longer search text narrow the matches down.
    /// </summary>
    static VenmoraTreeNode Category(int count)
    {
        var category = new VenmoraTreeNode($"{count}", new NodeObject { ID = $"{count}", Type = "category" });
        for (var i = 0; i < count; i++)
            category.Add(
                new VenmoraTreeNode(
                    $"p{i}",
                    new NodeObject
                    {
                        ID = $"p{i}",
                        Name = $"Çekmeceli alt dolap {i}",
                        Type = "item",
                    }
                )
            );
        return category;
    }

    static void Measure(World world, LibraryPanel panel, VenmoraTreeNode category, bool said)
    {
        var opened = new List<double>();
        for (var i = 0; i < 9; i++)
        {
            // Leaving the category and drawing that happen before the clock starts, so each of the
            // nine tries pays for opening and its first picture only.
            panel.GoBack();
            DrawnFrame(world);
            opened.Add(
                Time(() =>
                {
                    panel.Open(category);
                    DrawnFrame(world);
                })
            );
        }
        var view = panel.Object.FirstBelow<ScrollView>()!;
        // Down and up again, so that a short list moves in every frame as a long one does.
        var frames = Enumerable
            .Range(0, Frames)
            .Select(i =>
                Time(() =>
                {
                    // Five frames go down by 60 and the next five up again, so the view strays at
                    // most 300 from its start. Frames 0 to 4 add 60, frames 5 to 9 take it away.
                    view.Offset += i / 5 % 2 == 0 ? 60 : -60;
                    DrawnFrame(world);
                })
            )
            .Order()
            .ToArray();
        // Of nine sorted openings, element 4 is the median. Of 150 sorted frames, element 75 is
        // the median and element 142 has about one frame in twenty above it.
        if (said)
            Console.WriteLine(
                $"{category.Count} products: open in {opened.Order().ElementAt(4):0} ms (at most 100), the slowest {opened.Max():0} ms; "
                    + $"scrolling takes {frames[Frames / 2]:0.0} ms a frame, {frames[Frames * 95 / 100]:0.0} ms in the slowest of 20"
            );
    }

    /// <summary>What is typed finds many at first, then few, by names, by categories and by nothing but single words.</summary>
    static void Search(World world, LibraryPanel panel, VenmoraTreeNode root, bool said)
    {
        // Measure leaves the panel inside a category, so the search first climbs until the node
        // has no parent.
        while (panel.Node.Parent is not null)
            panel.GoBack();
        var letters = new List<(string Typed, double Time)>();
        // The first text ends at one product's full name, the second turns the words round and
        // drops the cedilla, and the third is in no product name. Their prefixes make 48 searches.
        foreach (var text in (string[])["çekmeceli alt dolap 4999", "dolap cekmeceli 49", "zürafa"])
            for (var length = 1; length <= text.Length; length++)
            {
                DrawnFrame(world);
                // Processor time of the whole process, so work that Find hands to other threads
                // counts as long as it is done before the second reading. Drawing the matches
                // falls to the next DrawnFrame, outside the reading.
                var start = Environment.CpuUsage.TotalTime;
                panel.Find(text[..length]);
                letters.Add((text[..length], (Environment.CpuUsage.TotalTime - start).TotalMilliseconds));
            }
        panel.Find("");
        var slowest = letters.MaxBy(letter => letter.Time);
        if (said)
            Console.WriteLine(
                $"{root.Sum(category => category.Count)} products: a typed letter costs {letters.Select(letter => letter.Time).Order().ElementAt(letters.Count / 2):0.0} ms, the slowest {slowest.Time:0.0} ms after \"{slowest.Typed}\" (at most 20)"
            );
    }

    static double Time(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
