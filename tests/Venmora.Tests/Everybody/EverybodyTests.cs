using Venmora.Tests.Workspace;
using Xunit.Abstractions;

namespace Venmora.Tests.Everybody;

/// <summary>
/// Sellers and customers do on two devices whatever can be done with saved work, in any order, while answers are late or get lost. What
/// somebody was told is saved he finds by the ways that the pages offer him, as it looked, until he or somebody who had it saves over it.
/// </summary>
public sealed class EverybodyTests(ITestOutputHelper output)
{
    static int Number(string name, int usual) => int.TryParse(Environment.GetEnvironmentVariable(name), out var number) ? number : usual;

    /// <summary>After so many everybody looks for his work. Further ones begin anew, with the next seed.</summary>
    const int StepsTogether = 30;

    [Fact]
    public void Everybody_finds_what_he_was_told_is_saved()
    {
        List<string> wrong = [];
        var (seed, steps) = (Number("VENMORA_RANDOM_SEED", 0), Number("VENMORA_RANDOM_STEPS", StepsTogether));
        for (; steps > 0; (seed, steps) = (seed + 1, steps - StepsTogether))
        {
            using var shop = new Shop(DemoServer.Packages, seed);
            if (shop.Play(Math.Min(steps, StepsTogether)) is { } fault)
                wrong.Add($"Seed {seed}\n{fault}");
            output.WriteLine($"Seed {seed}: {shop}");
        }
        Assert.True(wrong.Count == 0, string.Join("\n\n", wrong));
    }
}
