namespace Corvane.ResourceManager;

/// <summary>Watches over the download of one file: how fast it is, and whether it is still worth waiting for.</summary>
/// <param name="now">Milliseconds, as those of every update.</param>
/// <param name="received">The bytes of all files before this one.</param>
internal sealed class TimeoutHelper(int now, long received)
{
    private readonly Queue<(int Start, int End, long Bytes)> _LastDowns = new(128);
    private readonly int _Birthday = now;
    private readonly long _BaseTotalDownloadedSize = received;
    private int _LastElapsed = now;
    private long _LastTotalDownloadedSize = received;

    /// <summary>Bytes a second in the last interval; -1 until some have come.</summary>
    public double CurrentSpeed { get; private set; } = -1;

    private string SafeCurrentSpeedStringEasy => CurrentSpeed < 0 ? "NA" : CurrentSpeed.ToMBKBBps().Replace('p', '/');

    /// <summary>Null while it may go on, else what makes it hopeless.</summary>
    public string? Update(int now, long total)
    {
        var interval = now - _LastElapsed;
        if (interval <= ResourceSynerConfig.SpeedIntervalMS)
            return null;
        var bytes = total - _LastTotalDownloadedSize;
        _LastDowns.Enqueue((_LastElapsed, now, bytes));
        (_LastElapsed, _LastTotalDownloadedSize) = (now, total);
        CurrentSpeed = total == _BaseTotalDownloadedSize ? -1 : bytes * 1000f / interval;

        while (_LastDowns.TryPeek(out var oldest) && oldest.End < now - ResourceSynerConfig.TimeOutMS)
            _LastDowns.Dequeue();
        var window = now - _LastDowns.Peek().Start;
        if (window < ResourceSynerConfig.TimeOutMS)
            return null;
        var sum = _LastDowns.Sum(static sample => sample.Bytes);
        var average = sum * 1000.0 / window;
        if (average >= ResourceSynerConfig.TimeOutSpeed)
            return null;
        return "下载速度缓慢，主动终止. [{0}/{1} = {2}] < [{3}], 实时速度 [{4}], 当前文件总下载[{5:n3}秒/{6}]".f(
            sum.ToMBKBB(), TimeSpan.FromMilliseconds(window).FormatTimeSpanShort(), average.ToMBKBBps(), ((double)ResourceSynerConfig.TimeOutSpeed).ToMBKBBps(),
            SafeCurrentSpeedStringEasy, (now - _Birthday) / 1000.0, (total - _BaseTotalDownloadedSize).ToMBKBB());
    }
}
