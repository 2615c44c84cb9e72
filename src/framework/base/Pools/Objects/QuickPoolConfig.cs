namespace MLib;

public static class QuickPoolConfig<T>
{
    /// <summary>Counts until the pool is first used.</summary>
    public static int MaxSize { get; set; } = 128;

    public static bool Inited { get; internal set; }
}
