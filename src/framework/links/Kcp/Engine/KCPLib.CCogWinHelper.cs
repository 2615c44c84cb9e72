namespace KXFrameWork.Net;

partial class KCPLib
{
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
