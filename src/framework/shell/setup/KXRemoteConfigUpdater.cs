using System.Collections;
using Corvane.ResourceManager;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>
/// Lets operators change an installed game without a new build. The last configuration that could be applied serves until the
/// server has answered, and when it doesn't.
/// </summary>
[KXService("RemoteConfig")]
public static class KXRemoteConfigUpdater
{
    private static readonly IKXLogger _Logger = KXLogManager.GetLogger("KXRemote");
    private static readonly string _ConfigJsonFile = KXAppEngine.InTemp("RemoteConfig.json");

    public static bool _DisableRemote => KXRuntimeOptions.Has("RemoteConfig_Disabled");

    /// <summary>Null when there is none for single devices.</summary>
    public static string? ConfigURL4CurrentDevice =>
        KXRemoteIceConfig.ConfigURL4DeviceUsing is { } url && url.Visible() ? url.f(PlatformAware.DeviceId) : null;

    /// <summary>What applies now, for developers' tools.</summary>
    [KXRPC]
    public static string _KX_GetLocalConfigJson() => _ConfigJsonFile.SafeReadAllText() ?? "";

    /// <summary>A routine that applies what is new. The document for this device comes first, then the one for all.</summary>
    /// <param name="skipLocal">The last one was applied already.</param>
    public static IEnumerator UpdateFromServerAsync(bool skipLocal)
    {
        if (_DisableRemote)
        {
            _Logger.Warn("远程KXFrameWork配置被本地配置禁用");
            yield break;
        }
        var cached = ReadCache();
        if (cached is not null && !skipLocal)
            ProcessJson("本地", cached);
        var sources = Sources();
        if (sources.Count == 0)
        {
            _Logger.Warn("远程配置URL没有设置。忽略远程配置。");
            yield break;
        }
        yield return DownloaderMirrored.GetText(
            sources,
            (name, _, seconds, body) => Take(name, body.Data, seconds, cached),
            static (_, url, isNetError, error) =>
                _Logger.Warn(isNetError ? "网络错误：无法取得OstrelHidden配置文件 [{0}] {1}" : "服务端不存在OstrelHidden配置文件 [{0}] {1}", error, url));
    }

    /// <summary>False, with a line in the log, when it can't be applied.</summary>
    public static bool ProcessJson(string name, byte[] json)
    {
        try
        {
            return ProcessJsonInner(name, json);
        }
        catch (Exception e)
        {
            _Logger.Error(e, "远程配置文件读取成功，然而解析或者设置异常 [{0}]", name);
            return false;
        }
    }

    private static List<(string Name, string Url)> Sources()
    {
        var sources = new List<(string Name, string Url)>();
        if (ConfigURL4CurrentDevice is { } device)
            sources.Add(("设备专用配置", device));
        if (KXRemoteIceConfig.ConfigURL is { } common && common.Visible())
            sources.Add(("通用配置", common));
        if (KXRuntimeOptions.Has("ShowConfigURL4Device"))
            _Logger.Info("设备专用配置：{0}", ConfigURL4CurrentDevice);
        sources.RemoveAll(static source => !IsSafe(source.Url));
        return sources;
    }

    /// <summary>Nobody may have changed on its way what is obeyed here.</summary>
    private static bool IsSafe(string url)
    {
        try
        {
            UpdateServer.MustBeSafe(url);
            return true;
        }
        catch (InvalidDataException e)
        {
            _Logger.Warn("{0}", e.Message);
            return false;
        }
    }

    /// <summary>True ends the search.</summary>
    private static bool Take(string name, byte[] json, float seconds, byte[]? cached)
    {
        if (cached is not null && json.AsSpan().SequenceEqual(cached))
        {
            _Logger.Info("网络下载的JSON和本地相同，忽略。耗时[{1:0.000}秒] [{0}]", name, seconds);
            return true;
        }
        var applied = ProcessJson(name, json);
        if (applied && _ConfigJsonFile.SafeWriteAllBytes(json, _Logger))
            _Logger.Info("₪网络下载的JSON缓存到本地。耗时[{2:0.000}秒] [{0}] > [{1}]", name, _ConfigJsonFile, seconds);
        else
            _ConfigJsonFile.SafeDeleteFile();
        return applied;
    }

    private static byte[]? ReadCache()
    {
        try
        {
            return _ConfigJsonFile.SafeReadAllBytes();
        }
        catch (Exception e)
        {
            _Logger.Error(e, "读取本地Json异常 {0}", _ConfigJsonFile);
            return null;
        }
    }

