/*
 * Measures whole runs of the program, each a dotnet process of its own, from just before its start
 * until it has exited. Run makes a temporary data folder that all runs share, takes the median of
 * five runs for each of two options, and deletes the folder even when a run fails.
 */
using System.Diagnostics;

/// <summary>
/// From the start of the program to its first picture: under 1.5 s once its data folder exists. Beside it, a .NET program that does
/// nothing.
/// </summary>
static class StartBench
{
    public static void Run()
    {
        var program = Path.Combine(AppContext.BaseDirectory, "Venmora.dll");
        var data = Directory.CreateTempSubdirectory("venmora-bench").FullName;
        try
        {
            // This run fills the data folder and its time is dropped, so that the others find the
            // folder in place.
            Time(program, data);
            // Sorted, so that index 2 is the median: one slow run of five does not move it.
            var times = Enumerable.Range(0, 5).Select(_ => Time(program, data)).Order().ToArray();
            var nothing = Enumerable.Range(0, 5).Select(_ => Time(program, data, "--help")).Order().ToArray();
            Console.WriteLine(
                $"first picture after {times[2]:0} ms (under 1500); a program that only prints its options takes {nothing[2]:0} ms"
            );
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }

    static double Time(string program, string data, string option = "--first-picture")
    {
        var start = Stopwatch.GetTimestamp();
        var info = new ProcessStartInfo("dotnet", [program, "--data", data, option])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        using var process = Process.Start(info)!;
        process.WaitForExit();
        var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        // A run that failed ends the benchmark with its error output instead of passing for a fast
        // one.
        return process.ExitCode == 0 ? time : throw new InvalidOperationException(process.StandardError.ReadToEnd());
    }
}
