using System.Globalization;
using System.Text;

namespace MLib;

/// <summary>
/// A text writer for each thread, so that building a short text allocates only that text. Each
/// <see cref="Allocate"/> is followed by one <see cref="ReturnAndFree"/> or <see cref="Free"/> on the same thread;
/// what is taken meanwhile is another writer.
/// </summary>
public static class StringWriterThreadStatic
{
    [ThreadStatic] private static StringWriter? cache;

    /// <summary>Approximate: threads count without a lock.</summary>
    public static int CreateCount { get; private set; }

    public static int UseCount { get; private set; }

    /// <summary>The room of this thread's writer in characters.</summary>
    public static int CacheSize
    {
        get
        {
            var writer = Allocate();
            Free(writer);
            return writer.GetStringBuilder().Capacity;
        }
    }

    public static StringWriter Allocate()
    {
        UseCount++;
        if (cache is not { } writer)
        {
            CreateCount++;
            return new StringWriter(new StringBuilder(512), CultureInfo.InvariantCulture);
        }
        cache = null;
        writer.GetStringBuilder().Clear();
        return writer;
    }

    public static string ReturnAndFree(StringWriter writer)
    {
        var text = writer.ToString();
        cache = writer;
        return text;
    }

    public static void Free(StringWriter writer) => cache = writer;
}
