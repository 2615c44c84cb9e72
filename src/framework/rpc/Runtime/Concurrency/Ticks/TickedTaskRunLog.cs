namespace KXFrameWork.Common;

/// <summary>What one round took, in ticks.</summary>
public struct TickedTaskRunLog
{
    public long StartTS;
    public int Cost;

    /// <summary>The pause before it.</summary>
    public int Margin;

    public int UDPInputCount;
    public long UDPInputTSFirst;
    public long UDPInputTSLast;
    public int UDPSentCount;
    public int UDPSendCost;
}
