/*
 * Binds the framework's services to their implementations and registers its boot steps, in three
 * layers that build on each other. EngineHigh.Link calls CrossPlatform.Link and EngineLow.Link,
 * and EngineLow.Link calls CrossPlatform.Link too, so a lower layer can be reached more than once;
 * each Link therefore asks Linked first. Bindings go into Solo while a Link runs, whereas boot
 * steps are only handed to OrderedManualBootLoader with an order number. KXLowApp takes the
 * shorter path: it links EngineLow alone and then has the loader do the steps.
 */
using KXFrameWork.Rpc;
using KXFrameWork.Rpc.SignalR;

namespace KXFrameWork.Dynamic;

/// <summary>What needs no engine: services by name, types by name, JSON, how the boot went last time.</summary>
[KXInitOnBoot(16), KXExcludeFromScan]
public sealed class CrossPlatform : AbsDynamicLinkLibraryAutoBootable<CrossPlatform>
{
    public static void Link()
    {
        // True ends the method before anything is bound or added. Keep this the first statement,
        // since EngineHigh comes here directly and again through EngineLow.
        if (Linked("CrossPlatform", Link))
            return;
        MLib.Link();
        ContainerLink.Link();
        KXJson.Link();
        NJson.Link();
        Solo<IKXPlatformSupport, KXPlatformSupportImpl>.Bind();
        // In an MS console ISysJson gets no binding here; the same condition below scans
        // AppConfigLoader instead.
        if (!PlatformAware.RunInMSConsole)
            Solo<ISysJson, SysJsonImpl>.Bind();
        // The lambda leaves DorrinContext.Default unread at this line, so the type has to be named
        // beside it.
        Solo<IDorrin>.Bind(static () => DorrinContext.Default, typeof(DorrinContext));
        Solo<IKXServiceProvider, KXServiceProviderImpl>.Bind();
        Solo<IDorrinTolvar, IDorrinTolvarImpl>.Bind();
        if (PlatformAware.RunInMSConsole)
            TolvarContext.Default.ScanType(typeof(AppConfigLoader));
        OrderedManualBootLoader.Add<BootHistory>(1024, nameof(BootHistory), BootHistory.Register);
        // This overload takes the condition before the action, the reverse of EngineLow.Add.
        OrderedManualBootLoader.Add(
            typeof(PBBoostAutoGenFinder), 1024, nameof(PBBoostAutoGenFinder), PBBoostAutoGenFinder.Enable_Do, PBBoostAutoGenFinder.Do);
    }
}

/// <summary>What joins the framework to the engine: folders, lines, frames, pauses, memory.</summary>
[KXInitOnBoot(16), KXExcludeFromScan]
public sealed class EngineLow : AbsDynamicLinkLibraryAutoBootable<EngineLow>
{
    public const string ULVer = "0527_RPCLua";

    public static void Link()
    {
        if (Linked("EngineLow", Link))
            return;
        // The lower layer comes first, so that its services and JSON libraries are bound before
        // the engine's own.
        CrossPlatform.Link();
        Solo<IKXApplication, KXApplicationImplInEngine>.Bind();
        Solo<IEscapeURL, EscapeURLEngine>.Bind();
        Solo<IKnowPlayStatus, KnowPlayerStatus>.Bind();
        Solo<IKXUtilsLog, KXUtilsKXLogImpl>.Bind();
        // Bound only if the implementation agrees; otherwise IKnowXmlLogFilePath gets nothing from
        // this method.
        if (KnowXmlLogFilePathImpl.Enable_Register())
            Solo<IKnowXmlLogFilePath, KnowXmlLogFilePathImpl>.Bind();
        Solo<IHasLoggerInfo>.Bind(new LoggerInfo());
        Solo<INetStatusChecker, KXNetStatusChecker>.Bind();
        Solo<IKXRestful, KXRestfulByRestClient>.Bind();
        Solo<IAppConfigProvider, AppConfigProviderEngine>.Bind();
        // Runs KXAppEngine's static constructor, which throws if the host's folders differ from
        // those of PlatformAware. It stands before AddSteps so that no step of this layer is
        // registered after such a failure.
        KXAppEngine.Touch();
        Solo<IMemoryGC>.Bind(static () => KXMemFreeUtils.Instance, typeof(KXMemFreeUtils));
        Solo<IKnowAppPaused>.Bind(static () => KXSharedMB.Instance, typeof(KXSharedMB));
        AddSteps();
    }

