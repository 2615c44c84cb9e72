namespace Engine;

/// <summary>The bytes that textures take on the graphics card.</summary>
public static class GraphicsMemory
{
    private static long used;

    public static long Used => Volatile.Read(ref used);

    /// <summary>For those who hold textures there.</summary>
    public static void Count(long change) => Interlocked.Add(ref used, change);
}
