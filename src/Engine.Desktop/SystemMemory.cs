using System.Runtime.InteropServices;

namespace Engine.Desktop;

/// <summary>Hands memory that the program no longer uses back to the system, which some systems leave to the program.</summary>
internal static partial class SystemMemory
{
    private const int TrimThreshold = -1;
    private const int MapThreshold = -3;
    private const int MostArenas = -8;

    /// <summary>Pictures are larger than this, hardly anything else is.</summary>
    private const int LargeBlock = 128 << 10;

    /// <summary>
    /// To be called before there is much of anything. Left alone, the C library of Linux keeps a store for each thread, and after the first
    /// large picture it also cuts such blocks out of these stores, where one small block in use holds on to all that was free before it.
    /// </summary>
    public static void Prepare() => Ask(static () =>
    {
        _ = SetOption(MostArenas, 2);
        _ = SetOption(MapThreshold, LargeBlock);
        return SetOption(TrimThreshold, LargeBlock);
    });

    public static void GiveBack()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Optimized, blocking: false);
        Ask(static () => Trim(0));
    }

    private static void Ask(Func<int> library)
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = library();
        }
        catch (EntryPointNotFoundException)
        {
            // Not every C library keeps freed memory.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint kept);
}
