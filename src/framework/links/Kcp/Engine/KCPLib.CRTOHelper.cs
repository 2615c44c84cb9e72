namespace KXFrameWork.Net;

partial class KCPLib
{
    /// <summary>From the times that acknowledgements took: how long to wait for one before sending again.</summary>
    private sealed class CRTOHelper(KCPLib context) : Helper(context)
    {
        private const int RTTARRAY_SIZE = 1024;
        private const int LeastSlack = 10;

        /// <summary>The latest times.</summary>
        private readonly int[] RTTArray = new int[RTTARRAY_SIZE];

        private int next;

        public int RTTCount { get; private set; }
        public int LastRtt { get; private set; }
        public int rx_srtt { get; private set; }
        public int rx_rttvar { get; private set; }
        public uint RX_RTO { get; private set; } = IKCP_RTO_DEF;
        public uint RX_MinRTO { get; set; } = IKCP_RTO_MIN;
        public ReadOnlySpan<int> Times => RTTArray.AsSpan(0, RTTCount);

        public void Update(int rtt)
        {
            LastRtt = RTTArray[next] = rtt;
            next = (next + 1) % RTTARRAY_SIZE;
            RTTCount = Math.Min(RTTCount + 1, RTTARRAY_SIZE);
            if (rx_srtt == 0)
                (rx_srtt, rx_rttvar) = (rtt, rtt / 10);
            else
            {
                rx_rttvar = (3 * rx_rttvar + Math.Abs(rtt - rx_srtt)) / 4;
                rx_srtt = Math.Max(1, (7 * rx_srtt + rtt) / 8);
            }
            var slack = Math.Max(Context.FlushInterval, (uint)Math.Max(4 * rx_rttvar, LeastSlack));
            RX_RTO = Math.Min(Math.Max(RX_MinRTO, (uint)rx_srtt + slack), IKCP_RTO_MAX);
            if (Context.GetTraceLogger?.Invoke() is { } tracer)
                tracer.Trace("rtt={0}, Smoothed={1}, var={2}, {3}_RTO={4}", rtt, rx_srtt, rx_rttvar, Context.ClientSide ? "C" : "S", RX_RTO);
        }
    }
}
