namespace KXFrameWork.Common;

public static class XmlLogCoreConfig
{
    /// <summary>Targets with the same layout share the text of a line.</summary>
    public static bool EnableLayoutRenderCache { get; set; } = KXRuntimeOptions.Has("Log_EnableLayoutRenderCache", false);
}
