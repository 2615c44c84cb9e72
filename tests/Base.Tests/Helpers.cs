using System.Globalization;
using System.Runtime.CompilerServices;
using System.Runtime.Loader;

namespace Base.Tests;

internal static class Culture
{
    /// <summary>Runs a test as on a device that is set to this language.</summary>
    public static void Run(string culture, Action test)
    {
        var before = CultureInfo.CurrentCulture;
        CultureInfo.CurrentCulture = new(culture);
        try { test(); }
        finally { CultureInfo.CurrentCulture = before; }
    }
}

internal static class Allocated
{
    /// <summary>
    /// Bytes that a call allocates once it has what it needs. A collection at the wrong moment empties pools, so the
    /// best of a few rounds counts.
    /// </summary>
    public static long By(Action action)
    {
        var least = long.MaxValue;
        for (var round = 0; round < 10; round++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            action();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}

/// <summary>Gives one byte at a time, however many are asked for, and can't go back.</summary>
internal sealed class Trickle(byte[] bytes) : MemoryStream(bytes)
{
    public override bool CanSeek => false;
    public override int Read(byte[] buffer, int offset, int count) => base.Read(buffer, offset, Math.Min(count, 1));
    public override int Read(Span<byte> buffer) => base.Read(buffer[..Math.Min(buffer.Length, 1)]);
}

/// <summary>The key that packed files have in all tests.</summary>
internal sealed class LocalKey : IHasTDESLocalKey
{
    public string Key => "青岚谷";

    [ModuleInitializer]
    internal static void Bind()
    {
        // A fresh copy has chosen nothing yet.
        if (AssemblyLoadContext.GetLoadContext(typeof(LocalKey).Assembly) == AssemblyLoadContext.Default)
            Solo<IHasTDESLocalKey>.Bind(new LocalKey());
    }
}
