using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>Tells which large objects are still in memory. It keeps none of them alive.</summary>
public static class GCTracer
{
    private static readonly (WeakReference? Target, string Name)[] slots = new (WeakReference?, string)[GCTracerConfig.MaxCount];

    /// <summary>Guards all of this; who needs two answers that fit together takes it.</summary>
    public static readonly object SycnObj = new();

    /// <summary>False when there is no room for another one.</summary>
    public static bool TryAdd(string name, object obj)
    {
        lock (SycnObj)
        {
            var free = Array.FindIndex(slots, static one => one.Target is not { IsAlive: true });
            if (free < 0)
                return false;
            slots[free] = (new(obj), name);
            return true;
        }
    }

    /// <summary>How many are in memory; those that are gone free their place.</summary>
    public static int Alive
    {
        get
        {
            lock (SycnObj)
            {
                var alive = 0;
                foreach (ref var slot in slots.AsSpan())
                    if (slot.Target is { IsAlive: true })
                        alive++;
                    else
                        slot = default;
                return alive;
            }
        }
    }

    /// <summary>Counts those that are gone as well, until <see cref="Alive"/> is read.</summary>
    public static string GetInfo()
    {
        lock (SycnObj)
        {
            var alive = slots.Where(static one => one.Target is { IsAlive: true }).Select(static one => one.Name).ToList();
            return "总({0})尚未GC({1}:{2})".f(slots.Count(static one => one.Target is not null), alive.Count, alive.JoinByComma());
        }
    }

    public static void DumpIfAny()
    {
        lock (SycnObj)
        {
            if (Alive > 0)
                GetInfo().InfoToMini();
        }
    }
}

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

/// <summary>Finds out how many threads are in a section at the same time: <c>using (detector.NewExec)</c>.</summary>
public class ParallelLevelDetector
{
    private int currentParallel;
    private int maxParallel;

    /// <summary>The most there have been.</summary>
    public int MaxParallel
    {
        get => Volatile.Read(ref maxParallel);
        set => Volatile.Write(ref maxParallel, value);
    }

    public CounterInner NewExec
    {
        get
        {
            Mini.InterlockedMax(ref maxParallel, Interlocked.Increment(ref currentParallel));
            return new(this);
        }
    }

    public readonly struct CounterInner(ParallelLevelDetector pl) : IDisposable
    {
        public void Dispose() => Interlocked.Decrement(ref pl.currentParallel);
    }
}
