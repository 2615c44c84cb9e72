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
