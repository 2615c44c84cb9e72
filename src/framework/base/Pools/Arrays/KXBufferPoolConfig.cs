namespace MLib;

public static class KXBufferPoolConfig
{
    /// <summary>Fixed for the life of the process: where it is off, the compiler leaves the tracing out.</summary>
    public static bool EnableTrace { get; } = KXRuntimeOptions.Has("Mem_BufferPoolTrace", false);
}
