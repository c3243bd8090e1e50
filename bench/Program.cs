using System.Diagnostics;

// Figures that matter, each beside a baseline of the same run.  dotnet run -c Release --project bench [NAME…]
(string Name, Action Run)[] benches =
[
    ("scenes", SceneBench.Run),
    ("start", StartBench.Run),
    ("interface", InterfaceBench.Run),
    ("space", SpaceBench.Run),
    ("drawing", DrawingBench.Run),
    ("motion", MotionBench.Run),
    ("plan", PlanBench.Run),
    ("records", RecordsBench.Run),
    ("server", ServerBench.Run),
    ("projects", ProjectsBench.Run),
    ("saving", SavingBench.Run),
    ("library", LibraryBench.Run),
    ("catalogue", CatalogueBench.Run),
    ("closeup", CloseupBench.Run),
    ("furnishing", FurnishingBench.Run),
    ("kitchen", KitchenBench.Run),
    ("price", PriceBench.Run),
    ("offer", OfferBench.Run),
    ("finishes", FinishesBench.Run),
    ("account", AccountBench.Run),
    ("showcase", ShowcaseBench.Run),
    ("photo", PhotoBench.Run),
    ("visit", VisitBench.Run),
    ("showroom", ShowroomBench.Run),
];

if (args.Except(benches.Select(bench => bench.Name)).FirstOrDefault() is { } unknown)
{
    Console.Error.WriteLine(
        $"There is no figure named {unknown}. These are known: {string.Join(", ", benches.Select(bench => bench.Name))}"
    );
    return 2;
}
if (args is [var only])
{
    try
    {
        benches.First(bench => bench.Name == only).Run();
    }
    catch (OperationCanceledException)
    {
        return 130;
    }
    return 0;
}

// Each in a process of its own, so that none has the memory, the caches or the settings of the one before.
foreach (var (name, _) in benches)
{
    if (args.Length > 0 && !args.Contains(name))
        continue;
    Console.WriteLine($"— {name}");
    using var process = Process.Start(Environment.ProcessPath!, name);
    process.WaitForExit();
    if (process.ExitCode != 0)
        return process.ExitCode;
}
return 0;
