using System.Globalization;

namespace HotFix.Kestrav;

using static JumpFunction;

/// <summary>
/// The report of a fight's end, on which its reward hangs. The server gives the second report of a fight the answer that it gave the
/// first.
/// </summary>
/// <param name="request">The report's message; the answer has the number after it.</param>
public sealed class FightReport<T>(MessageID request) : SureRequest<T>(request) where T : class
{
    /// <summary>
    /// Listens for the answer; for the model's RegisterNetListen. When the report is refused, the player is told why and led to the
    /// lobby, for there is nothing left to do in that fight.
    /// </summary>
    /// <param name="refused">Called before the way to the lobby.</param>
    public void Listen<TAnswer>(Action<TAnswer> answered, JumpTarget lobby, Action? refused = null) where TAnswer : class, new() => Listen(answered, () =>
    {
        refused?.Invoke();
        ToTarget(lobby, 0).Forget();
    });

    /// <summary>A full disk can be made room on, and the player was told to try again. His victory waits for that.</summary>
    protected override bool IsKept(MessageRetCode code) => code == MessageRetCode.MRC_NOT_STORED;

    /// <param name="seal">The field of the report that takes its seal.</param>
    /// <param name="code">The number that the server gave this fight.</param>
    public void Send(T report, ref string seal, uint code)
    {
        seal = code.ToString(CultureInfo.InvariantCulture);
        seal = EXTool.GetProtoMD5(report);
        Send(report);
    }
}
