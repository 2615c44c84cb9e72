using MLib.Files;

namespace KXFrameWork.Common;

[KXInitOnBoot(1024), KXExcludeFromScan]
public sealed class BootHistory : IOCBeanSimple<BootHistory, IBootProgressHistory>, IBootProgressHistory
{
    private readonly string _SaveFile = PlatformAware.InTemp("BootHistory.json");
    private readonly Dictionary<string, float> _FromBootDict = [];
    private Dictionary<string, float>? _ProgressDict;

    public BootHistory() => OnPlayInvoker.DoNowAndRegister(Reset);

    /// <summary>Serves a first start.</summary>
    public static Dictionary<string, float>? FactoryDefault { get; set; }

    public float this[string key]
    {
        get
        {
            _FromBootDict[key] = (float)SharedG.TotalSecondsFromAppStart;
            return _ProgressDict!.GetValueOrDefault(key, -1);
        }
    }

    public void Finish(string lastKey)
    {
        var total = (float)SharedG.TotalSecondsFromAppStart;
        _FromBootDict[lastKey] = total;
        var dump = KXRuntimeOptions.Has("DumpNewBootHistory");
        if (dump)
            DumpTimes(_FromBootDict);
        foreach (var (key, seconds) in _FromBootDict.ToArray())
            _FromBootDict[key] = seconds / total;
        try
        {
            _SaveFile.WriteAllText(_FromBootDict.ToJsonU(pretty: true));
            if (dump)
                DumpProgress(_FromBootDict);
        }
        catch (Exception)
        {
            Mini.EatException(() => File.Delete(_SaveFile));
        }
    }

    private void Reset()
    {
        AdvBootLogger.Trace("BootProcessRecorder复位");
        try
        {
            if (_SaveFile.ExistsAsFile())
                _ProgressDict = _SaveFile.ReadAllText().FromJsonU<Dictionary<string, float>>();
        }
        catch (Exception)
        {
            Mini.EatException(() => File.Delete(_SaveFile));
        }
        _ProgressDict ??= FactoryDefault ?? [];
        if (KXRuntimeOptions.Has("DumpLastBootHistory"))
            DumpProgress(_ProgressDict);
    }

    private static void DumpTimes(Dictionary<string, float> reached)
    {
        var before = 0f;
        Mini.Info("耗时\t操作\r\n{0}", string.Join("\r\n", reached.OrderBy(one => one.Value).Select(one =>
        {
            var took = one.Value - before;
            before = one.Value;
            return "{0:n3}秒\t{1}".f(took, one.Key);
        })));
    }

    private static void DumpProgress(Dictionary<string, float> progress) =>
        Mini.Info("进度\t操作\r\n{0}", string.Join("\r\n", progress.OrderBy(one => one.Value).Select(one => "{0:n3}\t{1}".f(one.Value, one.Key))));
}
