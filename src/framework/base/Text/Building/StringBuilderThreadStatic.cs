/*
 * Keeps one StringBuilder per thread: Allocate takes it out of the field, and ReturnAndFree or
 * Free puts it back.
 */
using System.Text;

namespace MLib;

/// <summary>As <see cref="StringWriterThreadStatic"/>, with a plain builder.</summary>
public static class StringBuilderThreadStatic
{
    [ThreadStatic] private static StringBuilder? cache;

    public static StringBuilder Allocate()
    {
        if (cache is not { } sb)
            return new StringBuilder();
        // Emptied so that a nested Allocate gets another builder, not the one in use.
        cache = null;
        return sb.Clear();
    }

    public static string ReturnAndFree(StringBuilder sb)
    {
        var text = sb.ToString();
        cache = sb;
        return text;
    }

    public static void Free(StringBuilder sb) => cache = sb;
}