    // One document.

    /// <summary>Throws where it can't go on; what was done by then stays.</summary>
    private static bool ProcessJsonInner(string name, byte[] json)
    {
        var config = KXRemoteConfigDTO.Read(json);
        if (config.SkipAndClearSavedOptions || config.SkipAndKeepExOnly)
        {
            _Logger.Info(config.SkipAndClearSavedOptions ? "清空配置目录" : "清空配置目录，仅保留DeviceId和RemoteConfigURL");
            new OptionFiles([]).Reset(config.SkipAndClearSavedOptions ? null : config.OptionsEx);
            return true;
        }
        RemoteSettings.Apply(config);
        var options = new OptionFiles(config.OptionsEx?.GetValueOrDefault("--KeepFiles")?.Split('|') ?? []);
        if (config.ClearOptionsFolder == true)
        {
            _Logger.Info("清空配置目录");
            options.ClearFolder();
        }
        else if (config.ClearOptions == true)
        {
            _Logger.Info("清理现有所有有效配置");
            options.Clear();
        }
        options.Set(config.Options);
        if (config.OptionsEx is { } commands)
        {
            RemoteScript.Take(commands.GetValueOrDefault("-Lua"), isListed: commands.ContainsKey("-Lua"));
            foreach (var (key, value) in commands)
            {
                if (FileCommands.IsOne(key))
                    FileCommands.Run(key, value);
                else if (!OptionFiles.IsIgnored(key))
                    options.Write(key, value ?? "");
            }
        }
        options.UnSet(config.UnOptions);
        DeveloperCommands.Run(config);
        The<IRoomNetConfigRunner>.May?.OnRoomNetConfigRemoteGot(config);
        _Logger.Info("读取并启用了配置 [{0}/{1}]", name, config.Version ?? "无版本");
        if (_Logger.IsDebugEnabled)
            _Logger.Debug("{0}", config.ToJsonU());
        return true;
    }
}

/// <summary>Looks for a new configuration at the start, and later if options ask for it.</summary>
[KXInitOnBoot(4098), KXExcludeFromScan]
public static class KXRemoteConfigBooter
{
    public static bool Enable_Do() =>
        !KXRemoteConfigUpdater._DisableRemote && The<IKXRemoteConfigBooterArgs>.May is { EnableRemoteConfig: true };

    public static void Do() => OnPlayInvoker.DoIfPlayAndRegister(DoInner);

    private static void DoInner()
    {
        var args = The<IKXRemoteConfigBooterArgs>.One;
        (KXRemoteIceConfig.ConfigURL, KXRemoteIceConfig.ConfigURL4Device) = (args.RemoteConfigURL, args.RemoteConfigURL4Device);
        if (args.GetUserNameFunc is { } userName)
            Container.Register<Func<string>>(KXRemoteConfig.UserNameFunctionName, _ => userName, ReuseScope.Container, null);
        Update(skipLocal: false);
        ApplicationEventHub.onResumed += static _ => UpdateIf("RemoteConfig_RefreshWhen_AppResumed");
        ApplicationEventHub.OnMainSceneLoaded += static first =>
        {
            if (!first)
                UpdateIf("RemoteConfig_RefreshWhen_MainSceneReLoaded");
        };
    }

    private static void UpdateIf(string option)
    {
        if (KXRuntimeOptions.Has(option))
            Update(skipLocal: true);
    }

    private static void Update(bool skipLocal) => KXActionMB.Instance.StartRoutine(KXRemoteConfigUpdater.UpdateFromServerAsync(skipLocal));
}

/// <summary>Where the remote configuration comes from. The boot takes both addresses from the program.</summary>
public static class KXRemoteIceConfig
{
    static KXRemoteIceConfig()
    {
        if (ConfigURL4DeviceUD.Visible())
            Mini.Warn("本机使用了自定义的远程配置URL [{0}]", ConfigURL4DeviceUD);
    }

    /// <summary>For all devices.</summary>
    public static string? ConfigURL { get; set; }

    /// <summary>For this one, whose id takes the place of {0}.</summary>
    public static string? ConfigURL4Device { get; set; }

    /// <summary>A developer's own.</summary>
    public static string? ConfigURL4DeviceUD { get; } = KXRuntimeOptions.ReadOrDefault("RemoteConfigUrl.txt", null);

    public static string? ConfigURL4DeviceUsing => ConfigURL4DeviceUD.Visible() ? ConfigURL4DeviceUD : ConfigURL4Device;
}
