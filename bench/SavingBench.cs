/*
 * Takes two measurements with one list of up to 50 library products. For reopening, each round
 * loads the packages alone, then opens the design and subtracts the cost of opening an empty one;
 * the medians are compared. For saving, the local store is filled with 200 projects, and the
 * longest frame during a save is set beside the longest at rest. Signing in and opening an empty
 * room come first, because the products are picked from the session's library tree. The world
 * advances only through the Frame calls made here.
 */
using System.Diagnostics;
using Engine;
using LocalServer;
using Venmora;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Products;
using Venmora.Shell;

/// <summary>
/// Saved designs, without a window. One of 50 different products whose packages lie on this device opens in at most 1.5 times the processor
/// time that loading the packages takes. Among 200 projects of this device a save holds up no frame.
/// </summary>
static class SavingBench
{
    const int Products = 50,
        Projects = 200,
        Rounds = 25;

    public static void Run()
    {
        using var demo = new DemoWorld();
        var world = demo.World;
        SignIn();
        var session = Repository.Begin(world);
        Open(demo, []);
        // The tree fills while frames run, so the products can be picked only after this wait.
        while (session.VenmoraObjectLibraryTree.Count == 0)
            Longest(world, 1);
        List<DesignObjectDTO> products = [.. Items(session.VenmoraObjectLibraryTree).Take(Products).Select(Placed)];
        // The first rounds bring the packages onto this device, and are for the compiler.
        for (var i = 0; i < 10; i++)
            Round();
        // ToArray runs the rounds once, here; otherwise each of the two medians below would run
        // them all again. A round in which the full design costs 900 ms and the empty one 600 ms
        // counts 300 ms as opening.
        var rounds = Enumerable.Range(0, Rounds).Select(_ => Round()).ToArray();
        var (loading, opening) = (Middle(rounds.Select(round => round.Loading)), Middle(rounds.Select(round => round.Opening)));
        Console.WriteLine(
            $"reopening: {products.Count} different products stand after {opening:0} ms of processor time, {opening / loading:0.00} times what loading their packages takes (at most 1.5)"
        );
        Save(demo, products);

        (double Loading, double Opening) Round() => (Load(demo, products), Open(demo, products) - Open(demo, []));
    }

    /// <summary>
    /// Fits only a sequence of Rounds figures: of 25, index 12 is the median.
    /// </summary>
    static double Middle(IEnumerable<double> figures) => figures.Order().ElementAt(Rounds / 2);

    /// <summary>
    /// The token is kept in the connection pool for the requests that follow. Without a token, the
    /// ! lets null through to the pool.
    /// </summary>
    static void SignIn()
    {
        var account = Server.DemoAccounts.First(account => account.IsStaff);
        var request = QVSConnectionPool.Client.SignIn(account.User, account.Password);
        while (!request.Done)
            Thread.Sleep(1);
        QVSConnectionPool.AccessToken = request.AccessToken()!;
    }

    /// <summary>
    /// Walks the tree depth first, children before their node. A grouped object is left out itself,
    /// but its children are still visited.
    /// </summary>
    static IEnumerable<VenmoraTreeNode> Items(VenmoraTreeNode node) =>
        node.SelectMany(Items).Concat(node.NodeObject is { Type: "item", GroupedObject: false } ? [node] : []);

    /// <summary>
    /// The number is the index from Select and starts at 0, so the ids start at ObjectItem1. The
    /// version of the package is stored as text in aksBulColl.
    /// </summary>
    static DesignObjectDTO Placed(VenmoraTreeNode node, int number)
    {
        var placed = new DesignObjectDTO
        {
            ClientObjectId = $"ObjectItem{number + 1}",
            ProductUrl = node.NodeObject!.ObjectURL,
            ProductCode = node.ID,
            ProductTitle = node.ID,
            Price = 100,
            ScaleX = 5000,
            ScaleY = 5000,
            ScaleZ = 5000,
            ObjectText = RecordJson.WritePlain(new tovakDTO { aksBulColl = $"{node.NodeObject.Version}" }),
        };
        // Lays the products out in rows of eight, 17 apart: number 0 stands at -60 and -55, number
        // 49 in column 1 of row 6, at -43 and 47.
        placed.MapPosition(number % 8 * 17 - 60, -3, number / 8 * 17 - 55);
        return placed;
    }

    /// <summary>
    /// A square room with one wall record for each corner; DisplayOrder follows the order of the
    /// corners.
    /// </summary>
    static CustomerRoomDTO Room()
    {
        (int X, int Z)[] corners = [(0, 0), (30000, 0), (30000, 30000), (0, 30000)];
        return new()
        {
            CustomerRoomWalls =
            [
                .. corners.Select(
                    (corner, i) =>
                        new RoomWallDTO
                        {
                            DisplayOrder = i,
                            PositionX = corner.X,
                            PositionZ = corner.Z,
                            Height = 280,
                        }
                ),
            ],
        };
    }

