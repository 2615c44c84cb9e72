using System.Diagnostics;
using System.Runtime.InteropServices;

/// <summary>What a processor has done for this thread: what else the machine does meanwhile doesn't count, as far as the system tells.</summary>
internal static partial class ThreadTime
{
    private const int LinuxThread = 3;

    public static TimeSpan Now => OperatingSystem.IsLinux() && GetTime(LinuxThread, out var time) == 0
        ? TimeSpan.FromSeconds(time.Seconds) + TimeSpan.FromMicroseconds(time.Nanoseconds / 1000.0)
        : Stopwatch.GetElapsedTime(0);

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, out Time time);

    private readonly record struct Time(long Seconds, long Nanoseconds);
}
