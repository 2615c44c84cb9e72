namespace KXFrameWork.Net;

/// <summary>What links know of each buffer that they hand on.</summary>
/// <param name="TS">On the engine's clock, when it was queued.</param>
/// <param name="UDPRawTS">When it arrived, as <see cref="SharedG.TS"/> counts.</param>
public readonly record struct KCPSBState(KCPDataDirection Direction, uint TS, long UDPRawTS, AllocateMode AllocateMode = AllocateMode.UNKNOWN)
{
    public KCPSBState(KCPDataDirection direction, AllocateMode mode) : this(direction, 0, 0, mode) { }
}
