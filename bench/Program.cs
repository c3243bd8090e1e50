// Figures that matter, each beside a baseline of the same run.  dotnet run -c Release --project bench [NAME…]
(string Name, Action Run)[] benches =
[
    ("scenes", SceneBench.Run),
    ("start", StartBench.Run),
    ("interface", InterfaceBench.Run),
    ("space", SpaceBench.Run),
    ("drawing", DrawingBench.Run),
    ("plan", PlanBench.Run),
    ("records", RecordsBench.Run),
    ("server", ServerBench.Run),
    ("projects", ProjectsBench.Run)
];

if (args.Except(benches.Select(bench => bench.Name)).FirstOrDefault() is { } unknown)
{
    Console.Error.WriteLine($"There is no figure named {unknown}. These are known: {string.Join(", ", benches.Select(bench => bench.Name))}");
    return 2;
}
foreach (var (name, run) in benches)
{
    if (args.Length > 0 && !args.Contains(name)) continue;
    Console.WriteLine($"— {name}");
    run();
}
return 0;
