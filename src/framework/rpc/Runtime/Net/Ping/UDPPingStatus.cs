namespace KXFrameWork.Net;

/// <summary>What a ping server got. Trash is what wasn't meant for it.</summary>
public sealed class UDPPingStatus
{
    public long Bytes { get; internal set; }
    public int Count { get; internal set; }
    public long TrashBytes { get; internal set; }
    public int TrashCount { get; internal set; }
    public string? Desc { get; set; }
    public DateTime LastActive { get; internal set; } = DateTime.UtcNow;

    public string BytesInfo => Bytes.ToGMKBB();
    public string TrashBytesInfo => TrashBytes.ToGMKBB();

    /// <summary>In Beijing's time.</summary>
    public string LastActiveS => LastActive.ToBJString("yyyy-MMdd HH:mm:ss.fff");
}