    /// <summary>
    /// Counts the processor time of all threads of the process, so loading in the background is
    /// included, while the sleeps in the steps cost almost nothing.
    /// </summary>
    static double Spent(Action step)
    {
        var start = Process.GetCurrentProcess().TotalProcessorTime;
        step();
        return (Process.GetCurrentProcess().TotalProcessorTime - start).TotalMilliseconds;
    }

    static double Load(DemoWorld demo, List<DesignObjectDTO> products)
    {
        // Done before the clock starts, here as in Open, so that both figures begin from the same
        // state of the packages.
        demo.ReadPackagesAnew();
        return Spent(() =>
        {
            // ConvertAll starts all requests before the first is awaited, so they can overlap.
            var requests = products.ConvertAll(product =>
                PackageLoader.Current.Load(
                    PreProcessor.AddressOf(product.ProductUrl!, DownloadType.Object),
                    PreProcessor.PackageOf(product)!.Value.Version
                )
            );
            while (requests.Exists(request => !request.Done))
                Thread.Sleep(1);
            foreach (var request in requests)
            {
                // A package that did not arrive ends the run, since a failed load would make the
                // baseline too cheap.
                if (request.Main is null)
                    throw new InvalidOperationException(request.Error);
                request.Release();
            }
        });
    }

    /// <summary>
    /// Selects a fresh room with the given products and returns the processor time until the
    /// designer is open. An empty list gives the cost of the scene and the room alone, which Run
    /// subtracts.
    /// </summary>
    static double Open(DemoWorld demo, List<DesignObjectDTO> products)
    {
        demo.ReadPackagesAnew();
        var world = demo.World;
        Repository.Current.Select(new ProjectVM(), Room(), new RoomDesignDTO { CustomerRoomProducts = [.. products] });
        return Spent(() =>
        {
            world.OpenScene(SceneNames.Designer);
            // At least one frame runs before the first check, because a room from an earlier call
            // may still be open when the scene is requested.
            do
            {
                world.Frame(1 / 60.0);
                Thread.Sleep(1);
            } while (world.Find<SessionRoom>("SCRIPTS") is not { IsOpen: true });
            // Guards the figure against a design that opens with products missing. Further objects
            // with the tag are allowed, and an empty list always passes.
            if (world.Tagged(PlacedProducts.Tag).Count < products.Count)
                throw new InvalidOperationException("Not all products stand there.");
        });
    }

    /// <summary>The longest frames while nothing happens, and while a design is saved beside many others.</summary>
    static void Save(DemoWorld demo, List<DesignObjectDTO> products)
    {
        var (world, session) = (demo.World, Repository.Current);
        Open(demo, products);
        var folder = session.LocalProjectPath;
        // All 200 projects, with ids 1000 to 1199, are kept within a single Change. Each holds all
        // the products, which gives the store its weight.
        LocalProjects.Change(folder, local =>
        {
            for (var id = 1000; id < 1000 + Projects; id++)
            {
                var design = new RoomDesignDTO
                {
                    Id = id,
                    ProjectId = id,
                    CustomerRoomProducts = [.. products],
                };
                local.Keep(new ProjectVM { Id = id, ProjectName = $"Proje {id}" }, Room(), design);
            }
        });
        var size = new DirectoryInfo(folder).GetFiles("*.txt").Sum(file => file.Length) / 1e6;
        session.BeginProject("Ölçüm", "Deniz Kara", "", "deniz@kara.example", "");
        var (still, saving, paused, collected) = (0d, 0d, TimeSpan.Zero, 0);
        // Each round overwrites the figures of the one before, so the last of the five is printed
        // and the others serve as warm-up.
        for (var round = 0; round < 5; round++)
        {
            still = Longest(world, 120);
            // Read after the frames at rest, so that only collections during the save are counted.
            // The count for generation 0 includes collections of the higher generations.
            var before = (Paused: GC.GetTotalPauseDuration(), Collected: GC.CollectionCount(0));
            var routine = session.Run(session.SaveRoom(false));
            saving = Longest(world, 0, () => !routine.Done);
            // Without this check, a save that ended in another place would still yield a figure.
            if (session.Saved.Place != SavePlace.Backend)
                throw new InvalidOperationException($"The design was not saved. {session.SaveProblem}");
            (paused, collected) = (GC.GetTotalPauseDuration() - before.Paused, GC.CollectionCount(0) - before.Collected);
        }
        Console.WriteLine(
            $"saving: beside {Projects} projects of this device ({size:0} MB) the longest frame takes {saving:0.0} ms (at most 16), without a save {still:0.0} ms; {collected} collections of memory take {paused.TotalMilliseconds:0} ms in all"
        );
    }

    /// <summary>
    /// Runs at least the given number of frames and then continues while goesOn holds; with 0
    /// frames the condition alone decides. The sleep lies outside the timed stretch, so it leaves
    /// time to other threads without lengthening a frame.
    /// </summary>
    static double Longest(World world, int frames, Func<bool>? goesOn = null)
    {
        var longest = 0d;
        for (var i = 0; i < frames || goesOn?.Invoke() == true; i++)
        {
            var start = Stopwatch.GetTimestamp();
            world.Frame(1 / 60.0);
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            Thread.Sleep(2);
        }
        return longest;
    }
}
