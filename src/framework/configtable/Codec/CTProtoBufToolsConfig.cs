namespace KXFrameWork.ConfigTable;

public static class CTProtoBufToolsConfig
{
    public static bool GenResetLog { get; set; }

    /// <summary>After each load, arrays go back to the system.</summary>
    public static bool ResetArrayPoolWhenReset { get; set; } = KXRuntimeOptions.Has("CTPB_ResetArrayPoolWhenResetUsageInfo", false);
}
