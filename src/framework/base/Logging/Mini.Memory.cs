using System.Runtime.CompilerServices;

namespace MLib;

public static partial class Mini
{
    private static long stackSum;

    /// <summary>What the program's objects take, in megabytes.</summary>
    public static string GetUsedMem() => "{0:N}M.".f(GC.GetTotalMemory(false) / 1048576.0);

    public static void ConsoleOutMemUsage() => Info("已经使用内存: " + GetUsedMem());

    /// <summary>Collects everything that can be collected, and tells how much it was.</summary>
    public static void ClearMemVerbose(Action<string>? display = null)
    {
        var before = GC.GetTotalMemory(false);
        GC.Collect();
        var after = GC.GetTotalMemory(false);
        (display ?? Info)("清理内存 {0} = {1} - {2}".f((before - after).ToMBKBB(), before.ToMBKBB(), after.ToMBKBB()));
    }

    /// <summary>Each disposal tells how many bytes more the program's objects take by then.</summary>
    public static DisposeHelper MemoryDiff(Action<long> onGot)
    {
        var before = GC.GetTotalMemory(false);
        return DisposeHelper.Create(() => onGot(GC.GetTotalMemory(false) - before));
    }

    /// <summary>Fills the unused stack, in which old references can keep objects alive.</summary>
    /// <param name="count">How deep, in steps of 100 bytes.</param>
    public static void ClearStack(int count, int n) => ClearStack((count + 1) / 2, n * 0x100000001L);

    /// <param name="count">How deep, in steps of 200 bytes.</param>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void ClearStack(int count, long n)
    {
        if (count < 1)
            return;
        Span<long> frame = stackalloc long[25];
        frame.Fill(n);
        foreach (var one in frame)
            stackSum += one;
        ClearStack(count - 1, n);
    }
}
