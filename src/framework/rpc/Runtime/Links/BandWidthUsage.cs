namespace KXFrameWork.Net;

/// <summary>
/// Measures traffic: tell it the size of each item with <see cref="LastSize"/>. One thread does so, unless it was asked to
/// lock; any thread reads.
/// </summary>
public sealed class BandWidthUsage
{
    private readonly BWUsageRecord[] recent = new BWUsageRecord[3];
    private readonly Lock? sync;
    private readonly Func<long> clock;
    private int lastSize;

    public BandWidthUsage() : this(0, false) { }

    /// <param name="slotCount">So many seconds are kept for <see cref="RecordController"/>.</param>
    public BandWidthUsage(int slotCount, bool needThreadSafe) : this(slotCount, needThreadSafe, static () => SharedG.LClock) { }

    internal BandWidthUsage(int slotCount, bool needThreadSafe, Func<long> clock)
    {
        this.clock = clock;
        sync = needThreadSafe ? new() : null;
        if (slotCount == 0)
            return;
        RecordSlots = new BWUsageRecord[slotCount];
        RecordController = new(RecordSlots, clock);
    }

    public BWUsageRecord[]? RecordSlots { get; }
    public BWUsageRecordController? RecordController { get; }

    public DateTime BirthDay { get; } = DateTime.UtcNow;
    public string Life => (DateTime.UtcNow - BirthDay).FormatTimeSpanShort(includeMS: false);

    public ulong CountFromBirth { get; private set; }
    public double SizeFromBirth { get; private set; }

    /// <summary>As far as the type can count.</summary>
    public int CountAll => (int)Math.Min(CountFromBirth, int.MaxValue);

    /// <inheritdoc cref="CountAll"/>
    public uint SizeAll => (uint)Math.Min(SizeFromBirth, uint.MaxValue);

    /// <summary>The most in a second, of those that are no longer recent.</summary>
    public int MaxSpeed { get; private set; }

    /// <summary>When the last item came, as <see cref="SharedG.LClock"/> counts.</summary>
    public long LastTS { get; private set; }
    public DateTime LastTimeUTC => SharedG.BirthDay.AddMilliseconds(LastTS);

    public (int Count, int Size) LastSecondCountSize
    {
        get
        {
            var second = (int)(clock() / 1000) - 1;
            return second >= 0 && recent[second % recent.Length] is var last && last.TSSeconds == second
                ? (last.CountAll, last.SizeAll)
                : default;
        }
    }

    public int CountLastSecond => LastSecondCountSize.Count;
    public int SizeLastSecond => LastSecondCountSize.Size;

    public int LastSize
    {
        get => lastSize;
        set
        {
            if (sync is null)
                Record(value);
            else
                lock (sync)
                    Record(value);
        }
    }

    private void Record(int size)
    {
        LastTS = clock();
        lastSize = size;
        CountFromBirth++;
        SizeFromBirth += size;

        var second = (int)(LastTS / 1000);
        if (RecordSlots is not null && RecordSlots[second % RecordSlots.Length].TSSeconds == second)
            RecordSlots[second % RecordSlots.Length].Add(size);

        ref var now = ref recent[second % recent.Length];
        if (now.TSSeconds != second)
        {
            MaxSpeed = Math.Max(MaxSpeed, now.SizeAll);
            now = new() { TSSeconds = second };
        }
        now.Add(size);
    }
}

/// <summary>What passed in one second.</summary>
public struct BWUsageRecord
{
    /// <summary>Which second, as <see cref="SharedG.IClockSeconds"/> counts.</summary>
    public int TSSeconds;

    public int CountAll;
    public int SizeAll;

    internal void Add(int size)
    {
        CountAll++;
        SizeAll += size;
    }
}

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
