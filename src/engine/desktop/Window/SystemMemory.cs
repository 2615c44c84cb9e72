using System.Runtime.InteropServices;

namespace Engine.Desktop;

/// <summary>The memory that drivers and other native libraries take. Left alone, the usual C library of Linux keeps much of what they free.</summary>
public static partial class SystemMemory
{
    private const int TrimmedAbove = -1, LargestKept = -3, MostArenas = -8;
    private const long Much = 6 << 20;

    private static long freed;

    /// <summary>
    /// From now on large blocks go back to the system as soon as they are free. What each frame takes and frees stays: else its
    /// pages would be had from the system sixty times a second. Each thread would keep as much, unless they share: that must be said
    /// before there are many.
    /// </summary>
    public static void KeepLittle() => Ask(static () => SetOption(MostArenas, 2) + SetOption(LargestKept, 128 << 10) + SetOption(TrimmedAbove, 32 << 20));

    /// <summary>Tells that a driver has freed so many bytes. What lies between used blocks goes back once in a while.</summary>
    internal static void Freed(long bytes)
    {
        freed += bytes;
        if (freed < Much)
            return;
        freed = 0;
        ThreadPool.QueueUserWorkItem(static _ => Ask(static () => Trim(0)));
    }

    private static void Ask(Func<int> call)
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = call();
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            // Another C library has other habits.
        }
    }

    [LibraryImport("libc.so.6", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);

    [LibraryImport("libc.so.6", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint kept);
}
