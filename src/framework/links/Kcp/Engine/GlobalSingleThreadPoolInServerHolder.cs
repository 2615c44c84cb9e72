namespace KXFrameWork.Net;

/// <summary>Idle segments of all servers in this process.</summary>
internal static class GlobalSingleThreadPoolInServerHolder
{
    /// <summary>Null when the settings want none: each server end of a link keeps a few of its own then.</summary>
    public static readonly PoolByCircleMsgQueue<KCPLib.Segment>? GlobalSingleThreadPoolInServer =
        KCPGlobalOptions.KCPSegmentPoolSizeInServer < 1 ? null : new(KCPGlobalOptions.KCPSegmentPoolSizeInServer + 1);
}
