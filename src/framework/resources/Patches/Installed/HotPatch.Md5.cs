using KXProtoBuf;
using MLib.Files;

namespace Corvane.ResourceManager;

// The sums of files, which are reckoned again only when a file has changed.
public static partial class HotPatch
{
    private static MD5CacheInfo? _MD5CacheInfo;

    private static Dictionary<string, MD5Info> Sums
    {
        get
        {
            // The first look at patches comes before anything can read the saved ones.
            if (_MD5CacheInfo is null)
                WarmUpMD5Dict();
            return _MD5CacheInfo!.Cache ??= [];
        }
    }

    /// <summary>Null when there is no such file.</summary>
    public static string? GetMd5Cached(string path)
    {
        if (HotPatchMD5LocalCacheConfig.Disabled)
            return MD5Utils.GetMD5WithFilePath(path);
        if (Sums.TryGetValue(path, out var known) && known.IsOf(path))
            return known.MD5;
        return (Sums[path] = MD5Info.Of(path)).MD5;
    }

    /// <summary>Somebody knows the sum already.</summary>
    public static void UpdateMd5Cache(string path, string md5)
    {
        if (!HotPatchMD5LocalCacheConfig.Disabled)
            Sums[path] = MD5Info.Of(path, md5);
    }

    public static void RemoveMd5Cache(string path) => Sums.Remove(path);

    public static void CreateNewMD5Cache(string reason)
    {
        _Logger.NoTouch().Info("新MD5Cache ☆☆☆ [{0}]", reason);
        _MD5CacheInfo = new() { Cache = [], Birtyday = DateTime.UtcNow.Ticks };
    }

    public static void HardResetSetMD5Cache(string reason)
    {
        HotPatchMD5LocalCacheConfig.DeleteCacheFile("硬复位MD5缓存[{0}]".f(reason));
        CreateNewMD5Cache("硬复位");
    }

    /// <summary>For the next start, which uses it up. False when it can't be written.</summary>
    public static bool SaveMD5Cache(string reason)
    {
        _Logger.Info("系统MD5耗时 {0}", MD5Utils.MD5Cost.FormatTimeSpanShort());
        var unwanted = HotPatchMD5LocalCacheConfig.Disabled ? "MD5Cache被禁用"
            : HotPatchMD5LocalCacheConfig.NoSave ? "MD5Cache文件被禁用"
            : HotPatchMD5LocalCacheConfig.SkipSave ? "本次MD5Cache不存入磁盘" : null;
        if (unwanted is not null)
            return HotPatchMD5LocalCacheConfig.DeleteCacheFile(unwanted);
        try
        {
            var start = SharedG.TS;
            _ = Sums;
            HotPatchMD5LocalCacheConfig.MD5CacheFile.WriteAllBytes(DirectProtoBufTools.Serialize(_MD5CacheInfo!));
            _Logger.Info("MD5Cache存入文件, 耗时[{0}], 原因 [{1}], {2}", SharedG.SinceStr(start), reason, _MD5CacheInfo);
            return true;
        }
        catch (Exception e)
        {
            _Logger.Error(e, "存储MD5Cache异常");
            HotPatchMD5LocalCacheConfig.DeleteCacheFile("存储MD5Cache异常");
            return false;
        }
    }

    private static void WarmUpMD5Dict()
    {
        _Logger.NoTouch().Info("MD5Cache配置 [{0}] 本地文件 [{1}]", HotPatchMD5LocalCacheConfig.ToStringG(), HotPatchMD5LocalCacheConfig.MD5CacheFile);
        if (LoadMD5Cache() is { } reason)
            CreateNewMD5Cache(reason);
        // Whoever changes files without this class spoils at most one start.
        HotPatchMD5LocalCacheConfig.DeleteCacheFile("阅后即焚");
    }

    /// <summary>Null when the saved one can be used, else why not.</summary>
    private static string? LoadMD5Cache()
    {
        var file = HotPatchMD5LocalCacheConfig.MD5CacheFile;
        if (HotPatchMD5LocalCacheConfig.Disabled)
            return "MD5Cache被禁用(备用)";
        if (HotPatchMD5LocalCacheConfig.NoSave)
            return "MD5Cache本地文件被禁用";
        if (!file.ExistsAsFile())
            return "MD5Cache文件不存在";
        try
        {
            var saved = DirectProtoBufTools.Deserialize<MD5CacheInfo>(file.ReadAllBytes())!;
            if (saved.Expired)
                return "时间过期 [{0}]".f(saved);
            if (saved.OverUsed)
                return "使用次数过期 [{0}]".f(saved);
            _Logger.NoTouch().Info("从文件读取MD5Cache ★★★ {0}", saved);
            saved.Count++;
            _MD5CacheInfo = saved;
            return null;
        }
        catch (Exception e)
        {
            return "加载MD5Cache异常。{0}".f(e);
        }
    }
}
