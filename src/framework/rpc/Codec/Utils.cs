namespace KXFrameWork.Rpc.Impl;

/// <summary>Writes calls, and writes and reads their replies, as they travel.</summary>
public static partial class Utils
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("RpcPacker");

    static Utils() => QuickPoolConfig<CallInfoReadable>.MaxSize = 1024;

    /// <summary>Writes all names as texts. For programs without a string service.</summary>
    public static bool DisableCompact { get; set; }
}
