/*
 * Gathers unrelated static helpers for files, cancellation, sorted lists and logging. They share
 * no state and can be called in any order. The largest one walks over rows by reflection and
 * writes the range of their int members.
 */
using System.Globalization;
using System.Reflection;
using System.Xml;
using MLib.Files;

namespace KXFrameWork.ConfigTable;

/// <summary>Small helpers of the design side.</summary>
public static class Utils
{
    /// <summary>Deletes a file, and what the editor keeps beside it.</summary>
    public static string DeleteWithMeta(string file)
    {
        // The path is given back unchanged, so that callers can go on using it in the same
        // expression.
        file.Delete();
        (file + ".meta").Delete();
        return file;
    }

    /// <inheritdoc cref="DeleteWithMeta"/>
    public static string DeleteAsABFile(string file)
    {
        // Up to four files go: for "a" these are a.manifest.meta, a.manifest, a.meta and a itself.
        DeleteWithMeta(file + ".manifest");
        return DeleteWithMeta(file);
    }

    public static void SafeThrowIfCancellationRequested(CancellationToken token)
    {
        // CancellationToken.None can't be cancelled, so there is nothing to ask it.
        if (token != CancellationToken.None)
            token.ThrowIfCancellationRequested();
    }

    /// <summary>
    /// The order is that of the current culture, so the same names can come out differently on
    /// another machine.
    /// </summary>
    public static void SortAndSave(string fileName, IEnumerable<string> names) =>
        names.Order(StringComparer.CurrentCulture).SaveAllLinesToFileG(fileName);

    public static XmlDocument LoadXmlFile(string file) => XMLUtils.LoadXmlFile(file);

    /// <summary>Writes the least and the greatest value of each whole number, for those who choose types for them.</summary>
    public static void CountBeanIntMemberRange(IEnumerable<BaseBean> beans, string dumpFile)
    {
        // Keeps members in the order in which they are first met, which is also the order of lines
        // in the dump.
        OrderedDictionary<MemberInfo, MinMax> ranges = [];
        Dictionary<Type, List<MemberInfo>> members = [];
        foreach (var bean in beans)
        {
            if (!members.TryGetValue(bean.GetType(), out var ints))
                members[bean.GetType()] = ints = IntMembers(bean.GetType());
            foreach (var member in ints)
            {
                // Caught for each member, so that one that can't be read is reported and the
                // others still count.
                try
                {
                    var value = (int)member.GetFieldOrPropertyValue(bean)!;
                    // The first value is both ends of the range: 5, -2, 9 give (5, 5), then (-2,
                    // 5), then (-2, 9).
                    ranges[member] = ranges.TryGetValue(member, out var range)
                        ? new(Math.Min(range.Min, value), Math.Max(range.Max, value))
                        : new(value, value);
                }
                catch (Exception e)
                {
                    Mini.WriteLineError(e.Message);
                }
            }
        }
        ranges.Select(static one => string.Create(
            CultureInfo.InvariantCulture, $"{one.Value.Min}\t{one.Value.Max}\t{one.Key.DeclaringType!.FullName}.{one.Key.Name}"))
            .SaveAllLinesToFileG(dumpFile);
    }

    /// <summary>For the log.</summary>
    internal static string FromProjectRoot(this string path) =>
        PlatformAware.ProjectRoot is { } root ? path.RelativeOf(root) : path;

    private static List<MemberInfo> IntMembers(Type type)
    {
        // Takes members of exactly type int, so short, long, enums and int? are left out, and so
        // are properties without a setter. Reflection doesn't return private members of base types
        // here.
        const BindingFlags all = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        return
        [
            .. type.GetFields(all).Concat<MemberInfo>(type.GetProperties(all).Where(static one => one.CanWrite))
                .Where(static one => one.GetFieldOrPropertyType() == typeof(int)),
        ];
    }

    public readonly record struct MinMax(int Min, int Max);
}
