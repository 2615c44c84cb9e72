namespace KXFrameWork.Common;

public static class GCTracerConfig
{
    private const int Default = 256;

    /// <summary>How many objects can be traced; has to be set before the first. From the option "GCTracerCount.txt".</summary>
    public static int MaxCount { get; set; } = Read();

    private static int Read() =>
        KXRuntimeOptions.Folder is not null && KXRuntimeOptions.ReadOrDefault("GCTracerCount.txt", null) is { } text
            ? Math.Max(0, text.ToInt32())
            : Default;
}
