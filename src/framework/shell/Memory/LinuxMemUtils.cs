using System.Globalization;

namespace KXFrameWork.Common;

/// <summary>What the kernel tells of this process and of the machine.</summary>
public sealed class LinuxMemUtils : AbstractMemUtils
{
    /// <summary>Unlike smaps_rollup, for which the kernel counts all pages while nobody gets a new one.</summary>
    private const string own = "/proc/self/status";

    public static readonly LinuxMemUtils Instance = new();

    protected override bool SupportEditor => true;

    protected override void GetUsedMemComplexInner()
    {
        if (!File.Exists(own))
        {
            Fail("NIL");
            return;
        }
        CallSysFuncCount++;
        try
        {
            var process = File.ReadAllText(own);
            Succeed(Bytes(process, "RssAnon:"), Bytes(process, "RssShmem:"), Bytes(File.ReadAllText("/proc/meminfo"), "MemAvailable:"));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or FormatException)
        {
            Fail("EX");
        }
    }

    /// <summary>Reads a line like "MemAvailable:   123456 kB".</summary>
    private static float Bytes(string table, string name)
    {
        var at = table.IndexOf(name, StringComparison.Ordinal);
        if (at < 0)
            throw new FormatException(name);
        var rest = table.AsSpan(at + name.Length).TrimStart();
        return 1024f * long.Parse(rest[..rest.IndexOf(' ')], CultureInfo.InvariantCulture);
    }
}
