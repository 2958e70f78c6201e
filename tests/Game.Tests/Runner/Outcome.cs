using Xunit.Abstractions;

namespace GameTests.Runner;

/// <summary>How a test ended, on its way from the process that ran it.</summary>
/// <param name="Case">Its place among those that the process was given.</param>
internal sealed record Outcome(int Case, string Name, decimal Seconds, string Output, string? Skipped = null, Fault? Fault = null)
{
    public static Outcome Of(ITestResultMessage result, int testCase) => new(
        testCase, result.Test.DisplayName, result.ExecutionTime, result.Output ?? "",
        (result as ITestSkipped)?.Reason, result is ITestFailed failed ? Fault.Of(failed) : null);
}

/// <summary>Exceptions as the test framework describes them: a list of the outer one and those within.</summary>
internal sealed record Fault(string?[] Types, string[] Messages, string?[] Places, int[] Parents)
{
    public static Fault Of(IFailureInformation failure) =>
        new(failure.ExceptionTypes, failure.Messages, failure.StackTraces, failure.ExceptionParentIndices);

    public static Fault Saying(string message) => new([""], [message], [""], [-1]);
}
