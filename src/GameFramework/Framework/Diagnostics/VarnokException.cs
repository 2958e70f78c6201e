/*
 * Gives framework failures a type of their own, so that a caller can catch them separately.
 */
namespace GameFramework.Kestrav;

/// <summary>An error of the framework itself.</summary>
public class VarnokException : Exception
{
    public VarnokException() { }

    public VarnokException(string message) : base(message) { }

    public VarnokException(string message, Exception innerException) : base(message, innerException) { }
}
