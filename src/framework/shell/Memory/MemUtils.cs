using System.Diagnostics;
using System.Globalization;

namespace KXFrameWork.Common;

/// <summary>The device's memory, from whoever can read it here.</summary>
public static class PhoneMemUtils
{
    public static bool Disabled { get; set; }

    /// <summary>Texts are made without being forced.</summary>
    public static bool ComplexStringAlways { get; set; } = KXRuntimeOptions.Has("Mem_ComplexStringAlways", false);

    /// <summary>Whether there are no figures.</summary>
    public static bool Dummy => Reader is null;

    public static PhoneMemInfo FirstReult => Reader?.FirstReult ?? PhoneMemInfo.Empty;

    private static AbstractMemUtils? Reader => Disabled ? null : Solo<AbstractMemUtils>.One;

    public static PhoneMemInfo GetUsedMemComplex() => Reader?.GetUsedMemComplex() ?? PhoneMemInfo.Empty;

    /// <inheritdoc cref="AbstractMemUtils.GetUsedMemComplexCached"/>
    public static PhoneMemInfo GetUsedMemComplexCached(double ms) => Reader?.GetUsedMemComplexCached(ms) ?? PhoneMemInfo.Empty;

    /// <summary>In megabytes.</summary>
    public static bool GetUsedMemComplexMB(out float privateDirty, out float sharedDirty, out float free, out string msg)
    {
        var info = GetUsedMemComplex();
        privateDirty = AbstractMemUtils.MB(info.PrivateDirty);
        sharedDirty = AbstractMemUtils.MB(info.SharedDirty);
        free = AbstractMemUtils.MB(info.FreeSys);
        msg = info.Msg ?? "NA";
        return info.Success;
    }

    /// <summary>A short text for logs. Reading costs milliseconds, so only those who force it get figures.</summary>
    public static string GetUsedMemComplexString(bool forced, bool nodiff)
    {
        if (Reader is not { } reader)
            return "NA";
        if (forced || ComplexStringAlways)
            return reader.GetUsedMemComplexString(nodiff);
        MWDevHelper.WarnOnce("[系统内存字符串获取]  被禁用");
        return $"StrDisabled 调用{reader.CallSysFuncCount}次";
    }
}

/// <summary>Asks the system for the device's memory. All readings share one record.</summary>
public abstract class AbstractMemUtils
{
    private DateTime lastUpdate = DateTime.MinValue;

    public PhoneMemInfo LastResult { get; } = new() { Msg = "NA" };

    /// <summary>What growth is counted from.</summary>
    public PhoneMemInfo FirstReult { get; private set; } = new();

    public int CallSysFuncCount { get; protected set; }
    protected virtual bool SupportEditor => false;

    /// <summary>Fills <see cref="LastResult"/> and counts the call.</summary>
    protected virtual void GetUsedMemComplexInner() { }

    public PhoneMemInfo GetUsedMemComplex()
    {
        if (PhoneMemUtils.Disabled)
        {
            MWDevHelper.WarnOnce("[系统内存获取]  被禁用");
            Fail("Disabled");
        }
        else if (KXEngineEnv.IsEditor && !SupportEditor)
        {
            Fail("NA_IN_Editor");
        }
        else
        {
            GetUsedMemComplexInner();
            if (CallSysFuncCount == 1)
                FirstReult = LastResult.Copy();
        }
        lastUpdate = DateTime.UtcNow;
        LastResult.LastUpdateTicks = lastUpdate.Ticks;
        return LastResult;
    }

    /// <summary>A reading that is younger than so many milliseconds will do.</summary>
    public PhoneMemInfo GetUsedMemComplexCached(double ms) =>
        (DateTime.UtcNow - lastUpdate).TotalMilliseconds < ms ? LastResult : GetUsedMemComplex();

    /// <param name="nodiff">Leaves out how much changed since the first reading.</param>
    public string GetUsedMemComplexString(bool nodiff)
    {
        if (KXEngineEnv.IsEditor && !SupportEditor)
            return "NA_IN_Editor";
        var start = SharedG.TS;
        var now = GetUsedMemComplex();
        if (!now.Success)
            return now.Msg!;
        var (used, free) = (MB(now.PrivateDirty + now.SharedDirty), MB(now.FreeSys));
        var call = string.Create(CultureInfo.InvariantCulture, $"第{CallSysFuncCount}次 {(int)SharedG.SinceMS(start)}MS");
        return nodiff
            ? string.Create(CultureInfo.InvariantCulture, $"用{used:0.0}M 余{free:0.0}M {call}")
            : string.Create(CultureInfo.InvariantCulture,
                $"用{used:0.0}M 余{free:0.0}M, 用增{MB(now.PrivateDirty - FirstReult.PrivateDirty):0.0} 余增{MB(FirstReult.FreeSys - now.FreeSys):0.0} {call}");
    }

    protected void Fail(string why) => (LastResult.Success, LastResult.Msg) = (false, why);

    protected void Succeed(float privateDirty, float sharedDirty, float free)
    {
        (LastResult.PrivateDirty, LastResult.SharedDirty, LastResult.FreeSys) = (privateDirty, sharedDirty, free);
        (LastResult.Success, LastResult.Msg) = (true, "success");
        CurrentMemHolder.Value = MB(privateDirty);
    }

    internal static float MB(float bytes) => bytes / 1024 / 1024;
}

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

/// <summary>The figures that every system's process table has.</summary>
public sealed class WinMemUtils : AbstractMemUtils
{
    public static readonly WinMemUtils Instance = new();

    protected override void GetUsedMemComplexInner()
    {
        CallSysFuncCount++;
        var machine = GC.GetGCMemoryInfo();
        using var process = Process.GetCurrentProcess();
        Succeed(process.PrivateMemorySize64, 0, Math.Max(0, machine.TotalAvailableMemoryBytes - machine.MemoryLoadBytes));
    }
}

/// <summary>The figures of the system's own services, which only a program on such a device can ask.</summary>
public sealed class AndroidMemUtilsImpl : AbstractMemUtils
{
    public static readonly AndroidMemUtilsImpl Instance = new();

    protected override void GetUsedMemComplexInner() => Fail("NIL");
}

/// <summary>The system tells no figures.</summary>
public sealed class IOSMemUtils : AbstractMemUtils
{
    public static readonly IOSMemUtils Instance = new();

    protected override void GetUsedMemComplexInner()
    {
        CallSysFuncCount++;
        Succeed(0, 0, 0);
    }
}
