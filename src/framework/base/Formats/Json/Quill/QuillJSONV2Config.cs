namespace MLib;

public static class QuillJSONV2Config
{
    /// <summary>Keeps the last text that was read, so that <see cref="QuillJSONV2.getLastErrorSnippet"/> can show a part of it.</summary>
    public static bool SaveLastDecode { get; set; } = KXRuntimeOptions.Has("QuillJsonSaveLastDecode", false);

    /// <summary>From this length on <see cref="GCTracer"/> watches what was written. From the option "QuillJsonV2_GCTraceThreshold.txt".</summary>
    public static int GCTraceThreshold { get; set; } = ReadThreshold();

    private static int ReadThreshold() =>
        KXRuntimeOptions.Folder is not null && KXRuntimeOptions.ReadOrDefault("QuillJsonV2_GCTraceThreshold.txt", null) is { } text
            ? text.ToInt32()
            : 131072;
}
