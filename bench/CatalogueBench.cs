/*
 * Times how long a ProductFinder takes to open, filter and search made-up products: alone in
 * Narrow, then behind the designer's library in ShowTab and behind the page of products in
 * ShowPage. All three build their data with Products and share the filter groups, and take their
 * figures from Median, which runs a step 101 times under Time. Run first makes a temporary data
 * folder and sets the language, because the later steps write and read through DataFolder.Current
 * and PreferenceStore. ShowTab comes before ShowPage and leaves Reachability.Offline set.
 */
using System.Numerics;
using Engine;
using Venmora;
using Venmora.Backend;
using Venmora.Backend.Catalogue;
using Venmora.Browsing;
using Venmora.Designer;
using static Frames;

/// <summary>
/// 5,000 products narrowed by filters and by typed letters, beside 20 of them: at most 5 ms for a filter and 20 ms for a letter. In the
/// designer's library, with the tiles in the next picture, a filter takes at most 10 ms. All of it is processor time, so that other
/// programs do not count.
/// </summary>
static class CatalogueBench
{
    const int Many = 5000,
        Few = 20;

    static readonly string[] tones = ["Beyaz tonlar", "Açık ahşap", "Koyu ahşap", "Gri tonlar", "Mavi tonlar"],
        sizes = ["9x60", "19x138", "19x190", "60x120"],
        uses = ["Duvar", "Zemin", "Mobilya"];
    /// <summary>
    /// Static fields are initialised in the order of the text, so this one has to stand below the
    /// three arrays it reads; above them it would get null.
    /// </summary>
    static readonly FiltrationCategory[] groups = [Group("UlStr5", tones), Group("Department", sizes), Group("UlStr6", uses)];

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("venmora-bench").FullName;
        try
        {
            // The instance is dropped on purpose: what follows reaches the folder through
            // DataFolder.Current.
            _ = new DataFolder(folder);
            PreferenceStore.SetString("Language", "TR");
            foreach (var count in (int[])[Few, Many])
                Narrow(Products(count));
            ShowTab();
            ShowPage();
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>
    /// The remainders by 5, 4 and 3 share no factor, so the 60 combinations of tone, size and use
    /// come round evenly: of 5,000 products a tone holds 1,000 and a size 1,250. Product 7, for
    /// example, is "Füme Meşe 7", "Masif parke", "Koyu ahşap", "60x120" and "Zemin". With 20
    /// products a combination occurs at most once.
    /// </summary>
    static List<Product> Products(int count) =>
        [
            .. Enumerable
                .Range(0, count)
                .Select(i => new Product
                {
                    Code = $"urun_{i}",
                    Title = $"{(i % 3 == 0 ? "Doğal" : "Füme")} Meşe {i}",
                    UStr1 = i % 2 == 0 ? "Balıksırtı parke" : "Masif parke",
                    Layer = 3,
                    UStr3 = "mat|ahşap",
                    UStr4 = "Yeni sezon",
                    UlStr5 = tones[i % 5],
                    Department = sizes[i % 4],
                    UlStr6 = uses[i % 3],
                }),
        ];

    /// <summary>
    /// The member has to be the name of the Product property that Products fills from the same
    /// array, such as UlStr5 with the tones; the keys are the very strings stored there, so a
    /// filter can match them.
    /// </summary>
    static FiltrationCategory Group(string member, string[] keys) =>
        new()
        {
            FilterVariable = member,
            FiltrationName = member,
            FilterList = [.. keys.Select(key => new Filter { FilterName = key, FilterKey = key })],
        };

    static void Narrow(List<Product> products)
    {
        var finder = new ProductFinder();
        var opened = Median(_ => finder.Open(products, groups));
        var filter = Filter(finder, () => { });
        // Without this the letters would be searched among the products that the toggled filters
        // left over, which would make them look cheaper.
        finder.ResetFilters();
        const string typed = "balıksırtı meşe";
        // Types the 15 characters one after another and then starts again: step 0 gives "b", step
        // 14 the whole text, step 15 "b" once more. The median therefore covers short words with
        // many hits and long ones with few.
        var letter = Median(i => finder.Words = typed[..(i % typed.Length + 1)]);
        Console.WriteLine(
            $"{products.Count, 5} products: opened in {opened:0.0} ms, a filter {filter:0.00} ms (at most 5), a typed letter {letter:0.00} ms (at most 20)"
        );
    }

    /// <summary>
    /// Step i toggles option i modulo their number, so successive steps walk through the groups and
    /// filters pile up. Whatever is passed as then is timed along with the toggle, as is the
    /// gathering of the options. The filters stay as the last step left them, so callers that go on
    /// measuring reset them.
    /// </summary>
    static double Filter(ProductFinder finder, Action then) =>
        Median(i =>
        {
            var options = finder.Groups.SelectMany(group => group.Options).ToList();
            finder.Toggle(options[i % options.Count]);
            then();
        });

    static void ShowTab()
    {
        // The catalogue comes from the copy that an earlier run would have left.
        Reachability.Offline = true;
        // Both files and the preference have to be there before Repository.Begin, as the catalogue
        // is to be read from them and not from a server.
        Files.WriteText(
            DataFolder.Current.File("LastProducts"),
            RecordJson.WriteCompact(
                new
                {
                    Result = new[]
                    {
                        new ProductCategory
                        {
                            Id = 11,
                            Lang = "TR",
                            Code = "11",
                            Title = "Parkeler",
                            Products = Products(Many),
                        },
                        new ProductCategory
                        {
                            Id = 12,
                            Lang = "TR",
                            Code = "12",
                            Title = "Kapılar",
                            Products = Products(Few),
                        },
                    },
                }
            )
        );
        Files.WriteText(
            DataFolder.Current.File("Filtration_Imaged.txt"),
            RecordJson.WriteCompact(
                new[]
                {
                    new Filtration { CategoryID = [11, 12], FiltrationCategories = [.. groups] },
                }
            )
        );
        PreferenceStore.SetBool("Filtration_Imaged", true);

        var world = new World { WindowSize = new Vector2(1440, 900) };
        Repository.Begin(world);
        world.Add(new SceneObject("FiltrationManagement", new FiltrationManagement()));
        var objects = new ProductTree(session => session.VenmoraObjectLibraryTree)
        {
            Name = "Objects",
            Icon = "cabinet",
            Turkish = "Objeler",
            English = "Objects",
        };
        var company = new CompanyTree(
            objects,
            new TextureTree
            {
                Name = "Textures",
                Icon = "swatches",
                Turkish = "Dokular",
                English = "Textures",
            }
        )
        {
            Name = "Company",
            Icon = "parquet",
            Turkish = "Ürünler",
            English = "Products",
            SearchesBelow = true,
            KeepsPlace = true,
        };
        var panel = new LibraryPanel(company);
        panel.Object.Rect.Fill(left: 1440 - 336);
        world.Add(new SceneObject("Screen", new Canvas()) { Children = { panel.Object } });
        // Frames are drawn until the catalogue has arrived in the tree. There is no limit: if it
        // never arrives, the loop does not end.
        while (company.Root.Count == 0)
            DrawnFrame(world);
        // The small category comes first and the large one last; the ids are those written into
        // LastProducts above.
        foreach (var id in (string[])["12", "11"])
        {
            panel.Open(company.Root.findNode(id)!);
            DrawnFrame(world);
            var shown = company.Finder.Found.Count;
            // A drawn frame belongs to the step, so the figure holds the new tiles in the picture
            // as well as the narrowing itself.
            var filter = Filter(company.Finder, () => DrawnFrame(world));
            Console.WriteLine($"{shown, 5} products in the designer's library: a filter {filter:0.0} ms (at most 10)");
            company.Finder.ResetFilters();
            panel.GoBack();
        }
    }

    /// <summary>The page of the products with all its cards, as it is after a choice and after a letter.</summary>
    static void ShowPage()
    {
        // This page gets its products handed over directly, unlike the tab, which reads them from
        // the files. They must be in place before the page opens the first category and its finder
        // the list.
        ProductManagement.Take([
            new()
            {
                Id = 2,
                Code = "2",
                Title = "Parkeler",
                Products = Products(Many),
            },
        ]);
        var world = new World { WindowSize = new Vector2(1440, 900) };
        var form = CustomerForm.Make();
        var scene = new ProductScene { CustomerForm = form.Need<CustomerForm>() };
        world.Add(new SceneObject("Canvas", new Canvas(), scene) { Children = { scene.Page.Object.Filling(), form } });
        scene.Page.Open(ProductManagement.ProductCategories[0]);
        scene.Page.Finder.Open(ProductManagement.ProductList, groups);
        var filter = Filter(scene.Page.Finder, () => { });
        scene.Page.Finder.ResetFilters();
        const string typed = "balıksırtı meşe";
        var letter = Median(i => scene.Page.Find(typed[..(i % typed.Length + 1)]));
        Console.WriteLine(
            $"{Many, 5} products on their page: a filter {filter:0.0} ms (at most 5), a typed letter {letter:0.0} ms (at most 20)"
        );
    }

    /// <summary>
    /// Sorts 101 times and takes number 50, which has 50 at or below it and 50 at or above it, so a
    /// few slow runs, such as the first with its compiling, do not show. The step gets its number
    /// from 0 to 100.
    /// </summary>
    static double Median(Action<int> step) => Enumerable.Range(0, 101).Select(i => Time(() => step(i))).Order().ElementAt(50);

    static double Time(Action work)
    {
        // Processor time of the whole process, user and kernel together: work on other threads
        // counts too, while waiting does not.
        var start = Environment.CpuUsage.TotalTime;
        work();
        return (Environment.CpuUsage.TotalTime - start).TotalMilliseconds;
    }
}
