using System.Collections;
using System.Globalization;
using KXFrameWork.Common.Inner;
using MLib.Files;

namespace KXFrameWork.SPojo.TestCase;

/// <summary>
/// Writes down all that is loaded and submitted, in text files for developers. Each start has files of its own, which begin with
/// its time.
/// </summary>
public static class RunTimeDataDetailLog
{
    private static int orgJsonSeq;

    public static string? DataPath { get; private set; }
    public static DateTime CurrentGameStartTime { get; private set; }
    public static string? CurrentGameStartTimeStr { get; private set; }

    /// <summary>JSON as it came, a file for each; {0} is its number.</summary>
    public static string RawDataFile0 => GetFileInDataPath("raw{0}.json");

    /// <summary>All JSON as it came, in one file.</summary>
    public static string RawDataFile => GetFileInDataPath("raw.txt");

    public static string WarningFile => GetFileInDataPath("waning.txt");
    public static string RuntimeDataFile => GetFileInDataPath("data.txt");
    public static string RuntimeDataTreeFile => GetFileInDataPath("dataEx.txt");

    /// <summary>How many objects of each class there were.</summary>
    public static string RuntimeDataSummaryFile => GetFileInDataPath("sum.txt");

    public static string SubmitLogFile => GetFileInDataPath("submitLog.txt");

    public static void Init(string dataPath, bool enabled)
    {
        DataPath = dataPath;
        Directory.CreateDirectory(dataPath);
        ResetFileNames();
        if (!enabled)
            return;
        (ExeTimer.Disabled, ExeTimerSum.Disabled) = (false, false);
        Mini.Warn("详细的RuntimeData提交信息被记录在[{0}]。如果想要关闭，请删除 [data/KXConfigTable/runtimedatalog] 文件。", dataPath);
        Saveable.DebugFacade.ArchiveLoaderConfiger.CreateSeqDebugFile = GetFileInDataPath("newSeq.txt");
        Saveable.DebugFacade.ArchiveLoaderConfiger.ServerDataAfterLoad = static (memo, root, left, warnings) =>
            SaveRuntimeData("{0}加载后剩余的数据，共 [{1}]个。".f(memo, left.Count), null, left, root, warnings);
        Saveable.DebugFacade.ArchiveLoaderConfiger.OnDiffFromV0 = static keys => Write(RuntimeDataFile, "原始版本加载后剩余的", keys ?? ["没有剩余"]);
        Saveable.DebugFacade.EnableSubmitLog(Readable);
        Saveable.DebugFacade.SubmitRuntimeAction = static (_, _, submitted, lines) =>
        {
            var title = Saveable.DebugFacade.GetSubmitStatics();
            SaveRuntimeData(title, null, submitted ?? new Hashtable(), null, null);
            if (lines.Count > 0)
                Write(SubmitLogFile, title, lines);
        };
    }

    /// <summary>From now on there are new files.</summary>
    public static void ResetFileNames()
    {
        CurrentGameStartTime = DateTime.Now;
        CurrentGameStartTimeStr = CurrentGameStartTime.ToString("MMdd-HHmm.ss-", CultureInfo.InvariantCulture);
    }

    public static string GetFileInDataPath(string name) => DataPath!.StandardSub(CurrentGameStartTimeStr + name);

    /// <param name="orgJson">As it came.</param>
    /// <param name="root">Is shown with all that it refers to.</param>
    public static void SaveRuntimeData(
        string title, string? orgJson, IDictionary data, Saveable? root, IReadOnlyCollection<string>? warnings)
    {
        if (orgJson is not null)
            SaveOrgJson(orgJson.IndentJsonG());
        if (warnings is not null)
            Write(WarningFile, title, warnings);
        var classes = data.Keys.OfType<string>()
            .Select(SaveNameUtils.GetClassName).Where(static one => !string.IsNullOrWhiteSpace(one))
            .CountBy(static one => one!).OrderBy(static one => one.Key, StringComparer.Ordinal).ToList();
        Write(RuntimeDataSummaryFile, title + " [按照类名排序] ", classes.Select(Count));
        Write(RuntimeDataSummaryFile, title + " [按照个数排序] ", classes.OrderByDescending(static one => one.Value).Select(Count));
        Write(RuntimeDataFile, title, [Readable(data)]);
        if (root is null)
            return;
        using (KXUtils.ExeTimer("GenRuntimeDataTreeFile"))
        {
            Mini.Info("将RuntimeData结构化存储为 [{0}]", RuntimeDataTreeFile);
            Write(RuntimeDataTreeFile, title + "结构化的输出", [root.Dump()]);
        }
    }

    private static void SaveOrgJson(string json)
    {
        RawDataFile0.f(orgJsonSeq++).WriteAllText(json);
        Write(RawDataFile, "原始Json", [json]);
    }

    private static void Write(string file, string title, IEnumerable<string> lines) =>
        File.AppendAllLines(file, lines.Prepend($"__________{Mini.NowShort}__________{title}__________").Prepend(""));

    private static string Count(KeyValuePair<string, int> one) => "{0} : [{1}]".f(one.Key, one.Value);
    private static string Readable(IDictionary data) => data.toJsonG(sort: true)?.DecodeFromQuillJsonOutput(includeOrg: false) ?? "";
}

/// <summary>Writes down all that is loaded and submitted.</summary>
public interface IRunTimeDataDetailLog : ISolo
{
    /// <param name="enabled">False only says where the files would be.</param>
    void Init(string path, bool enabled);
}

/// <inheritdoc/>
public sealed class RunTimeDataDetailLogImpl : SingletonI<RunTimeDataDetailLogImpl, IRunTimeDataDetailLog>, IRunTimeDataDetailLog
{
    public void Init(string path, bool enabled) => RunTimeDataDetailLog.Init(path, enabled);
}
