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

    /// <summary>How many segments may be under way: more with each acknowledgement, fewer when segments get lost.</summary>
    private sealed class CCogWinHelper(KCPLib context) : Helper(context)
    {
        private uint threshold = IKCP_THRESH_INIT;
        private uint bytes;

        /// <summary>Never none, or nothing could change it any more.</summary>
        public uint Cogwnd { get; private set; } = 1;

        /// <param name="unaBefore">Before the datagram that may have acknowledged some.</param>
        public void UpdateCogWinInInput(uint unaBefore)
        {
            var (remote, mss) = ((uint)Context.RemoteReceiveQueueFreeSlots, (uint)Context.MSS);
            if ((int)(Context.SendUNA - unaBefore) <= 0 || Cogwnd >= remote)
                return;
            if (Cogwnd < threshold)
            {
                Cogwnd++;
                bytes += mss;
            }
            else
            {
                bytes = Math.Max(bytes, mss);
                bytes += mss * mss / bytes + mss / 16;
                if ((Cogwnd + 1) * mss <= bytes)
                    Cogwnd++;
            }
            if (Cogwnd > remote)
                Set(Math.Max(remote, 1));
        }

        public void UpdateCogWinInFlush(bool quickResendHappend, bool lostHappened)
        {
            if (quickResendHappend)
            {
                threshold = Math.Max((Context.SendSNNext - Context.SendUNA) / 2, IKCP_THRESH_MIN);
                Set(threshold + Context.FastResend);
            }
            if (lostHappened)
            {
                threshold = Math.Max(Cogwnd / 2, IKCP_THRESH_MIN);
                Set(1);
            }
        }

        private void Set(uint segments) => (Cogwnd, bytes) = (segments, segments * (uint)Context.MSS);
    }
}
