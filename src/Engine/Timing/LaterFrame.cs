using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Brings the results of work beside the frames back into one.</summary>
public static class LaterFrame
{
    private const ConfigureAwaitOptions Always = ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.ForceYielding;

    /// <summary>Waits for the work and goes on in a later frame than the call, even when the work is done already.</summary>
    public static ConfiguredTaskAwaitable<T> InLaterFrame<T>(this Task<T> work) => work.ConfigureAwait(Always);
}
