using System.Diagnostics;
using System.Globalization;
using System.Text.Json;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace GameTests.Runner;

/// <summary>A process that runs tests, seen from the one that hands them out. When it breaks, the next test gets a new one.</summary>
internal sealed class TestProcess : IDisposable
{
    /// <summary>Stands before each line that is an answer.</summary>
    public const string AnswerMark = "\u0001";

    /// <summary>No test takes that long on the busiest machine; one that does waits for something that never comes.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(5);

    private Process? process;

    /// <summary>
    /// How many run side by side: one for each processor, up to eight, since more would only wait for the longest test. The variable
    /// KESTRAV_TEST_PROCESSES sets another number.
    /// </summary>
    public static int Most { get; } =
        int.TryParse(Environment.GetEnvironmentVariable("KESTRAV_TEST_PROCESSES"), CultureInfo.InvariantCulture, out int wanted) ? wanted : Math.Min(Environment.ProcessorCount, 8);

    /// <summary>Runs the tests and tells how each ended, as if they had run here.</summary>
    public RunSummary Run(IXunitTestCase[] cases, IMessageBus bus)
    {
        var summary = new RunSummary();
        var left = Enumerable.Range(0, cases.Length).ToHashSet();
        string fault = "The process ended in the middle of this test, or it took more than five minutes.";
        try
        {
            process ??= Start();
            using var end = new Timer(static stuck => ((Process)stuck!).Kill(), process, Patience, Timeout.InfiniteTimeSpan);
            process.StandardInput.WriteLine(JsonSerializer.Serialize(Array.ConvertAll(cases, SerializationHelper.Serialize)));
            process.StandardInput.Flush();
            while (ReadAnswer(process.StandardOutput) is { Length: > 0 } line)
            {
                var outcome = JsonSerializer.Deserialize<Outcome>(line)!;
                Tell(cases[outcome.Case], outcome, bus, summary);
                left.Remove(outcome.Case);
            }
        }
        catch (Exception error)
        {
            // Whatever it is: no test may go missing, and the others go on in a new process.
            fault = error.ToString();
        }
        if (left.Count > 0)
            Dispose();
        foreach (int test in left)
            Tell(cases[test], new Outcome(test, cases[test].DisplayName, 0, "", Fault: Fault.Saying(fault)), bus, summary);
        return summary;
    }

    public void Dispose()
    {
        // It ends with its input.
        process?.StandardInput.Close();
        process?.WaitForExit();
        process?.Dispose();
        process = null;
    }

    private static Process Start() => Process.Start(new ProcessStartInfo("dotnet", [typeof(TestProcess).Assembly.Location])
    {
        RedirectStandardInput = true, RedirectStandardOutput = true, WorkingDirectory = AppContext.BaseDirectory,
        Environment =
        {
            // Its life is short: compiling a method again so that it runs faster later costs more than it brings.
            ["DOTNET_TC_CallCountingDelayMs"] = "1000", ["DOTNET_TieredPGO"] = "0", ["DOTNET_EnableWriteXorExecute"] = "0",
            ["DOTNET_gcConcurrent"] = "0", ["DOTNET_GCgen0size"] = "4000000",
        },
    })!;

    /// <summary>The next answer, empty at the end. Libraries and tools may print to the same place.</summary>
    private static string? ReadAnswer(StreamReader output)
    {
        while (output.ReadLine() is { } line)
        {
            int start = line.IndexOf(AnswerMark, StringComparison.Ordinal);
            if (start >= 0)
                return line[(start + AnswerMark.Length)..];
            Console.Error.WriteLine(line);
        }
        return null;
    }

    private static void Tell(IXunitTestCase testCase, Outcome outcome, IMessageBus bus, RunSummary summary)
    {
        var test = new XunitTest(testCase, outcome.Name);
        summary.Total++;
        summary.Time += outcome.Seconds;
        IMessageSinkMessage result = new TestPassed(test, outcome.Seconds, outcome.Output);
        if (outcome.Skipped is not null)
        {
            summary.Skipped++;
            result = new TestSkipped(test, outcome.Skipped);
        }
        else if (outcome.Fault is { } fault)
        {
            summary.Failed++;
            result = new TestFailed(test, outcome.Seconds, outcome.Output, fault.Types, fault.Messages, fault.Places, fault.Parents);
        }
        lock (bus)
        {
            bus.QueueMessage(new TestCaseStarting(testCase));
            bus.QueueMessage(new TestStarting(test));
            bus.QueueMessage(result);
            bus.QueueMessage(new TestFinished(test, outcome.Seconds, outcome.Output));
            bus.QueueMessage(new TestCaseFinished(testCase, outcome.Seconds, 1, outcome.Fault is null ? 0 : 1, outcome.Skipped is null ? 0 : 1));
        }
    }
}
