/*
 * Records managed, graphics and overall memory once at the start of play, as a baseline for later
 * figures, and reacts to low-memory warnings. Do registers the recording and connects OnLowMemory
 * to both the engine's event and the fake one, so a trial takes the same path as a real warning.
 */
namespace KXFrameWork.Common;

/// <summary>Remembers what memory the program began with, and tells when the system runs short of it.</summary>
[KXInitOnBoot(63), KXExcludeFromScan]
public static class MemLogBooter
{
    private static readonly KXInterlockedBool _Runned = new();
    private static int _LogStartMemSeq;

    /// <summary>
    /// Statics can outlive a play session in the editor, so the guard is released on leaving edit
    /// mode and the next session records its own baseline.
    /// </summary>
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
            // Lets one recording through until the guard is released, so a repeated call cannot
            // overwrite the baseline.
            if (!_Runned.TryEnter())
                return;
            AdvBootLogger.Trace("MemLogBooter记录起始内存 #{0}", _LogStartMemSeq++);
            // False means no collection is forced, so garbage not yet collected is included.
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
        // Has its own option, apart from the label's, and an interval of 60 to keep repeated
        // warnings from flooding the log.
        if (KXRuntimeOptions.Has("Log_LowMemWarning"))
            DefaultLogger.Mem.WarnByInterval(60, "内存不足报警");
    }
}
