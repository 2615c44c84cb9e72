using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace KXFrameWork.Common;

public static class RuntimeInfoHolder
{
    public static string? OSDesc { get; set; }
    public static string? FrameWorkDesc { get; set; }
    public static string SafeOSDesc => OSDesc ?? RuntimeInformation.OSDescription;
    public static string SafeFrameWorkDesc => FrameWorkDesc ?? RuntimeInformation.FrameworkDescription;
}

/// <summary>How the program's code was compiled.</summary>
public static class AheadOfTimeHolder
{
    /// <summary>Null until the engine's side has said so.</summary>
    public static bool? Enabled { get; set; }

    /// <summary>Expressions become real code at run time instead of being interpreted.</summary>
    public static bool SupportExpressionCompile => RuntimeFeature.IsDynamicCodeCompiled;

    public static string Desc => Enabled switch
    {
        true => "AOT",
        false => "JIT",
        null => SupportExpressionCompile ? "jit" : "aot",
    };
}

/// <summary>The memory of this process as the system counts it.</summary>
public static class Basic
{
    public static SimpleProcessInfo ProcessInfo()
    {
        using var me = Process.GetCurrentProcess();
        return new(
            me.PrivateMemorySize64, me.WorkingSet64, me.PeakWorkingSet64, me.PagedMemorySize64, me.PeakPagedMemorySize64,
            me.PagedSystemMemorySize64, me.NonpagedSystemMemorySize64, me.VirtualMemorySize64, me.PeakVirtualMemorySize64);
    }

    /// <summary>For people: "now / at most" where both are known.</summary>
    public static SimpleProcessInfoS ProcessInfoS()
    {
        var info = ProcessInfo();
        return new(
            info.Private.ToGMKBB(), info.Paged.ToGMKBB() + " / " + info.PeakPaged.ToGMKBB(),
            info.WorkingSet64.ToGMKBB() + " / " + info.PeakWorkingSet64.ToGMKBB(), info.PagedSys.ToGMKBB(), info.NonpagedSys.ToGMKBB(),
            info.Virtual.ToGMKBB() + " / " + info.PeakVirtual.ToGMKBB());
    }

    /// <summary>In bytes.</summary>
    public sealed record SimpleProcessInfo(
        long Private, long WorkingSet64, long PeakWorkingSet64, long Paged, long PeakPaged, long PagedSys, long NonpagedSys,
        long Virtual, long PeakVirtual);

    public sealed record SimpleProcessInfoS(
        string Private, string Paged, string WorkingSet64, string PagedSys, string NonpagedSys, string Virtual);
}

public static class CurrentMemHolder
{
    /// <summary>The process's own memory in megabytes when it was last measured, 0 until then.</summary>
    public static float Value { get; set; }
}

/// <summary>What the desktop knows of memory, which is only what the program uses.</summary>
public sealed class HasQuickMemInfoImpl : SingletonI<HasQuickMemInfoImpl, IHasQuickMemInfo>, IHasQuickMemInfo
{
    public ulong AvailableMemory => 0;
    public ulong TotalMemory => 0;
    public ulong UsedMemory => Solo<IWinShell>.One!.GetProcessMemoryUsage();
}
