/*
 * Gathers the program's settings in one singleton and binds it to the interfaces through which the
 * libraries ask for them. Property initialisers read the runtime options first, then BindAllSolo
 * lets the derived class overwrite them in SetArgsByApp and binds the object to the services.
 * Later the boot calls OnBooted, and OnLuaEnvReady marks the script environment ready, may run a
 * local script and tells the listeners. Defaults are therefore fixed when the instance is made,
 * and a later change to an option does not reach them.
 */
using System.Reflection;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>
/// Answers what the libraries ask of the program at its boot. The program derives a class and sets what differs. Options
/// of the same name switch the developers' things on, "FullVer" all of them.
/// </summary>
public abstract class IOCParamComplex<T> : KXSingleton<T>,
    IAfterBooted, IHasAppVersionKey, ILogSysBootArgs, IKnowMainMenuScene, IKnowXmlLogURL, IAppIceBindArgs, IFileSaverArgs, ICTArgs,
    IGenDataArgs, IHasTDESLocalKey, IKnowMinimalDeploy, IKnowFastJsonGeneratedResolvers, IPelixArgs,
    IKXRemoteConfigBooterArgs, IWebHostArgs, ILuaExecutor, IResourceLoaderArgs,
    IScreenLoggerArgs, IMemDashBoardArgs
    where T : IOCParamComplex<T>, new()
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("Booter");

    public Action? OnBootedImpl { get; set; }
    public string? AppVersionKey { get; set; }
    public string? MainMenuSceneName { get; set; }
    public Action? AppIceBind { get; set; }
    /// <summary>
    /// Read directly and not through Option, so "FullVer" does not switch on the minimal
    /// deployment.
    /// </summary>
    public bool IsMinimalDeploy { get; set; } = KXRuntimeOptions.Has("MinVer", false);

    // Logs.

    public IReadOnlyList<string>? XmlLogURLS { get; set; }
    public IReadOnlyList<string>? PreloadLoggers { get; set; }
    public string? AliLogStore { get; set; }
    /// <summary>
    /// Takes its value while the instance is built; whatever SetArgsByApp assigns afterwards wins.
    /// </summary>
    public bool AliLogInternalLogUsingMini { get; set; } = Option("Log_AlilogInnerMini");
    public bool WarnBooter { get; set; }
    public bool LogThreadCountWhenAppExit { get; set; }

    // Tables and saves.

    public string? DesKey { get; set; }
    /// <summary>
    /// Implemented explicitly, since the interface calls it Key: libraries see Key, the program
    /// sets DesKey.
    /// </summary>
    string? IHasTDESLocalKey.Key => DesKey;
    public bool EnableBeanDictRPCService { get; set; }
    public bool ConfigTableV2Mode { get; set; }
    public string? ConfigTableXMLDumpFile { get; set; }
    public bool IgnoreNonExistXMLFile { get; set; }
    public bool IgnoreNonExistXLSFile { get; set; }
    public bool NoExcelColWarn { get; set; }
    public IReadOnlyList<object>? FastJsonGeneratedResolvers { get; set; }
    public Action<string>? OnDiskFullMainThreaded { get; set; }

    // Resources.

    public object? PrefabPoolConfig { get; set; }
    public IReadOnlyDictionary<string, string>? InnerAbFolderDictEditorOnly { get; set; }
    public IReadOnlyCollection<string>? InnerPrefabSearchPathsEditorOnly { get; set; }
    public List<string>? IncludeMods { get; set; }
    public bool OldAssetFolderKey { get; set; }
    public bool NoPublicMod { get; set; }
    public IReadOnlyDictionary<Type, string[]>? ExtraTypeExts { get; set; }

    // Remote configuration and developers' services.

    public bool EnableRemoteConfig { get; set; }
    public string? RemoteConfigURL { get; set; }
    public string? RemoteConfigURL4Device { get; set; }
    public Func<string>? GetUserNameFunc { get; set; }
    public bool ShowScreenLogger { get; set; } = Option("DisplayScreenLog");
    public bool ShowMemDashBoard { get; set; } = Option("DisplayMemBoard");
    public bool EnablePellixLogInEditor { get; set; } = Option("Log_PelixInEditor");
    /// <summary>
    /// Left out of "FullVer" on purpose of its own name only: turning on all developers' things
    /// does not stop the saving of files.
    /// </summary>
    public bool DiablePellixSaveFile { get; set; } = KXRuntimeOptions.Has("Pellix_DisableSaveFile", false);
    public bool DisablePellixPing { get; set; } = true;
    public Func<int>? WebHostDefaultServerPort { get; set; }
    /// <summary>
    /// The file's whole text must be an unsigned number: "8080" gives 8080, while a missing file,
    /// "-1" or a value above 4294967295 gives 0.
    /// </summary>
    public uint KXWebHostRPCDemoPort { get; set; } =
        uint.TryParse(KXRuntimeOptions.ReadOrDefault("WebHostDemoPort.txt", ""), out var port) ? port : 0;
    public Action? LuaUpdated { get; set; }

    /// <summary>
    /// These three belong together: a program with a script engine overrides LuaEnvSupported and
    /// LuaRun, as the base LuaRun throws.
    /// </summary>
    public virtual bool LuaEnvSupported => false;
    public virtual bool LuaEnvReady { get; set; }
    public virtual void LuaRun(string memo, string code) => throw new NotSupportedException();

    /// <summary>Once, while the program is linked and before any boot step.</summary>
    public static void BindAllSolo()
    {
        var args = Instance;
        // Must come before the binds, so that whoever finds the object through a service sees the
        // program's values and not just the defaults.
        args.SetArgsByApp();
        // Each interface in the class's list has its own bind below. A new one needs both, since
        // being implemented does not make it known to Solo.
        Solo<IKXRemoteConfigBooterArgs>.Bind(args);
        Solo<IPelixArgs>.Bind(args);
        Solo<IAfterBooted>.Bind(args);
        Solo<IHasAppVersionKey>.Bind(args);
        Solo<ILogSysBootArgs>.Bind(args);
        Solo<IKnowMainMenuScene>.Bind(args);
        Solo<IKnowXmlLogURL>.Bind(args);
        Solo<IWebHostArgs>.Bind(args);
        Solo<IAppIceBindArgs>.Bind(args);
        Solo<IFileSaverArgs>.Bind(args);
        PSolo<ICTArgs>.Bind(args);
        PSolo<IGenDataArgs>.Bind(args);
        Solo<IHasTDESLocalKey>.Bind(args);
        Solo<IScreenLoggerArgs>.Bind(args);
        Solo<IMemDashBoardArgs>.Bind(args);
        Solo<IKnowMinimalDeploy>.Bind(args);
        Solo<IKnowFastJsonGeneratedResolvers>.Bind(args);
        Solo<ILuaExecutor>.Bind(args);
        Solo<IResourceLoaderArgs>.Bind(args);
    }

    /// <summary>
    /// Does nothing when the program has set no OnBootedImpl.
    /// </summary>
    public void OnBooted() => OnBootedImpl?.Invoke();

    /// <summary>Makes libraries known for services and for types by name.</summary>
    public static void AddAssemblies(params Assembly[] libraries) => DorrinTolvarDefault.AddAssemblies("IOCParamComplex", libraries);

    /// <summary>The script environment is there: a developer's own script runs first.</summary>
    public static void OnLuaEnvReady()
    {
        // Set before the script and the event, so code started by either already finds the
        // environment ready.
        Instance.LuaEnvReady = true;
        // The local script runs to its end here, before listeners are told, so it can prepare what
        // they use. With this option on, the derived class needs its own LuaRun.
        if (KXRuntimeOptions.Has("Lua_EnableLocal"))
            RunLocalScript(PlatformAware.InTemp("Startup.lua"));
        ApplicationEventHub.InvokeWhenLuaEnvReady();
    }

    /// <summary>
    /// Called by BindAllSolo on the finished instance, so the property defaults are already in
    /// place and may be read or replaced.
    /// </summary>
    protected abstract void SetArgsByApp();

    /// <summary>
    /// With "FullVer" present the answer is true whatever the named option says.
    /// </summary>
    private static bool Option(string name) => KXRuntimeOptions.Has(name, false) || KXRuntimeOptions.Has("FullVer", false);

    private static void RunLocalScript(string file)
    {
        // A file that cannot be read gives a warning only, and OnLuaEnvReady goes on to its event.
        if (file.TryReadAllText() is not { } code)
        {
            logger.Warn("本地Lua不存在，跳过执行");
            return;
        }
        logger.Success("▶开始执行本地Lua [{0}] {1}", code.Length.ToMBKBB(), file);
        Instance.LuaRun("本地LUA", code);
        logger.Success("◀本地Lua执行结束");
    }
}
