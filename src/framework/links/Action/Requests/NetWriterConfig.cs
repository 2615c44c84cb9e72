namespace KXFrameWork.Scut;

public static class NetWriterConfig
{
    /// <summary>Frames without marks, for servers that know no others.</summary>
    public static bool ForceOldProtocol { get; set; } = Solo<ISCutArgs>.One?.ForceOldProtocol ?? false;
}
