namespace GameFramework.Kestrav;

/// <summary>
/// The one call by which the game reaches a store's or publisher's SDK: a function name and text arguments in, a text or null out.
/// Events come back as JSON texts through <see cref="GameMode.SDKEventNotify"/>.
/// </summary>
public interface IPlatformSdk
{
    string? Dispatch(string function, string[] arguments);
}

/// <summary>A desktop has no SDK: every request is answered as if nobody were there.</summary>
public sealed class NoPlatformSdk : IPlatformSdk
{
    public string? Dispatch(string function, string[] arguments) => null;
}
