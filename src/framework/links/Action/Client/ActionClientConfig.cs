namespace KXFrameWork.Scut;

public static class ActionClientConfig
{
    /// <summary>Otherwise failed actions are warnings.</summary>
    public static bool LogActionErrorAsError { get; set; } = KXRuntimeOptions.Has("Log_ScutActionErrorAsError");
}
