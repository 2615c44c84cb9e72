namespace KXFrameWork.SPojo;

/// <summary>What the submits of a domain came to.</summary>
public sealed class SubmitStatics
{
    /// <summary>The number of the last submit, from 0; -1 before there was one.</summary>
    public int SubmitSeq { get; internal set; } = -1;

    public int TouchedThisRound { get; private set; }
    public int SubmitThisRound { get; private set; }

    /// <summary>Objects whose changes came to nothing.</summary>
    public int SkippedSubmitThisRound { get; private set; }

    public long TotalTouched { get; private set; }
    public long TotalSubmitted { get; private set; }
    public long TotalSkipped { get; private set; }
    public TimeSpan TimeThisRound { get; private set; }

    public string GetSubmitStatics() =>
        "#{0} [{1}] 遍历 [{2}] 提交 [{3}] 忽略 [{4}]. 累计遍历 [{5}] 提交 [{6}] 忽略 [{7}]。".f(
            SubmitSeq, TimeThisRound.FormatTimeSpanShort(), TouchedThisRound, SubmitThisRound, SkippedSubmitThisRound,
            TotalTouched, TotalSubmitted, TotalSkipped);

    internal void Count(int touched, int submitted, int skipped, TimeSpan time)
    {
        (TouchedThisRound, SubmitThisRound, SkippedSubmitThisRound, TimeThisRound) = (touched, submitted, skipped, time);
        TotalTouched += touched;
        TotalSubmitted += submitted;
        TotalSkipped += skipped;
    }
}
