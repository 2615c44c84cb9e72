namespace KXFrameWork.Net;

public sealed partial class UDPPingClientLite
{
    /// <summary>Times in milliseconds.</summary>
    public sealed class PingStatus
    {
        /// <summary>0 while there is none.</summary>
        public int RTTMin { get; private set; }
        public int RTTMax { get; private set; }
        public int SendCount { get; internal set; }
        public int RecvCount { get; private set; }
        public int LostCount => SendCount - RecvCount;

        /// <summary>The part that was lost, from 0 to 1.</summary>
        public double LostPer => SendCount == 0 ? 0 : (double)LostCount / SendCount;

        public void NewRTT(int rtt)
        {
            RTTMax = Math.Max(RTTMax, rtt);
            RTTMin = RTTMin == 0 ? rtt : Math.Min(RTTMin, rtt);
            RecvCount++;
        }

        public void Reset() => RTTMin = RTTMax = SendCount = RecvCount = 0;

        public override string ToString() => $"({RTTMin},{RTTMax}) Send{SendCount} Lost{LostCount}";
    }

    /// <summary>An answered ping, times in milliseconds.</summary>
    public readonly record struct Record(int Seq, int Send, int Ack)
    {
        public int RTT => Ack - Send;
    }
}
