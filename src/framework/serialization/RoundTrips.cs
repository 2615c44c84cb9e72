/*
 * Puts types through the serializer and tells whether their bytes survive a round trip. The public
 * Check hands types to the private one, which makes a sample, serializes it, reads the bytes back,
 * serializes the copy and compares both byte arrays, leaving at the first step that fails. Try
 * turns an exception in a step into a count and a log entry, so that the run goes on with the next
 * type. Counts, names and size belong to the instance and aren't reset: a second run adds to the
 * first.
 */
using System.Reflection;

namespace KXProtoBuf;

/// <summary>Writes a sample of each type, reads it, writes that again and compares.</summary>
internal sealed class RoundTrips(Func<MemberInfo, object?>? userCreator, bool noDeep, bool silent)
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("ProtoBuf");

    private readonly SerHelper samples = new(PBSerHelperArgs.Instance);
    private readonly List<string> names = [];
    private readonly List<string> skipped = [];
    private int createFailed, saveFailed, readFailed, resaveFailed, mismatched, empty;
    private long size;

    /// <summary>
    /// Skipped types and those without data don't count against the result.
    /// </summary>
    private bool IsAllRight => createFailed + saveFailed + readFailed + resaveFailed + mismatched == 0;

    /// <returns>Whether all came back as they went.</returns>
    public bool Check(IEnumerable<Type> types)
    {
        using var timer = ExeTimerS.Get();
        foreach (var type in types)
            if (!type.IsGenericTypeDefinition && !type.IsDefined(typeof(PBTestSkipAttribute), inherit: false))
                Check(type);
        var result = IsAllRight ? "全部正确"
            : $"错误[{createFailed}创建/ {saveFailed}存/ {readFailed}读/ {resaveFailed}重存/ {mismatched}不一致]";
        logger.Success(
            "总测试Type[{0}] 跳过[{1}] {2} 无数据[{3}] 耗时[{4}] 数据总大小[{5}]",
            names.Count, skipped.Count, result, empty, timer.ElapsedStr, size.ToMBKBB("MB", "KB", "B"));
        Save(names, "PBTestTypes.txt", "所有类型存储到 [{0}]");
        if (skipped.Count > 0)
            Save(skipped, "PBTestSkippedTypes.txt", "跳过类型存储到 [{0}]");
        return IsAllRight;
    }

    private void Check(Type type)
    {
        var name = type.GetSourceName();
        // Comes before the sample is made, so a type that is skipped later stands in both lists.
        names.Add(name);
        if (!Try(() => samples.DeepCreate(type, userCreator, noDeep), ref createFailed, e => logger.Error("创建失败[{0}] {1}", name, e), out var sample))
            return;
        // DeepCreate gives null, without an exception, for types such as abstract ones; that is a
        // skip and no failure.
        if (sample is null)
        {
            skipped.Add(name);
            return;
        }
        if (!Try(() => DirectProtoBufTools.Serialize(sample), ref saveFailed, Once("序列化失败"), out var bytes))
            return;
        Measured(name, bytes.Length);
        // A null result is thrown so that it counts as a failed read. The second write needs the
        // copy, hence the || that stops before it.
        if (!Try(
                () => DirectProtoBufTools.Deserialize(bytes, type) ?? throw new ProtoException(""),
                ref readFailed, Once("反序列化失败"), out var copy)
            || !Try(() => DirectProtoBufTools.Serialize(copy), ref resaveFailed, Once("二次序列化失败"), out var again))
            return;
        // Both writes count: a sample of 10 bytes that is written twice adds 20.
        size += again.Length;
        if (again.AsSpan().SequenceEqual(bytes))
            return;
        mismatched++;
        logger.ErrorOnce("二次序列化不一致[" + name + "]");

        Action<Exception> Once(string what) => e => logger.ErrorOnce(what + "[" + name + "] " + e.Message);
    }

    private void Measured(string name, int length)
    {
        size += length;
        if (length == 0)
            empty++;
        if (silent)
            return;
        if (length == 0)
            logger.Warn("{0} 零序列化", name);
        else
            logger.Trace("{0}  序列化大小 [{1}]", name, length);
    }

    /// <summary>
    /// The counter comes by reference, so each step raises its own. After a failure the result is
    /// only a default, and callers have to leave on false before they use it.
    /// </summary>
    private static bool Try<T>(Func<T> work, ref int failures, Action<Exception> report, out T result)
    {
        try
        {
            result = work();
            return true;
        }
        catch (Exception e)
        {
            failures++;
            report(e);
            result = default!;
            return false;
        }
    }

    private static void Save(List<string> lines, string file, string message)
    {
        var path = PlatformAware.InTemp(file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // Ordinal order makes lists from different runs comparable; an existing file is
        // overwritten.
        File.WriteAllText(path, string.Join("\r\n", lines.Order(StringComparer.Ordinal)));
        logger.Info(message, path);
    }
}

/// <summary>A message whose objects don't come back as they went, for good reasons: checks leave it out.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Enum, Inherited = false)]
public sealed class PBTestSkipAttribute : Attribute;
