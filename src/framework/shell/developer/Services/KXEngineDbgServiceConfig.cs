namespace KXFrameWork.Common;

public static class KXEngineDbgServiceConfig
{
    /// <summary>Runs on the main thread after a developer sent new scripts.</summary>
    public static Action? LuaUploaded { get; set; }
}
