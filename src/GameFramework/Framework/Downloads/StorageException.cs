namespace GameFramework.Kestrav;

/// <summary>The player's disk is full or can't be written.</summary>
public sealed class StorageException(string message, Exception? inner = null) : IOException(message, inner)
{
    /// <summary>Does work on files alone, so that a fault in it is the disk's.</summary>
    public static T Watch<T>(Func<T> work)
    {
        try
        {
            return work();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new StorageException(error.Message, error);
        }
    }

    /// <inheritdoc cref="Watch{T}(Func{T})"/>
    public static void Watch(Action work) => Watch(() =>
    {
        work();
        return true;
    });
}
