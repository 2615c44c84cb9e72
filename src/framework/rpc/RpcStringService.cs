using System.Collections.Concurrent;
using KXFrameWork.Scut.RPC;
using KXProtoBuf;
using MLib.Files;

namespace KXFrameWork.Rpc;

/// <summary>
/// Lets calls name methods and types by numbers. Lookups use the texts that are there and wait for nobody, with one
/// exception: a number from a newer server, which no text can stand for. A program that hasn't bound the service writes all
/// names as texts.
/// </summary>
[KXInitOnBoot(1026), KXExcludeFromScan]
public sealed class RpcStringService : KXSingleton<RpcStringService>, IRpcStringService
{
    // How long lookups wait before they download again. Anybody can send numbers that no server knows, and a program may run
    // without a server.
    private const int PauseForNumbersMS = 10_000;
    private const int PauseForTextsMS = 60_000;

    private static readonly TimeSpan longestDownload = TimeSpan.FromSeconds(10);

    private static readonly IKXLogger logger = KXLogManager.GetLogger("RpcStr");
    private static volatile NumberedTexts? texts;
    private static readonly Lock downloading = new();
    private static long nextForNumbers, nextForTexts;

    public int MaxId => texts?.MaxId ?? -1;

    public void Load(string yaml) => Setup(yaml);
    public void LoadPB(byte[] pb) => Setup(pb);

    public static void Setup(string dictYaml) => Setup(YamlTool.FromYaml<Dictionary<int, string>>(dictYaml) ?? []);
    public static void Setup(byte[] pb) => Setup(DirectProtoBufTools.Deserialize<Dictionary<int, string>>(pb) ?? []);
    public static void Setup(Stream pb) => Setup(DirectProtoBufTools.Deserialize<Dictionary<int, string>>(pb) ?? []);

    public static void Setup(Dictionary<int, string> dict)
    {
        texts = new(dict, logger);
        if (RpcStringServiceConfig.DumpWhenSetup)
            logger.Info("BasaltString字典收录：[{0}], 存储到[{1}]", dict.Count,
                KXJsonFacade.SaveToYamlOrJson(dict, PlatformAware.InTemp("_BasaltStrings")).File);
        else
            logger.Info("BasaltString字典收录：[{0}]", dict.Count);
    }

    /// <summary>False for an unknown text, and while there are no texts yet; this asks for them.</summary>
    public static bool TryGetIndex(string name, out int index)
    {
        index = name.StartsWithG("this.") ? -1 : Texts()?.Find(name) ?? -1;
        return index >= 0;
    }

    /// <inheritdoc cref="TryGetIndex(string, out int)"/>
    public static bool TryGetIndex(Type type, out int index) => (index = Texts()?.Find(type) ?? -1) >= 0;

    /// <summary>Downloads the texts if the number is higher than those that are known.</summary>
    public static string GetNameOrThrow(int index)
    {
        if (texts is not { } known || known.MaxId < index)
            DownloadForLookup(index);
        return texts?[index] ?? throw new Exception("找不到字符串#{0}".f(index));
    }

    private static NumberedTexts? Texts()
    {
        if (texts is null && Solo<IRpcStringService>.One is { } service && TakeTurn(ref nextForTexts, PauseForTextsMS))
            service.Download("被动初始化", -1, false);
        return texts;
    }

    // The texts from the server, with a copy of the last ones for bad days.

    public static bool Enable_ColdBind() =>
        !RpcStringServiceConfig.DisableAutoDownloadWhenBoot && !StringServiceConstHolder.IsBasaltStringService
        && !StringServiceConstHolder.Setting("Basalt.DisableAutoDownloadWhenBoot", false);

    public static void ColdBind() => Instance.Download("ColdBind", int.MaxValue, false);

    public void Download(string reason, int maxId, bool force) =>
        Task.Run(() => TryDownLoadIf(reason, maxId, force)).CatchAndLogFatal("无法下载并安装StringDict", logger);

    /// <summary>Without a copy.</summary>
    public static async Task Download() => Setup(await Fetch().ConfigureAwait(false));

    /// <summary>Blocks until the texts are there, unless the highest number is this one already.</summary>
    public static void TryDownLoadIf(string reason, int maxId, bool force)
    {
        if (IsThere())
            return;
        lock (downloading)
            if (!IsThere())
                Setup(DownloadOrLoadCopy(reason));

        bool IsThere() => !force && texts?.MaxId == maxId;
    }

    private static byte[] DownloadOrLoadCopy(string reason)
    {
        var url = StringServiceConstHolder.DownLoadUrlPB;
        var copy = PlatformAware.InTemp("_BasaltStrings.bytes");
        byte[] bytes;
        try
        {
            bytes = Task.Run(Fetch).GetAwaiter().GetResult();
        }
        catch (Exception e)
        {
            if (!copy.ExistsAsFile())
                throw new Exception("无法下载[" + url + "] [" + e.Message + "]. 本地尚未有缓存", e);
            if (RpcStringServiceConfig.DisableLocalCache)
                throw new Exception("无法下载[" + url + "] [" + e.Message + "]. 当前配置禁用本地缓存。", e);
            logger.Error("无法下载[" + url + "]，使用本地缓存。");
            return copy.ReadAllBytes();
        }
        var size = bytes.Length.ToMBKBB();
        if (bytes.EqualsG(copy.SafeReadAllBytes()))
            logger.Debug("下载了BasaltString字典PB，没有更新。@" + reason + " " + size);
        else
        {
            copy.ReplaceBy(stream => stream.Write(bytes));
            logger.Success("下载了BasaltString字典PB，并缓存在本地。@" + reason + " " + size);
        }
        return bytes;
    }

