namespace KXFrameWork.Dynamic;

/// <summary>What needs no engine: services by name, types by name, JSON, how the boot went last time.</summary>
[KXInitOnBoot(16), KXExcludeFromScan]
public sealed class CrossPlatform : AbsDynamicLinkLibraryAutoBootable<CrossPlatform>
{
    public static void Link()
    {
        if (Linked("CrossPlatform", Link))
            return;
        MLib.Link();
        ContainerLink.Link();
        KXJson.Link();
        NJson.Link();
        Solo<IKXPlatformSupport, KXPlatformSupportImpl>.Bind();
        if (!PlatformAware.RunInMSConsole)
            Solo<ISysJson, SysJsonImpl>.Bind();
        Solo<IDorrin>.Bind(static () => DorrinContext.Default, typeof(DorrinContext));
        Solo<IKXServiceProvider, KXServiceProviderImpl>.Bind();
        Solo<IDorrinTolvar, IDorrinTolvarImpl>.Bind();
        if (PlatformAware.RunInMSConsole)
            TolvarContext.Default.ScanType(typeof(AppConfigLoader));
        OrderedManualBootLoader.Add<BootHistory>(1024, nameof(BootHistory), BootHistory.Register);
        OrderedManualBootLoader.Add(
            typeof(PBBoostAutoGenFinder), 1024, nameof(PBBoostAutoGenFinder), PBBoostAutoGenFinder.Enable_Do, PBBoostAutoGenFinder.Do);
    }
}
