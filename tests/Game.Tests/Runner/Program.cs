using System.Collections.Concurrent;
using System.Text.Json;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace GameTests.Runner;

/// <summary>The process that runs tests: each line of its input names some, each answer tells how one ended, an empty one that all have.</summary>
internal static class Program
{
    private static void Main()
    {
        var lines = new BlockingCollection<string>();
        var reader = new Thread(() =>
        {
            while (Console.ReadLine() is { } line)
                lines.Add(line);
            // Nobody listens any more, whatever a test may be doing.
            Environment.Exit(0);
        });
        reader.IsBackground = true;
        reader.Start();
        var answers = Console.Out;
        // What a test prints must not stand between the answers.
        Console.SetOut(Console.Error);

        var diagnostics = new NullMessageSink();
        using var framework = new XunitTestFramework(diagnostics);
        using var executor = framework.GetExecutor(typeof(Program).Assembly.GetName());
        foreach (string line in lines.GetConsumingEnumerable())
        {
            var tests = Array.ConvertAll(JsonSerializer.Deserialize<string[]>(line)!, executor.Deserialize);
            using var listener = new Listener(tests, answers);
            executor.RunTests(tests, listener, new Defaults());
            listener.Done.Wait();
            answers.WriteLine(TestProcess.AnswerMark);
            answers.Flush();
        }
    }

    private sealed class Defaults : LongLivedMarshalByRefObject, ITestFrameworkExecutionOptions
    {
        public TValue GetValue<TValue>(string name) => default!;

        public void SetValue<TValue>(string name, TValue value) => throw new NotSupportedException();
    }

    private sealed class Listener(ITestCase[] tests, TextWriter answers) : LongLivedMarshalByRefObject, IMessageSink, IDisposable
    {
        public ManualResetEventSlim Done { get; } = new();

        public bool OnMessage(IMessageSinkMessage message)
        {
            if (message is ITestResultMessage result)
                Write(Outcome.Of(result, Array.IndexOf(tests, result.TestCase)));
            else if (message is IFailureInformation failure and IExecutionMessage execution)
                // Something around the tests failed, as a fixture that can't end: all of them did then.
                foreach (var test in execution.TestCases)
                    Write(new Outcome(Array.IndexOf(tests, test), test.DisplayName, 0, "", Fault: Fault.Of(failure)));
            else if (message is ITestAssemblyFinished)
                Done.Set();
            return true;
        }

        public void Dispose() => Done.Dispose();

        private void Write(Outcome outcome) => answers.WriteLine(TestProcess.AnswerMark + JsonSerializer.Serialize(outcome));
    }
}