    private static async Task<byte[]> Fetch()
    {
        using var end = new CancellationTokenSource(longestDownload);
        return await KXRestful.Http.GetByteArrayAsync(StringServiceConstHolder.DownLoadUrlPB, end.Token).ConfigureAwait(false);
    }

    private static void DownloadForLookup(int index)
    {
        if (TakeTurn(ref nextForNumbers, PauseForNumbersMS))
            TryDownLoadIf(texts is null ? "被动初始化" : "本地库过期", Math.Max(Instance.MaxId, index), false);
        else
            lock (downloading) { }      // somebody may be at it
    }

    private static bool TakeTurn(ref long next, int pauseMS)
    {
        var (turn, now) = (Volatile.Read(ref next), SharedG.LClock);
        return turn <= now && Interlocked.CompareExchange(ref next, now + pauseMS, turn) == turn;
    }

    // New names get their numbers from the server.

    internal static async Task Upload(TolvarContext context, string reason)
    {
        var host = StringServiceConstHolder.StringServiceHost;
        if (StringServiceConstHolder.IsBasaltStringService)
            await TaskG.WaitUntilAsync(static () => ApplicationEventHub.WebServerStarted, 25).ConfigureAwait(false);
        var answer = await KXRestful.PostAsync<List<string>, Boxed<int, string>>(
            host, "BasaltStringService.Register", null, context.DumpStrings()).ConfigureAwait(false);
        var (maxId, report) = (answer!.Value1, answer.Value2 ?? "");
        logger.Debug("上传KXMethod字符串成功 " + (report.Contains("=实加0+", StringComparison.Ordinal) ? "无新增" : "有新增")
            + " [" + context.Name + " @" + reason + "]>[" + host + "][" + report + "]");
        if (TovlarCenterConfig.DownLoadWhenRegisterString)
            Solo<IRpcStringService>.One?.Download("字典上传@" + reason, maxId, false);
    }
}

public static class RpcStringServiceConfig
{
    public static bool DisableAutoDownloadWhenBoot { get; set; } = PlatformAware.IsRunningInEnginePlayer;

    /// <summary>Does without the copy of the last download when there is no new one.</summary>
    public static bool DisableLocalCache { get; set; }

    /// <summary>Writes the texts to a file in the temp folder, for people to read.</summary>
    public static bool DumpWhenSetup { get; set; } = KXRuntimeOptions.Has("BasaltString_Dump", false);

    /// <summary>For programs without a string service.</summary>
    public static void DisableUpDown() => TolvarConfig.DisableKXMethodStringRegister = DisableAutoDownloadWhenBoot = true;
}

public static class TovlarCenterConfig
{
    /// <summary>Gets the numbers of names that were sent.</summary>
    public static bool DownLoadWhenRegisterString { get; set; } = true;
}

/// <summary>Where the string service is.</summary>
public static class StringServiceConstHolder
{
    /// <summary>This process is the string service.</summary>
    public static readonly bool IsBasaltStringService = Setting("Basalt.EnableStringService", false);

    public static readonly string StringServiceHost = IsBasaltStringService
        ? AppConfigLoader.LoadAppConfig("Basalt.MainWebSelfTestURL")
        : Setting("Basalt.StringServiceUrl", "http://127.0.0.1:12008/");

    public static readonly string DownLoadUrlPB = StringServiceHost + "kxs/BasaltStringService.GetPB";

    static StringServiceConstHolder() => DefaultLogger.Booter.Debug("BasaltStringHost: [{0}]", StringServiceHost);

    /// <summary>A program without settings has none of them.</summary>
    internal static T Setting<T>(string key, T value) where T : IParsable<T> =>
        Mini.DefaultOnException(value, () => AppConfigLoader.SafeLoadAppConfig(key, value));
}

/// <summary>The texts of one download, both ways. Texts and types that it lacks are reported once.</summary>
internal sealed class NumberedTexts
{
    private const int None = -1;

    private readonly Dictionary<int, string> texts;
    private readonly ConcurrentDictionary<string, int> numbers = new(StringComparer.Ordinal);
    private readonly ConcurrentDictionary<Type, int> numbersOfTypes = new();
    private readonly Func<string, int> reportMissing;
    private readonly Func<Type, int> findType;

    public NumberedTexts(Dictionary<int, string> texts, IKXLogger logger)
    {
        this.texts = texts;
        foreach (var (number, text) in texts)
        {
            if (!numbers.TryAdd(text, number))
                throw new ArgumentException("字符串[" + text + "]重复");
            MaxId = Math.Max(MaxId, number);
        }
        reportMissing = text =>
        {
            logger.Error("类型[" + text + "]不在字符串库中，请添加");
            return None;
        };
        findType = type => Find(type.ToString());
    }

    public int MaxId { get; } = None;

    public string? this[int number] => texts.GetValueOrDefault(number);

    /// <summary>-1 for a text that isn't there.</summary>
    public int Find(string text) => numbers.GetOrAdd(text, reportMissing);

    /// <inheritdoc cref="Find(string)"/>
    public int Find(Type type) => numbersOfTypes.GetOrAdd(type, findType);
}
