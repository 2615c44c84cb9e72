using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>
/// Replaces equal texts by one string while much is loaded, and counts them on request. For one thread, or under the
/// loader's lock.
/// </summary>
public sealed class KXInternCollector : IDisposable
{
    private Dictionary<string, string> texts = new(StringComparer.Ordinal);
    private Dictionary<string, int>? counts;

    /// <summary>Counts from now on, from nothing, or no longer.</summary>
    [SuppressMessage("Design", "CA1044", Justification = "Only the loader that counts knows.")]
    public bool EnableCount
    {
        set => counts = value ? new(StringComparer.Ordinal) : null;
    }

    public string Intern(string value)
    {
        Intern(ref value);
        return value;
    }

    /// <summary>True when an equal text came before.</summary>
    public bool Intern(ref string value)
    {
        if (counts is not null)
            CollectionsMarshal.GetValueRefOrAddDefault(counts, value, out _)++;
        ref var shared = ref CollectionsMarshal.GetValueRefOrAddDefault(texts, value, out var known);
        value = shared ??= value;
        return known;
    }

    public void Reset()
    {
        texts = new(StringComparer.Ordinal);
        EnableCount = counts is not null;
    }

    /// <summary>Lets go of the texts.</summary>
    public void Dispose()
    {
        texts = [];
        counts = null;
    }

    /// <summary>As <see cref="Dump(string?, bool, out List{string}?, IKXLogger)"/>, for what may not have collected; the old file goes anyway.</summary>
    public static void Dump(KXInternCollector? col, string? dumpFile, bool createList, out List<string>? strList, IKXLogger logger)
    {
        dumpFile.Delete();
        strList = null;
        col?.Dump(dumpFile, createList, out strList, logger);
    }

    /// <summary>Writes the texts that came more than once, the most frequent first, with their counts.</summary>
    /// <param name="strList">The same texts, if asked for and there are any.</param>
    public void Dump(string? dumpFile, bool createList, out List<string>? strList, IKXLogger logger)
    {
        strList = null;
        var repeated = counts?.Where(static one => one.Value > 1).OrderByDescending(static one => one.Value).ToList();
        if (repeated is not { Count: > 0 })
            return;
        if (createList)
            strList = [.. repeated.Select(static one => one.Key)];
        if (dumpFile.InVisible())
            return;
        using (var writer = dumpFile.CreateStreamWriter())
        {
            foreach (var (text, count) in repeated)
                writer.WriteLine($"{count}\t{text.Replace('\r', '*').Replace('\n', '*')}");
        }
        logger.Info("字符串[{0}个] 重复[{1}个] 存储到 [{2}]", counts!.Count, repeated.Count, dumpFile);
    }
}
