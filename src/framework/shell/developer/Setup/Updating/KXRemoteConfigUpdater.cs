using System.Collections;
using Corvane.ResourceManager;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>
/// Lets operators change an installed game without a new build. The last configuration that could be applied serves until the
/// server has answered, and when it doesn't.
/// </summary>
[KXService("RemoteConfig")]
public static partial class KXRemoteConfigUpdater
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
}
