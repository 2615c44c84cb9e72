using System.Globalization;

namespace KXFrameWork.Common;

/// <summary>Remembers what memory the program began with, and tells when the system runs short of it.</summary>
[KXInitOnBoot(63), KXExcludeFromScan]
public static class MemLogBooter
{
    private static readonly KXInterlockedBool _Runned = new();
    private static int _LogStartMemSeq;

    private static readonly RunWhenExitEditMode _ = RunWhenExitEditMode.Create(static () =>
    {
        AdvBootLogger.Trace("MemLogBooter运行状态清零");
        _Runned.Exit();
    });

    /// <summary>In bytes.</summary>
    public static long BasicManagedMem { get; private set; }

    /// <inheritdoc cref="BasicManagedMem"/>
    public static long BasicGFXMem { get; private set; }

    public static string BasicMemUsageString { get; private set; } = "NA";

    /// <summary>Stands for the system's warning, to try out what it does.</summary>
    public static event Action? FakeLowMemoryEvent;

    public static void Do()
    {
        OnPlayInvoker.DoIfPlayAndRegister(static () =>
        {
            if (!_Runned.TryEnter())
                return;
            AdvBootLogger.Trace("MemLogBooter记录起始内存 #{0}", _LogStartMemSeq++);
            BasicManagedMem = GC.GetTotalMemory(false);
            BasicGFXMem = GraphicsMemory.Used;
            BasicMemUsageString = PhoneMemUtils.GetUsedMemComplexString(forced: true, nodiff: true);
        });
        World.Current.App.LowMemory += OnLowMemory;
        FakeLowMemoryEvent += OnLowMemory;
    }

    public static void EnvokeFakeLowMemoryEvent()
    {
        Mini.Info("EnvokeFakeLowMemoryEvent");
        FakeLowMemoryEvent?.Invoke();
    }

    private static void OnLowMemory()
    {
        if (KXRuntimeOptions.Has("LowMemWarning"))
            ScreenLabel.Instance.Show("内存报警", Color.Red, 5);
        if (KXRuntimeOptions.Has("Log_LowMemWarning"))
            DefaultLogger.Mem.WarnByInterval(60, "内存不足报警");
    }
}

public static class KXMemShowUtils
{
    /// <summary>Tells the log how pools and caches are doing.</summary>
    public static void DisplayCachesStatus()
    {
        DefaultLogger.Mem.Success("↓↓↓所有Cache状态↓↓↓↓\r\n{0}\r\n{1}\r\n{2}", Pools<byte>(), Pools<char>(), Pools<object>());
        DefaultLogger.Mem.Info(
            "线程共享SB[大小({0}),分配({1}次), 使用({2}次)] XmlLog最大日志[{3}] 配置表加载率[{4}] Pelix日志[{5}] GCTracer[{6}] ",
            StringWriterThreadStatic.CacheSize, StringWriterThreadStatic.CreateCount, StringWriterThreadStatic.UseCount,
            Solo<IHasLoggerInfo>.One?.MaxLogLen.ToString(CultureInfo.InvariantCulture) ?? "NA", Solo<IConfigTableService>.One?.LoadPercent ?? "NA",
            Solo<IRemoteLog>.One?.Status ?? "NA", GCTracer.GetInfo());
    }

    private static string Pools<T>() =>
        $"{ArrayPoolG<T>.Shared.DebugString} {BufferPoolStatus<T>.OrgPoolInfo} 当前[{KXBufferPool<T>.DumpAlives()}]";
}

/// <summary>Tells how much memory the work in a <c>using</c> block added.</summary>
public sealed class MemoryUsageTracer : IDisposable
{
    private readonly string memo;
    private readonly int collections;
    private readonly long start;

    private MemoryUsageTracer(string memo, int clearLoop)
    {
        (this.memo, collections) = (memo, Math.Clamp(clearLoop, -1, 3));
        start = Measure("之前");
    }

    /// <param name="memo">Names it in the log.</param>
    /// <param name="clearLoop">Collections before each measurement, up to 3.</param>
    public static IDisposable Get(string memo, int clearLoop) => new MemoryUsageTracer(memo, clearLoop);

    public void Dispose()
    {
        var added = Measure("之后") - start;
        DefaultLogger.Mem.Info("[{0}]共增加内存[{1:N0}/{2}]₪", memo, added, added.ToMBKBB());
    }

    private long Measure(string when)
    {
        var used = GC.GetTotalMemory(false);
        for (var i = 0; i < collections; i++)
            used = The<IMemoryGC>.One.ClearMemGCOnly(memo + when);
        return used;
    }
}

/// <summary>Allocates known amounts, to try out what measures memory.</summary>
public static class DictionaryMemFixture
{
    private const int Entries = 65536, Million = 1 << 20;

    /// <param name="initCap">Takes the room at once instead of growing.</param>
    public static Dictionary<string, string> Create(bool initCap)
    {
        var made = initCap ? new Dictionary<string, string>(Entries) : [];
        for (var i = 100000; i < 100000 + Entries; i++)
            made.Add(i.ToString(CultureInfo.InvariantCulture), i.ToString(CultureInfo.InvariantCulture));
        return made;
    }

    /// <summary>A million texts of that length.</summary>
    public static string[] CreateStringArray(int strLen)
    {
        var made = new string[Million];
        for (var i = 0; i < made.Length; i++)
            made[i] = "1".PadRight(strLen, '0');
        Mini.Success("new string[]={0}", made[0]);
        return made;
    }

    /// <summary>Makes so many million places without a text.</summary>
    public static string?[] CreateEmptyStringArray(int m)
    {
        Mini.Success("new string[{0}]", m * Million);
        return new string?[m * Million];
    }
}
