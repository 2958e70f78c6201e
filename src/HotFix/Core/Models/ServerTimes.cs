namespace HotFix.Kestrav;

/// <summary>Counts that run on at the server while nobody listens.</summary>
/// <param name="calltimes">Summons that are left.</param>
/// <param name="lastcallrecover">Milliseconds to the next one.</param>
/// <param name="funclists">The timed functions.</param>
public readonly record struct ServerTimes(uint calltimes, ulong lastcallrecover, List<FuncItem> funclists);
