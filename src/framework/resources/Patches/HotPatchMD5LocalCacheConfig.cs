using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>How long the sums of patched files are believed. The remote configuration may change all of it.</summary>
public static class HotPatchMD5LocalCacheConfig
{
    private static readonly IKXLogger _Logger = KXLogManager.GetLogger("HotPatch");
    private static readonly string _MD5CacheDisableTagFile = KXRuntimeOptions.FilePath("MD5Cache_Disabled");
    private static readonly string _MD5FileCacheDisableTagFile = KXRuntimeOptions.FilePath("MD5Cache_NO_SAVE");
    private static bool disabled = _MD5CacheDisableTagFile.ExistsAsFile(), noSave = _MD5FileCacheDisableTagFile.ExistsAsFile();

    public static string MD5CacheFile { get; } = KXAppEngine.InTemp("MD5Cache.dat");
    public static float MaxHours { get; set; } = 24;
    public static int MaxUseCount { get; set; } = 100;

    /// <summary>Not for the next start. Files are about to change.</summary>
    public static bool SkipSave { get; set; }

    internal static bool HotPatchBorn { get; set; }

    /// <summary>Every sum is reckoned each time. Later starts know it too.</summary>
    public static bool Disabled
    {
        get => disabled;
        set
        {
            disabled = value;
            if (!value)
            {
                _MD5CacheDisableTagFile.SafeDeleteFile();
                return;
            }
            if (HotPatchBorn)
                HotPatch.HardResetSetMD5Cache("用户设置Disable");
            else
                DeleteCacheFile("用户设置Disable");
            _MD5CacheDisableTagFile.SafeWriteAllText("NNN", _Logger);
        }
    }

    /// <summary>No start leaves anything for the next one. Later starts know it too.</summary>
    public static bool NoSave
    {
        get => noSave;
        set
        {
            noSave = value;
            if (!value)
            {
                _MD5FileCacheDisableTagFile.SafeDeleteFile();
                return;
            }
            _MD5FileCacheDisableTagFile.SafeWriteAllText("NNN", _Logger);
            DeleteCacheFile("用户设置NoSave");
        }
    }

    /// <summary>Always true.</summary>
    public static bool DeleteCacheFile(string reason)
    {
        _Logger.NoTouch().Info("删除MD5Cache文件，原因 [{0}], 当前{1}", reason, MD5CacheFile.ExistsAsFile() ? "存在" : "不存在");
        MD5CacheFile.SafeDeleteFile();
        return true;
    }

    public static string ToStringG() => "缓存:{0} 本地文件:{1} 生命:{2:0.000}小时 次数限制:{3}".f(Word(Disabled), Word(NoSave), MaxHours, MaxUseCount);

    private static string Word(bool off) => off ? "禁用" : "启用";
}
