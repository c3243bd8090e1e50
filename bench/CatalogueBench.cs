using System.Diagnostics;
using Engine;
using Venmora.Backend.Catalogue;
using Venmora.Browsing;

/// <summary>5,000 products narrowed by filters and by typed letters: at most 5 ms for a filter and 20 ms for a letter, beside ten products.</summary>
static class CatalogueBench
{
    const int Many = 5000, Few = 10;

    public static void Run()
    {
        var data = Directory.CreateTempSubdirectory("venmora-bench").FullName;
        _ = new DataFolder(data);
        try
        {
            Measure(Few);
            Measure(Many);
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }

    static void Measure(int count)
    {
        string[] tones = ["Beyaz tonlar", "Açık ahşap", "Koyu ahşap", "Gri tonlar", "Mavi tonlar"], sizes = ["9x60", "19x138", "19x190", "60x120"], uses = ["Duvar", "Zemin", "Mobilya"];
        Product[] products = [.. Enumerable.Range(0, count).Select(i => new Product
        {
            Code = $"urun_{i}", Title = $"{(i % 3 == 0 ? "Doğal" : "Füme")} Meşe {i}", UStr1 = i % 2 == 0 ? "Balıksırtı parke" : "Masif parke",
            UStr3 = "mat|ahşap", UStr4 = "Yeni sezon", UlStr5 = tones[i % 5], Department = sizes[i % 4], UlStr6 = uses[i % 3]
        })];
        var finder = new ProductFinder();
        var opened = Median(_ => finder.Open(products, [Group("UlStr5", tones), Group("Department", sizes), Group("UlStr6", uses)]));
        var options = finder.Groups.SelectMany(group => group.Options).ToList();
        var filter = Median(i => finder.Toggle(options[i % options.Count]));
        finder.Clear();
        var first = Time(() => finder.Words = "p");
        const string typed = "balıksırtı meşe";
        var letter = Median(i => finder.Words = typed[..(i % typed.Length + 1)]);
        Console.WriteLine($"{count,5} products: opened in {opened:0.0} ms, a filter {filter:0.00} ms, a typed letter {letter:0.00} ms, the first one {first:0.0} ms");
    }

    static FiltrationCategory Group(string member, string[] keys) =>
        new() { FilterVariable = member, FilterList = [.. keys.Select(key => new Filter { FilterName = key, FilterKey = key })] };

    static double Median(Action<int> step) => Enumerable.Range(0, 101).Select(i => Time(() => step(i))).Order().ElementAt(50);

    static double Time(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
