using System.Diagnostics;

namespace KXFrameWork.Common;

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
