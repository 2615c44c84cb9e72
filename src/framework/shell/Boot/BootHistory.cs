using System.Globalization;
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

/// <summary>Notes when each stage of a start was done.</summary>
public static class BootProgressHelper
{
    private static double _Begin;

    public sealed class Item
    {
        public string Memo { get; init; } = "";

        /// <summary>Milliseconds of <see cref="SharedG"/>.</summary>
        public double End { get; init; }

        /// <summary>The part of the whole, 0 to 1; known at the end.</summary>
        public double Progress { get; internal set; }
    }

    public static List<Item> Records { get; } = [];

    public static void Start()
    {
        _Begin = SharedG.TotalMilliseconds;
        Records.Clear();
    }

    /// <param name="memo">What is done.</param>
    /// <param name="end">Whether that was the last stage.</param>
    /// <param name="file">Gets the report at the end; null for none.</param>
    public static void Record(string memo, bool end = false, string? file = null)
    {
        var now = SharedG.TotalMilliseconds;
        // A stage may say in each frame that it goes on.
        if (Records is [.., { } last] && last.Memo == memo)
            Records.Remove(last);
        Records.Add(new() { Memo = memo, End = now });
        if (!end)
            return;
        var total = now - _Begin;
        foreach (var item in Records)
            item.Progress = (item.End - _Begin) / total;
        if (file.InVisible())
            return;
        using var report = new StreamWriter(file.CreateDirForFile());
        report.WriteLine(string.Create(CultureInfo.InvariantCulture, $"总耗时 {total}"));
        foreach (var item in Records)
            report.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{(item.End - _Begin) / 1000:N3} {item.Progress:N3} {item.Memo}"));
    }
}
