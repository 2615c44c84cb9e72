namespace KXFrameWork.Net;

partial class KCPLib
{
    /// <summary>While the other end takes nothing, asks it again and again, ever more seldom; and tells it when it asks.</summary>
    private sealed class CProbehelper(KCPLib context) : Helper(context)
    {
        private uint wait, nextAsk = Never;
        private bool answers;

        public uint NextSendTime => answers ? Context.Current : nextAsk;

        /// <summary>The other end gets to know how much it may send.</summary>
        public void AnswerRemote() => answers = true;

        public void TryOutputProbe()
        {
            if (IsTimeToAsk())
                Context.CmdHelper.Output(IKCP_CMD_WASK);
            if (answers)
                Context.CmdHelper.Output(IKCP_CMD_WINS);
            answers = false;
        }

        private bool IsTimeToAsk()
        {
            if (Context.RemoteReceiveQueueFreeSlots != 0)
            {
                (wait, nextAsk) = (0, Never);
                return false;
            }
            var first = wait == 0;
            if (!first && (int)(Context.Current - nextAsk) < 0)
                return false;
            wait = first ? IKCP_PROBE_INIT : Math.Min(wait + wait / 2, IKCP_PROBE_LIMIT);
            nextAsk = Context.Current + wait;
            return !first;
        }
    }
}
