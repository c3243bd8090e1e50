/*
 * Lets parallel test processes divide the test collections among themselves through files in a
 * shared folder. The assembly attribute makes xUnit create this framework, whose executor hands
 * the tests to a runner that asks Begins before each collection. A process that creates the
 * collection's file runs it; the others report an empty result.
 */
using System.Reflection;
using Venmora.Tests;
using Xunit.Abstractions;
using Xunit.Sdk;

[assembly: TestFramework("Venmora.Tests.SharedRun", "Venmora.Tests")]

namespace Venmora.Tests;

/// <summary>
/// Several processes can share one run of all tests: each goes through all classes and leaves out those that another one has begun.
/// The folder where they note that stands in VENMORA_SHARED_RUN.
/// </summary>
public sealed class SharedRun(IMessageSink log) : XunitTestFramework(log)
{
    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName name) =>
        new Executor(name, SourceInformationProvider, DiagnosticMessageSink);

    sealed class Executor(AssemblyName name, ISourceInformationProvider sources, IMessageSink log)
        : XunitTestFrameworkExecutor(name, sources, log)
    {
        protected override async void RunTestCases(
            IEnumerable<IXunitTestCase> tests,
            IMessageSink results,
            ITestFrameworkExecutionOptions options
        )
        {
            // The runner is disposed only after the awaited run, although the caller, which gets
            // void, cannot wait for it.
            using var runner = new Runner(TestAssembly, tests, DiagnosticMessageSink, results, options);
            await runner.RunAsync();
        }
    }

    sealed class Runner(
        ITestAssembly assembly,
        IEnumerable<IXunitTestCase> tests,
        IMessageSink log,
        IMessageSink results,
        ITestFrameworkExecutionOptions options
    ) : XunitTestAssemblyRunner(assembly, tests, log, results, options)
    {
        readonly string? folder = Environment.GetEnvironmentVariable("VENMORA_SHARED_RUN");

        protected override Task<RunSummary> RunTestCollectionAsync(
            IMessageBus bus,
            ITestCollection classes,
            IEnumerable<IXunitTestCase> tests,
            CancellationTokenSource cancel
        ) => Begins(classes.DisplayName) ? base.RunTestCollectionAsync(bus, classes, tests, cancel) : Task.FromResult(new RunSummary());

        bool Begins(string name)
        {
            // Without the variable there is nobody to share with, so every collection runs.
            if (folder is null)
                return true;
            var mark = Path.Combine(folder, name);
            try
            {
                // CreateNew looks and creates in one step, so two processes cannot both get the
                // same mark. A separate check beforehand would leave a gap between them.
                new FileStream(mark, FileMode.CreateNew).Dispose();
                return true;
            }
            catch (IOException) when (File.Exists(mark))
            {
                // Only an existing mark means that another was first. Other failures, such as a
                // missing folder, go on to the caller.
                return false;
            }
        }
    }
}
