using System.Diagnostics;

namespace KXFrameWork.Net;

/// <summary>
/// Looks for the largest datagram that reaches the server: sends pings of a few sizes at a time; those that come back passed.
/// </summary>
/// <param name="ping">Sends a ping of that size; false when the machine itself refuses it as too long.</param>
/// <param name="patience">How long a ping may take.</param>
internal sealed class KXUDPPingHelper(Func<int, bool> ping, TimeSpan patience)
{
    private const int Tries = 2;
    private const int SizesAtOnce = 3;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("UDPPing");

    /// <summary>Of the link before, where the next one starts to look. Zero: none. Sizes are even.</summary>
    private static int lastFound = (KXUDPPingHelperConfig.LoadLastMTU?.Invoke(0) ?? 0) & ~1;

    private readonly Lock gate = new();
    private readonly SemaphoreSlim answered = new(0);
    private readonly HashSet<int> asked = [];

    // Sizes that pass are even. What can't pass starts at the upper bound, which is odd.
    private int passes = KXUDPPingHelperConfig.MinMTU;
    private int bound = KXUDPPingHelperConfig.MaxMTU + 1;

    /// <returns>False when nobody asked for that size.</returns>
    public bool OnPong(int size)
    {
        lock (gate)
        {
            if (!asked.Contains(size))
                return false;
            passes = Math.Max(passes, size);
        }
        answered.Release();
        return true;
    }

    public async Task<int> Search(CancellationToken stop)
    {
        var started = Stopwatch.GetTimestamp();
        for (var first = lastFound; bound - passes >= 3; first = 0)
        {
            var sizes = NextSizes(first);
            for (var tried = 0; tried < Tries && passes < sizes.Max; tried++)
                await Ask(sizes, stop);
            if (sizes.Where(size => size > passes).Order().FirstOrDefault() is > 0 and var lost)
                bound = lost - 1;
        }
        logger.Debug("MTU = {0} 耗时[{1:0.000}秒]", passes, Stopwatch.GetElapsedTime(started).TotalSeconds);
        lastFound = passes;
        KXUDPPingHelperConfig.SaveLastMTU?.Invoke(passes);
        return passes;
    }

    private SortedSet<int> NextSizes(int first)
    {
        var sizes = new SortedSet<int>();
        if (first > passes && first < bound)
            sizes.Add(first);
        if (first > 0 && first + 2 < bound)
            sizes.Add(first + 2);
        var parts = SizesAtOnce - sizes.Count;
        for (var i = 1; i <= parts; i++)
            if ((passes + (bound - passes - 1) * i / parts & ~1) is var size && size > passes)
                sizes.Add(size);
        return sizes;
    }

    private async Task Ask(SortedSet<int> sizes, CancellationToken stop)
    {
        var largest = 0;
        foreach (var size in sizes.Where(size => size > passes))
        {
            lock (gate)
                asked.Add(size);
            if (!ping(size))
                break;
            largest = size;
        }
        for (var until = Stopwatch.GetTimestamp() + patience.Ticks * Stopwatch.Frequency / TimeSpan.TicksPerSecond;
             passes < largest && Stopwatch.GetElapsedTime(Stopwatch.GetTimestamp(), until) is { Ticks: > 0 } left;)
            await answered.WaitAsync(left, stop);
    }
}
