using System.Diagnostics;

namespace KXFrameWork.Common;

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
