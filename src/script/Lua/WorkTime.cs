using System.Runtime.InteropServices;

namespace K7.GameMap;

/// <summary>How long the current thread has worked, in 100 ns. On a busy machine that is less than the time that has passed.</summary>
internal static partial class WorkTime
{
    public const long Second = 10_000_000;

    public static long Now
    {
        get
        {
            if (OperatingSystem.IsWindows())
            {
                GetThreadTimes(GetCurrentThread(), out _, out _, out var system, out var own);
                return system + own;
            }
            // The clock of a thread, which each system numbers in its own way.
            _ = clock_gettime(OperatingSystem.IsMacOS() ? 16 : 3, out var time);
            return time.Seconds * Second + time.Nanoseconds / 100;
        }
    }

    [LibraryImport("libc")]
    private static partial int clock_gettime(int clock, out Time time);

    [LibraryImport("kernel32")]
    private static partial nint GetCurrentThread();

    [LibraryImport("kernel32")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool GetThreadTimes(nint thread, out long begun, out long ended, out long system, out long own);

    private readonly record struct Time(nint Seconds, nint Nanoseconds);
}
