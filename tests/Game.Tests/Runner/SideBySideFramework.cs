using System.Collections.Concurrent;
using System.Diagnostics;
using System.Reflection;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace GameTests.Runner;

/// <summary>
/// Runs the tests side by side. There is one running game at a time in a process, so several processes take the tests from one
/// queue, each the next one as soon as it is free. To whoever started the tests it looks like one run.
/// </summary>
public sealed class SideBySideFramework(IMessageSink diagnostics) : XunitTestFramework(diagnostics)
{
    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName assembly) =>
        new Executor(assembly, SourceInformationProvider, DiagnosticMessageSink);

    private sealed class Executor(AssemblyName assembly, ISourceInformationProvider source, IMessageSink diagnostics)
        : XunitTestFrameworkExecutor(assembly, source, diagnostics)
    {
        protected override async void RunTestCases(IEnumerable<IXunitTestCase> cases, IMessageSink sink, ITestFrameworkExecutionOptions options)
        {
            using var runner = new AssemblyRunner(TestAssembly, cases, DiagnosticMessageSink, sink, options);
            await runner.RunAsync();
        }
    }

    private sealed class AssemblyRunner(ITestAssembly assembly, IEnumerable<IXunitTestCase> cases, IMessageSink diagnostics, IMessageSink sink, ITestFrameworkExecutionOptions options)
        : XunitTestAssemblyRunner(assembly, cases, diagnostics, sink, options)
    {
        protected override async Task<RunSummary> RunTestCollectionsAsync(IMessageBus bus, CancellationTokenSource cancel)
        {
            // Those with [Trait("Takes", "long")] come first, so that nobody waits for them at the end.
            var errands = new ConcurrentQueue<IXunitTestCase[]>(TestCases.GroupBy(Together).Select(static group => group.ToArray())
                .OrderByDescending(static group => group.Any(static test => test.Traits.ContainsKey("Takes"))));
            int processes = Math.Min(TestProcess.Most, errands.Count);
            // A debugger stops only in this process, and a single test needs no other.
            if (processes < 2 || Debugger.IsAttached)
                return await base.RunTestCollectionsAsync(bus, cancel);

            var summary = new RunSummary();
            await Task.WhenAll(Enumerable.Range(0, processes).Select(_ => Task.Run(() =>
            {
                using var process = new TestProcess();
                while (!cancel.IsCancellationRequested && errands.TryDequeue(out var errand))
                {
                    var part = process.Run(errand, bus);
                    lock (summary)
                        summary.Aggregate(part);
                }
            })));
            return summary;
        }

        /// <summary>Tests that share a fixture stay together, every other one goes by itself.</summary>
        private static object Together(IXunitTestCase test)
        {
            var type = test.TestMethod.TestClass.Class;
            bool sharesFixture = type.Interfaces.Any(static one => one.Name.StartsWith("Xunit.IClassFixture", StringComparison.Ordinal))
                || type.GetCustomAttributes(typeof(CollectionAttribute)).Any();
            return sharesFixture ? test.TestMethod.TestClass.TestCollection.UniqueID : test;
        }
    }
}
