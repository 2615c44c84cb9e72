namespace KXFrameWork.Net;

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
