namespace KXFrameWork.Net;

// The engine's state, for those who watch links and those who fill them.
partial class KCPLib
{
    /// <summary>When the engine last sent what was due.</summary>
    public uint LastFlush { get; private set; }

    /// <summary><see cref="Check"/> as of the last call.</summary>
    public uint NextFlush
    {
        get
        {
            var next = Math.Min(SendHelper.NextFlushTime(), CmdHelper.NextSendTime);
            // A window that closed while something waits has to be asked about.
            return next == Never && RemoteReceiveQueueFreeSlots == 0 && SndQueueCount > 0 ? Current : next;
        }
    }

    // Sending, in segments unless it says otherwise.

    /// <summary>What the other end hasn't got yet, as far as known.</summary>
    public int WaitSnd => SndBufCount + SndQueueCount;

    /// <summary>With the acknowledgements that haven't left.</summary>
    public int WaitSndEx => WaitSnd + CmdCount;

    public int CmdCount => CmdHelper.AckCount;

    /// <summary>Under way.</summary>
    public int SndBufCount => SendHelper.BufCount;

    /// <summary>Not sent yet.</summary>
    public int SndQueueCount => SendHelper.QueueCount;

    /// <summary>How many more may be under way; below zero when the window shrank.</summary>
    public int SndSlotsFree => SendHelper.SndSlotsFree;

    public int SndWinLimit => SendHelper.SndWinLimit;
    public int SndWinUpLimit => SendHelper.SndWinUpLimit;
    public int CogWnd => (int)CogWinHeler.Cogwnd;
    public uint FastResend => SendHelper.FastResend;

    /// <summary>The lowest number that isn't acknowledged.</summary>
    public uint SendUNA => SendHelper.SendUNA;
    public uint SendSNNext => SendHelper.SendSNNext;

    // Bytes of messages. Any thread may ask.

    public int SndQueueDataSize => SendHelper.SndQueueDataSize;
    public int SndBufDataSize => SendHelper.SndBufDataSize;

    /// <summary>What the other end hasn't got yet, as far as known.</summary>
    public int SendingDataSize => SndQueueDataSize + SndBufDataSize;

    /// <summary>What the other end has.</summary>
    public int SentDataSize => SendHelper.SentDataSize;

    // Numbers of messages; -1 is none.

    public int MaxAppSeq => SendHelper.MaxAppSeq;

    /// <summary>The first that is under way.</summary>
    public int CurrentSendAppSeq0 => SendHelper.FirstSentAppSeq;

    /// <summary>The first that waits.</summary>
    public int CurrentWaitAppSeq0 => SendHelper.FirstWaitingAppSeq;

    public string CurrentWaitAppSeqStr => CurrentWaitAppSeq0 switch
    {
        -1 => "NA",
        var first when first == MaxAppSeq => "{0:X4}".f(first),
        var first => "({0:X4},{1:X4})".f(first, MaxAppSeq),
    };

    // Receiving.

    public int RcvWinUpLimit => InputHelper.RcvWinUpLimit;
    public int ReceiveQueueFreeSlots => InputHelper.FreeSlots;

    /// <summary>How many segments the other end can take.</summary>
    public int RemoteReceiveQueueFreeSlots => InputHelper.RemoteReceiveQueueFreeSlots;

    /// <summary>Everything below this number is here.</summary>
    public uint ReceiveNext => InputHelper.ReceiveNext;

    /// <summary>Arrived before one that is missing.</summary>
    public int RcvBufCount => InputHelper.EarlyCount;

    /// <summary>Waits for a reader.</summary>
    public int RcvQueueCount => InputHelper.ReceivedCount;

    /// <summary>The highest number that found room.</summary>
    public uint BufferedMax => InputHelper.BufferedMax;

    /// <summary>The highest number that came.</summary>
    public uint ReceivedMax => InputHelper.ReceivedMax;

    /// <summary>The message that comes next.</summary>
    public int CurrentRcvAppSeq => InputHelper.CurrentRcvAppSeq;

    /// <summary>How many fragments the message has that comes in now; -1 while none is here.</summary>
    public int CurrentRcvAppSeqTotal => InputHelper.CurrentRcvAppSeqTotal;

    /// <summary>How many of them are missing; -1 when nothing waits.</summary>
    public int ExpectCurrentAppSegCount => InputHelper.ExpectCurrentAppSegCount;

    public string CurrentRcvAppSeqStr => CurrentRcvAppSeqTotal == -1
        ? "{0:X4}?".f(CurrentRcvAppSeq)
        : "{0:X4},{1}/{2}".f(CurrentRcvAppSeq, CurrentRcvAppSeqTotal - ExpectCurrentAppSegCount, CurrentRcvAppSeqTotal);

    // Round trips in milliseconds.

    public uint RX_RTO => RTOHelper.RX_RTO;
    public int LastRtt => RTOHelper.LastRtt;
    public int SRTT => RTOHelper.rx_srtt;

    /// <summary>Tells the latest round trips.</summary>
    public void GetRttVerboseInfo(out int min, out int max, out int avg, out int last, out int smoothed, out int var)
    {
        (min, max, avg) = (int.MaxValue, 0, 0);
        (last, smoothed, var) = (LastRtt, SRTT, RTOHelper.rx_rttvar);
        var sum = 0L;
        foreach (var time in RTOHelper.Times)
            (min, max, sum) = (Math.Min(min, time), Math.Max(max, time), sum + time);
        if (RTOHelper.RTTCount > 0)
            avg = (int)(sum / RTOHelper.RTTCount);
    }
}
