namespace KXFrameWork.Common;

/// <summary>The boot step of the fast JSON serializer.</summary>
[KXInitOnBoot(1024)]
public static class FastJsonBooter
{
    public static bool Enable_Do()
    {
        if (FastJsonStatus.Disabled)
            Mini.Info("FastJson没有被激活");
        return !FastJsonStatus.Disabled;
    }

    [KXAutoInvokeMethod]
    public static void Do()
    {
        if (Solo<IFastJsonEngine>.One is not { } engine)
            throw new NotSupportedException("FastJson没有序列化引擎");
        engine.Configure(Solo<IKnowFastJsonGeneratedResolvers>.One!.FastJsonGeneratedResolvers!);
        FastJsonStatus.Configured = true;
        AdvBootLogger.Trace("FastJson被配置");
    }
}

public static class FastJsonStatus
{
    public static bool Configured { get; internal set; }

    /// <summary>The program brings no generated resolvers, which the serializer needs.</summary>
    public static bool Disabled =>
        Solo<IKnowFastJsonGeneratedResolvers>.One?.FastJsonGeneratedResolvers is not { Count: > 0 };
}

public sealed class PBBoostAutoGenFinderCtrl
    : SingletonI<PBBoostAutoGenFinderCtrl, IPBBoostAutoGenFinderCtrl>, IPBBoostAutoGenFinderCtrl
{
    public bool Skip => !KXRuntimeOptions.Has("PBBoostRegisterByReflection", false);
}
