using System.Runtime.InteropServices;

namespace Engine.Desktop;

/// <summary>The memory that drivers and other native libraries take.</summary>
internal static partial class SystemMemory
{
    private const int LargestKept = -3;

    /// <summary>
    /// Lets the system have large blocks back as soon as they are free. Left alone, its allocator keeps ever larger ones,
    /// and pictures that come and go leave hundreds of megabytes behind.
    /// </summary>
    public static void GiveBack()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = SetOption(LargestKept, 128 << 10);
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            // Another C library than the usual one has other habits.
        }
    }

    [LibraryImport("libc.so.6", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
