using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>
/// The steps of the boot. Libraries add theirs while they are linked; then all run once, in order, on one thread. A step
/// that fails is logged and the next one runs.
/// </summary>
public static class OrderedManualBootLoader
{
    public static readonly bool CheckOrderedManual = KXRuntimeOptions.Has("Boot_CheckOrderedManual", false);
    public static readonly bool DumpBootHistory = KXRuntimeOptions.Has("Dump_BootHistory", false);

    private static readonly IKXLogger logger = KXLogManager.GetLogger("BootLoader");
    private static readonly object syncObj = new();

    /// <summary>Null once they run.</summary>
    private static List<BootActionRecord>? records = [];

    public static void Add<T>(int order, string name, Action bootAction) => Add<T>(order, name, null, bootAction);

    public static void Add<T>(int order, string name, Func<bool>? enableAction, Action bootAction) =>
        Add(typeof(T), order, name, enableAction, bootAction);

    public static void Add(Type t, int order, string name, Func<bool>? enableAction, Action bootAction)
    {
        lock (syncObj)
        {
            Mini.ThrowIfTrue(records is null, "MW程序编写错误：OrderedManualBootLoader运行后无法再次添加");
            Mini.ThrowIfTrue(CheckOrderedManual && name != t.Name, "MW程序编写错误：名称错误");
            Mini.ThrowIfTrue(name.NullOrEmpty() || bootAction is null, "MW程序编写错误：name和bootAction不能为空");
            records.Add(new(order, t, enableAction, bootAction, name));
        }
    }

    /// <summary>Runs all steps; a second call is a programming error.</summary>
    public static void Do()
    {
        var watch = ExeTimerS.Get();
        // The lock ends here: a step may wait for a thread that wrongly adds another one, which then fails at once.
        var steps = Take();
        var historyFile = DumpBootHistory ? PlatformAware.InTemp("BootHistory.txt") : null;
        int run = 0, skipped = 0, failed = 0;
        using (var history = historyFile?.CreateStreamWriter() ?? TextWriter.Null)
        {
            foreach (var (i, step) in steps.Index())
                try
                {
                    if (Run(i, step, history))
                        run++;
                    else
                        skipped++;
                }
                catch (Exception e)
                {
                    failed++;
                    KXLogManager.NoTouch(logger).Fatal(e, "Boot过程出现异常[{0}]", step.Name);
                    history.WriteLine($"{e.Message}\r\n{e.StackTrace}");
                }
            var counts = $"[{steps.Count,2}总/{run,2}执行/{skipped,2}跳过/{failed,2}错误]";
            Mini.SuccessIf("手动Booter结束{0} 耗时[{1}] @{2}", counts, watch.ElapsedStr, Mini.ProcessAge);
            history.WriteLine("手动Booter结束" + counts);
        }
        if (DumpBootHistory)
            Mini.Success("启动记录存储在[{0}]", historyFile);
        if (CheckOrderedManual)
            BootStepCheck.Do(steps);
    }

    /// <summary>False when the step isn't enabled.</summary>
    private static bool Run(int index, BootActionRecord step, TextWriter history)
    {
        var enabled = step.EnableAction?.Invoke() ?? true;
        if (BootLoaderConfig.EnableLog || DumpBootHistory)
        {
            var line = $"[{index:D3}]{(enabled ? "√√" : "××")}#{step.Order:D4} {step.Name}";
            Mini.Info(BootLoaderConfig.EnableLog, line);
            history.WriteLine(line);
        }
        if (enabled)
            step.BootAction();
        return enabled;
    }

    private static List<BootActionRecord> Take()
    {
        lock (syncObj)
        {
            if (records is null)
                throw new MWCodeBugException("MW程序编写错误：OrderedManualBootLoader.Do重入");
            Mini.Info("开始手工BOOT @{0}", Mini.ProcessAge);
            OrderedManualBootLoaderConfig.ExtraLink?.Invoke();
            var steps = records.OrderBy(one => one.Order).ThenBy(one => one.Name, StringComparer.Ordinal).ToList();
            records = null;
            return steps;
        }
    }
}

/// <summary>A step of the boot.</summary>
/// <param name="Order">Smaller runs first; steps with the same order run by name.</param>
/// <param name="BootType">The class that the step belongs to.</param>
/// <param name="EnableAction">Asked when the step's turn comes; without it the step always runs.</param>
public sealed record BootActionRecord(int Order, Type BootType, Func<bool>? EnableAction, Action BootAction, string Name);

public static class OrderedManualBootLoaderConfig
{
    /// <summary>Runs before the first step, as the last chance to add some.</summary>
    public static Action? ExtraLink { get; set; }
}
