namespace KXFrameWork.Net;

/// <summary>
/// Takes the seconds out of a meter's ring, oldest first. One reader does so regularly: a slot counts again once it was read.
/// </summary>
public sealed class BWUsageRecordController
{
    private readonly BWUsageRecord[] slots;
    private readonly Func<long> clock;
    private int nextReadIndex;

    internal BWUsageRecordController(BWUsageRecord[] recordSlots, Func<long> clock)
    {
        (slots, this.clock) = (recordSlots, clock);
        var now = Now;
        nextReadIndex = now % slots.Length;
        for (var i = 0; i < slots.Length; i++)
            slots[i].TSSeconds = Next(i, now);
    }

    private int Now => (int)(clock() / 1000);

    /// <returns>How many there were. The second under way is left for later.</returns>
    public int ReadRecord(BWUsageRecord[] records)
    {
        var now = Now;
        var count = 0;
        while (count < records.Length && slots[nextReadIndex].TSSeconds < now)
        {
            ref var slot = ref slots[nextReadIndex];
            records[count++] = new()
            {
                CountAll = Interlocked.Exchange(ref slot.CountAll, 0),
                SizeAll = Interlocked.Exchange(ref slot.SizeAll, 0),
                TSSeconds = Interlocked.Exchange(ref slot.TSSeconds, Next(nextReadIndex, now)),
            };
            nextReadIndex = (nextReadIndex + 1) % slots.Length;
        }
        return count;
    }

    public static Summary GetSummary(BWUsageRecord[] records, int recordCount)
    {
        var sum = new Summary();
        var active = 0;
        foreach (var record in records.AsSpan(0, Math.Max(recordCount, 0)))
        {
            if (record.CountAll == 0)
                continue;
            active++;
            sum.CountAll += record.CountAll;
            sum.SizeAll += record.SizeAll;
            sum.MaxSpeed = Math.Max(sum.MaxSpeed, record.SizeAll);
            sum.MaxFreq = Math.Max(sum.MaxFreq, record.CountAll);
        }
        if (active == 0)
            return sum;
        sum.AvgSpeed = (int)(sum.SizeAll / active);
        sum.AvgFreq = sum.CountAll / active;
        sum.Percent = (float)active / recordCount;
        return sum;
    }

    /// <summary>The first second from now on that belongs to a slot.</summary>
    private int Next(int index, int now) => now + (index + slots.Length - now % slots.Length) % slots.Length;

    /// <summary>Averages are those of the seconds in which anything passed.</summary>
    public struct Summary
    {
        public int CountAll;
        public long SizeAll;
        public int AvgSpeed;
        public int MaxSpeed;
        public int AvgFreq;
        public int MaxFreq;

        /// <summary>The part of all seconds in which anything passed, from 0 to 1.</summary>
        public float Percent;
    }
}
