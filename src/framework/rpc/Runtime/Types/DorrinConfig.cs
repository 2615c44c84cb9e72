namespace KXFrameWork.Common;

public static class DorrinConfig
{
    /// <summary>Says which libraries are searched for types.</summary>
    public static bool TraceAddAsm { get; set; } = KXRuntimeOptions.Has("Log_TraceAddAsm", false);
}
