namespace KXFrameWork.Common;

public static class KXMemFreeUtilsConfig
{
    /// <summary>The program collects garbage by itself, at scene changes and pauses. Without it the runtime decides alone.</summary>
    public static bool EnabledNonForced { get; set; } = KXRuntimeOptions.Has("Mem_GC_EnabledNonForced", false);

    /// <summary>Passes of a batch.</summary>
    public static int MaxBatchSize { get; set; } = 5;

    /// <summary>A batch ends with a pass that frees less.</summary>
    public static float BatchStopDiffMB { get; set; } = 0.5f;
}
