namespace KXProtoBuf;

// The first message of a type costs much more than the next, so the generated accessors run samples of all types while the
// program starts. They use Serializer: a call from here would wait for its own end.
public static partial class DirectProtoBufTools
{
    private static readonly WarmUpGate gate = new();

    /// <summary>Waits for the end of the warm-up, if there is one.</summary>
    public static void CheckWarmUp(Type type) => gate.Pass(type);

    /// <summary>For the start of the program: the main thread goes on meanwhile.</summary>
    public static void SafeWarmUpPBEx()
    {
        if (PlatformAware.InBKThread || KXRuntimeOptions.Has("PB_WarmUpFG", false))
            SafeWarmUpPB();
        else
            SafeWarmUpPBBK();
    }

    public static void SafeWarmUpPBBK() => KXThreadPool.QueueAction("", SafeWarmUpPB);

    /// <summary>Warms up on this thread. A failure costs speed, nothing else.</summary>
    public static void SafeWarmUpPB()
    {
        gate.Close();
        try
        {
            if (Solo<IDefaultProtobufBooster>.One is not { } booster)
                logger.Warn("PB无法预热，没有 [IDefaultProtobufBooster]");
            else if (KXRuntimeOptions.Has("PB_DisableWarmUp", false))
                logger.Warn("PB无法预热：配置禁用");
            else
                WarmUp(booster);
        }
        catch (Exception e)
        {
            logger.Fatal(e, "PB预热异常");
        }
        finally
        {
            gate.Open();
        }
    }

    private static void WarmUp(IDefaultProtobufBooster booster)
    {
        booster.WarmUp(false, out var t1, out var t2);
        var dump = KXRuntimeOptions.Has("Dump_PBInfoWhenWarmup", false);
        if (dump)
        {
            var model = RuntimeTypeModel.Default;
            model.DumpKnownKeys();
            model.DumpTypes();
            model.DumpSersToFile();
        }
        var first = gate.First;
        logger.Info(
            "₪PB预热耗时 [{0:n3} = {1:n3} + {2:n3}] {3} 阻挡个数[{4}] 最长阻挡[{5:0.000}秒/{6}] {7}{8}{9}",
            t1 + t2, t1, t2, PlatformAware.ThreadName, gate.Stalled, first is null ? 0 : SharedG.SinceS(first.Since),
            first?.Type.GetSourceName(), dump ? "调试信息已经生成" : "无调试信息",
            string.IsNullOrWhiteSpace(first?.StackTrace) ? "" : "\r\n", first?.StackTrace);
    }
}
