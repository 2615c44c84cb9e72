namespace KXFrameWork.Dynamic;

/// <summary>The base library.</summary>
public sealed class MLib : AbsDynamicLinkLibrary<MLib>
{
    public static void Link()
    {
        if (Linked("MLib"))
            return;
        if (HighResolutionTimerDefaultConfig.Enable)
            Solo<IHighResolutionTimerFac, HighResolutionTimerFacDefault>.Bind();
        OrderedManualBootLoader.Add<GTimerHighResolutionImpl>(
            1024, nameof(GTimerHighResolutionImpl),
            GTimerHighResolutionImpl.Enable_Register, GTimerHighResolutionImpl.Register);
        OrderedManualBootLoader.Add(typeof(SoloDumper), 9999, nameof(SoloDumper), SoloDumper.Enable_Do, SoloDumper.Do);
        OrderedManualBootLoader.Add(
            typeof(ContanierDumper), 9999, nameof(ContanierDumper), ContanierDumper.Enable_Do, ContanierDumper.Do);
    }
}

/// <summary>Calling methods that are known only at run time.</summary>
public sealed class MLib45 : AbsDynamicLinkLibrary<MLib45>
{
    public static void Link()
    {
        if (!Linked("MLib45"))
            Solo<IObjectMethodExecutorFactory, ObjectMethodExecutorFactoryImpl>.Bind();
    }
}

/// <summary>JSON from texts, for calls whose arguments come as texts.</summary>
[KXInitOnBoot(16), KXOptional]
public sealed class MLib461 : AbsDynamicLinkLibraryAutoBootable<MLib461>
{
    [KXAutoInvokeMethod]
    public static void Link()
    {
        if (!Linked("MLib461", Link))
            Solo<IMLib461Tools, MLib461Tools>.Bind();
    }
}

/// <summary>The fast JSON serializer, for programs that bring generated resolvers.</summary>
public sealed class FastJson : AbsDynamicLinkLibrary<FastJson>
{
    public static void Link()
    {
        if (!Linked("FastJson"))
            OrderedManualBootLoader.Add(
                typeof(FastJsonBooter), 1024, nameof(FastJsonBooter), FastJsonBooter.Enable_Do, FastJsonBooter.Do);
    }
}
