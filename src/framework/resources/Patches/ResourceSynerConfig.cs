/*
 * Holds the limits below which a download counts as too slow, and keeps them across starts of the
 * game. The static constructor reads the saved numbers and forces them into range before anything
 * else can use the class. The four number setters go through Set, which clamps all four and writes
 * them to a JSON file at once. DisableNewMethod is kept apart from them, as a tag file whose mere
 * existence is the value.
 */
using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>How slow a download may be. The remote configuration may change it, and later starts remember.</summary>
public static class ResourceSynerConfig
{
    private static readonly IKXLogger _Logger = KXLogManager.GetLogger("HotPatch");
    private static readonly string _RSNMDisableTagFile = KXRuntimeOptions.FilePath("RSNM_Disabled");
    private static readonly string _SaveFile = KXAppEngine.InTemp("_ResourceSynerConfig.json");
    private static bool _DisableNewMethod = _RSNMDisableTagFile.ExistsAsFile();
    private static int _TimeOutSpeed, _TimeOutMS = 10_000, _SpeedIntervalMS, _SpeedIntervalDealyMS = 800;

    static ResourceSynerConfig()
    {
        // The saved numbers may be out of range, so clamping comes after loading. Without a file,
        // speed and interval start at 0 and become 128 and 250.
        Load();
        AutoAdjust();
    }

    /// <summary>The made-up patches of a test are marked with <see cref="UnitTestPlatform"/>.</summary>
    public static bool UnitTestMode { get; set; }

    public static string? UnitTestPlatform { get; set; }

    /// <summary>No download is too slow.</summary>
    public static bool DisableNewMethod
    {
        get => _DisableNewMethod;
        set
        {
            _DisableNewMethod = value;
            if (value)
                _RSNMDisableTagFile.SafeWriteAllText("NNN", _Logger);
            else
                _RSNMDisableTagFile.SafeDeleteFile();
        }
    }

    /// <summary>Bytes a second. Less than that for <see cref="TimeOutMS"/> ends a download.</summary>
    public static int TimeOutSpeed { get => _TimeOutSpeed; set => Set(ref _TimeOutSpeed, value); }

    public static int TimeOutMS { get => _TimeOutMS; set => Set(ref _TimeOutMS, value); }

    /// <summary>How often the speed is measured.</summary>
    public static int SpeedIntervalMS { get => _SpeedIntervalMS; set => Set(ref _SpeedIntervalMS, value); }

    public static int SpeedIntervalDelayMS { get => _SpeedIntervalDealyMS; set => Set(ref _SpeedIntervalDealyMS, value); }

    public static void AutoAdjust()
    {
        _TimeOutSpeed = Math.Clamp(_TimeOutSpeed, 128, 1024);
        _TimeOutMS = Math.Clamp(_TimeOutMS, 5000, 30_000);
        _SpeedIntervalMS = Math.Clamp(_SpeedIntervalMS, 250, 2000);
        _SpeedIntervalDealyMS = Math.Clamp(_SpeedIntervalDealyMS, 500, 2000);
    }

    public static void AutoAdjustAndSave()
    {
        AutoAdjust();
        // The order in this list is the file format: Load takes the four numbers by position, so
        // both must change together.
        KXJsonFacade.ToJson(new List<int> { _TimeOutSpeed, _TimeOutMS, _SpeedIntervalMS, _SpeedIntervalDealyMS }).SafeSaveToFile(_SaveFile, _Logger);
    }

    public static string ToStringG() => DisableNewMethod ? "新机制被禁用" : "实时速度延迟 {0:0.000}秒 刷新周期 {1:0.000}秒, 超时速度 {2}，超时时间 {3:0.000}秒".f(
        SpeedIntervalDelayMS / 1000f, SpeedIntervalMS / 1000f, ((double)TimeOutSpeed).ToMBKBBps(), TimeOutMS / 1000f);

    /// <summary>
    /// The value read back can differ from the one given: TimeOutSpeed = 5000 is clamped to 1024
    /// and saved as 1024.
    /// </summary>
    private static void Set(ref int setting, int value)
    {
        setting = value;
        AutoAdjustAndSave();
    }

    private static void Load()
    {
        if (!_SaveFile.ExistsAsFile())
            return;
        try
        {
            // Only a list of exactly four numbers is taken; null or another length leaves the
            // defaults and the file as they are. An exception while reading deletes the file.
            if (KXJsonFacade.FromJson<List<int>>(_SaveFile.ReadAllText()) is [var speed, var time, var interval, var delay])
                (_TimeOutSpeed, _TimeOutMS, _SpeedIntervalMS, _SpeedIntervalDealyMS) = (speed, time, interval, delay);
        }
        catch (Exception e)
        {
            _Logger.Fatal(e, "从文件反序列化List<int>异常，删除之。：[{0}]", _SaveFile);
            _SaveFile.SafeDeleteFile();
        }
    }
}
