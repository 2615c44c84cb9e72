namespace KXFrameWork.RoomService;

/// <summary>Times the loops of a room. One thread drives them, any thread reads.</summary>
public sealed class RoomLogicDebugInfoHelper : IRoomLogicDebugInfo
{
    private readonly IntRangeCounter loopCosts = new(4096, stopOnOverFlow: false);
    private long lastEndTS;
    private long beginTS;
    private bool looping;

    public DateTime LastActiveDTUtc => SharedG.TS2DateTime(lastEndTS);
    public long LastActiveCostTicks { get; private set; }
    public int LoopCount { get; private set; }
    public long TotalTicks { get; private set; }

    /// <summary>For the room's owner.</summary>
    public IRoomLogicDebugInfo? DebugInfo { get; set; }

    public string LoopCostRange
    {
        get
        {
            lock (loopCosts)
                return loopCosts.GetResult("Loop耗时：", [1, 2, 4, 8, 16, 32]);
        }
    }

    /// <summary>Within a loop this does nothing.</summary>
    public void TriggerNewLoop()
    {
        if (looping)
            return;
        looping = true;
        beginTS = SharedG.TS;
        LoopCount++;
    }

    public void EndLoop()
    {
        if (!looping)
            return;
        looping = false;
        lastEndTS = SharedG.TS;
        LastActiveCostTicks = lastEndTS - beginTS;
        TotalTicks += LastActiveCostTicks;
        lock (loopCosts)
            loopCosts.NewData(LastActiveCostTicks.InterToMSI());
    }
}