    /// <summary>
    /// The numbers run from 32 to 4097 and several steps share one, so don't rely on the order of
    /// lines among equals. SSJsonConfigBooter and AppRunCountHolder carry the same number in their
    /// KXInitOnBoot attribute; change both together.
    /// </summary>
    private static void AddSteps()
    {
        Add(typeof(MiniLogManagerBooter), 32, MiniLogManagerBooter.Do, MiniLogManagerBooter.Enable_Do);
        Add(typeof(MemLogBooter), 63, MemLogBooter.Do);
        Add(typeof(EngineLogStackSusppress), 64, EngineLogStackSusppress.Do, EngineLogStackSusppress.Enable_Do);
        Add(typeof(ContainerExceptionWakeup), 127, ContainerExceptionWakeup.Do);
        Add(typeof(XmlLogDownloader), 768, XmlLogDownloader.Do, XmlLogDownloader.Enable_Do);
        Add(typeof(AppIceBindBooter), 1024, AppIceBindBooter.Do, AppIceBindBooter.Enable_Do);
        Add(typeof(AppLoadedNotifier), 1024, AppLoadedNotifier.Register, AppLoadedNotifier.Enable_Register);
        Add(typeof(AppRunCountHolder), 1024, AppRunCountHolder.Do);
        Add(typeof(FileSaverBooter), 1024, FileSaverBooter.Do, FileSaverBooter.Enable_Do);
        Add(typeof(KXMemFreeUtils), 1024, KXMemFreeUtils.WarmUp);
        Add(typeof(LogSysBooter), 1024, LogSysBooter.Do);
        Add(typeof(UTaskScheduler), 1024, UTaskScheduler.ColdBind);
        Add(typeof(BasaltStringResourceBooter), 1025, BasaltStringResourceBooter.Do, BasaltStringResourceBooter.Enable_Do);
        // Enabled only if the program brings an ISSJson, as Enable_Do checks.
        Add(typeof(SSJsonConfigBooter), 1025, SSJsonConfigBooter.Do, SSJsonConfigBooter.Enable_Do);
        Add(typeof(XmlLogHelper), 1025, XmlLogHelper.AutoRefreshXmlLogConfig, XmlLogHelper.Enable_AutoRefreshXmlLogConfig);
        Add(typeof(LogCatcherBooter), 1034, LogCatcherBooter.Do);
        Add(typeof(DiskUsageShow), 1054, DiskUsageShow.Do, DiskUsageShow.Enable_Do);
        Add(typeof(KXBooterSummaryShared), 4086, KXBooterSummaryShared.LogBasicInfo);
        Add(typeof(KXActionMB), 4096, KXActionMB.WarmUp);
        Add(typeof(KXBootRuntimeSummary), 4096, KXBootRuntimeSummary.DisplayStatus);
        Add(typeof(KXSharedMB), 4096, KXSharedMB.WarmUp);
        // One above the 4096 of the steps before it, which gives it the highest number in this
        // list.
        Add(typeof(MiniLogOverrider), 4097, MiniLogOverrider.Do, MiniLogOverrider.Enable_Do);
    }

    /// <summary>
    /// Uses the type's short name as the step's name and swaps the last two arguments into the
    /// loader's order. A null condition is passed on as it is.
    /// </summary>
    private static void Add(Type type, int order, Action action, Func<bool>? enabled = null) =>
        OrderedManualBootLoader.Add(type, order, type.Name, enabled, action);
}

/// <summary>The whole framework: a game's own link calls this one.</summary>
[KXInitOnBoot(16), KXExcludeFromScan]
public sealed class EngineHigh : AbsDynamicLinkLibraryAutoBootable<EngineHigh>
{
    /// <summary>Links the libraries above this one: the setup link and the resources. The program names them.</summary>
    public static Action? LinkAbove { get; set; }

    public static void Link()
    {
        if (Linked("EngineHigh", Link))
            return;
        MLib.Link();
        MLib461.Link();
        ContainerLink.Link();
        FastJson.Link();
        XmlLogALiLogAdapter.Link();
        CrossPlatform.Link();
        EngineLow.Link();
        // Runs after both lower layers and before ConfigTable, SignalRClient and KXRPC. The
        // program must set it before Link is called, because null is skipped silently.
        LinkAbove?.Invoke();
        ConfigTable.Link();
        SignalRClient.Link();
        KXRPC.Link();

        // Chosen once, while linking. Whatever isn't Android, iOS or Linux gets WinMemUtils.
        Solo<AbstractMemUtils>.Bind(OperatingSystem.IsAndroid() ? AndroidMemUtilsImpl.Instance
            : OperatingSystem.IsIOS() ? IOSMemUtils.Instance
            : OperatingSystem.IsLinux() ? LinuxMemUtils.Instance : WinMemUtils.Instance);
        Solo<IPlatformMsgManager, PlatformMsgManager>.Bind();
        Solo<IWinShell, WinShell>.Bind();
        Solo<IKXArrayPoolArgs, KXArrayPoolArgs>.Bind();
        Solo<IKnowPoolHolderType, KnowPoolHolderTypes>.Bind();
        Solo<IPBBoostAutoGenFinderCtrl, PBBoostAutoGenFinderCtrl>.Bind();
        Solo<IYamlTool, YamlToolImpl>.Bind();
        Solo<IRpcClientTestLocalSettings, LocalSettingsImpl>.Bind();
    }
}
