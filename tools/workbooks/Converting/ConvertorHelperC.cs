/*
 * Holds the paths, loggers and options of a project and starts runs of ConvertorG with them.
 * Config must come before a run over the project, since the paths are empty until then. SafeCreate
 * and RunBlockedSingleThreaded both lead to InvokeConvertG, which loads the index file if there is
 * one, makes a ConvertorG for that run and copies its progress here. Both ConvertSingle methods go
 * around the index and let failures through to the caller. UpgradeFromRegV1ToV2 makes the index
 * from reg files that still name their workbooks.
 */
using System.Text.RegularExpressions;
using MLib.Files;

namespace KXFrameWork.XLS2XML;

/// <summary>Converts the workbooks of a project: all of them, here or in the background, or a single one.</summary>
public sealed partial class ConvertorHelperC(ConvertOptions options)
{
    private readonly Lock gate = new();
    private Action<string> log = static _ => { };
    private Action<string> logWarning = static _ => { };
    private Action<Exception> logException = static _ => { };
    /// <summary>
    /// The background run in progress, or null. Read and written only under gate.
    /// </summary>
    private TaskCompletionSource<bool>? pending;

    public ConvertorHelperC() : this(new()) { }

    /// <summary>
    /// Raised on the caller's thread, by SafeCreate even when it then refuses because a run is
    /// pending. InvokeConvertG and the ConvertSingle that takes a workbook don't raise it.
    /// </summary>
    public event Action? BeforeStart;

    public ConvertOptions Options => options;
    public string RegPath { get; private set; } = "";
    public string XlsPath { get; private set; } = "";
    public string XMLPath { get; private set; } = "";

    /// <summary>Tells which reg file reads which workbook. Without it the reg files name them.</summary>
    public string? V2IndexFile { get; set; }

    /// <summary>From 0 to 1.</summary>
    public float Progress { get; private set; }
    public string ProgressDesc { get; private set; } = "";
    public float SubProgress { get; private set; }
    public string SubProgressDesc { get; private set; } = "";

    public void Config(
        string regpath, string xlsPath, string xmlPath,
        Action<string> log, Action<string> logWarning, Action<Exception> logException, int parallelLevel)
    {
        (RegPath, XlsPath, XMLPath) = (regpath, xlsPath, xmlPath);
        (this.log, this.logWarning, this.logException) = (log, logWarning, logException);
        // Written into the options object that the constructor got, so others who hold it see the
        // change. Background runs use this level; the blocked run passes 1 instead.
        Options.MaxDegreeOfParallelism = parallelLevel;
    }

    /// <summary>Starts a run in the background, one at a time.</summary>
    public Task<bool> SafeCreate(bool force, CancellationToken token)
    {
        if (Options.NoThreadExtention)
            return Task.FromException<bool>(new NotSupportedException(
                "当前多线程扩展（ConvertorHelper.NoThreadExtention）被禁用，因此无法使用此函数。"));
        BeforeStart?.Invoke();
        // Keeps code that awaits the task from running inside SetResult on the worker thread.
        var completion = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        lock (gate)
        {
            // Test and assignment share one lock, so of two simultaneous callers only one gets a
            // run. The refusal is a failed task, not a throw.
            if (pending is not null)
                return Task.FromException<bool>(new ArgumentException("后台还有XLS2XML尚未完成"));
            pending = completion;
        }
        KXThreadPool.QueueAction("XLS2XML", () => RunInBackGround(completion, force, token));
        return completion.Task;
    }

    public void RunBlockedSingleThreaded(bool force, Action? onProgress)
    {
        BeforeStart?.Invoke();
        // A new ConvertorG can't be busy and this token can't be cancelled, so EXCEPTION is the
        // only bad outcome left.
        if (InvokeConvertG(force, CancellationToken.None, 1, onProgress) is (ConvertorG.ReturnType.EXCEPTION, { } failure))
            throw failure;
    }

    public (ConvertorG.ReturnType Result, Exception? Failure) InvokeConvertG(
        bool force, CancellationToken token, int parralLevel, Action? onProgress)
    {
        // Stands outside ConvertorG's own handling: an index file that can't be read throws from
        // here rather than giving EXCEPTION.
        var pairs = LoadPairs();
        (SubProgress, Progress) = (0, 0);
        SubProgressDesc = ProgressDesc = "尚未开始";
        using var convertor = new ConvertorG(Options, log, logWarning, logException) { MaxDegreeOfParallelism = parralLevel };
        var result = convertor.Convert(RegPath, XlsPath, XMLPath, force, token, Mirror, null, pairs);
        return (result, convertor.TheException);

        void Mirror()
        {
            (Progress, ProgressDesc) = (convertor.Progress, convertor.CurrentStatus);
            (SubProgress, SubProgressDesc) = (convertor.SubProgress, convertor.SubCurrentStatus);
            onProgress?.Invoke();
        }
    }

    /// <summary>Converts one reg file, which names its workbook.</summary>
    /// <param name="regFileShort">Below the folder of reg files.</param>
    public void ConvertSingle(string regFileShort, bool force)
    {
        BeforeStart?.Invoke();
        using var convertor = new ConvertorG(Options, log, logWarning, logException);
        convertor.ConvertSingleFile(null, null, RegPath.Sub(regFileShort), XlsPath, XMLPath, force);
    }

    /// <summary>Converts one workbook, into the folder of an XML file.</summary>
    public void ConvertSingle(string xlsPath, string regPath, string xmlPath, bool force)
    {
        var logger = KXLogManager.GetLogger("XLS2XML");
        using var convertor = new ConvertorG(
            Options, text => logger.Info(text), text => logger.Warn(text), e => logger.Error(e, "Excel2XML出现异常"));
        // Splits the workbook's path into folder and name, and the name overrides the one in the
        // reg file. Of xmlPath only the folder is used.
        convertor.ConvertSingleFile(xlsPath.ShortName(), null, regPath, xlsPath.GetDir(), xmlPath.GetDir(), force);
    }

    private void RunInBackGround(TaskCompletionSource<bool> completion, bool force, CancellationToken token)
    {
        try
        {
            var (result, failure) = InvokeConvertG(force, token, Options.MaxDegreeOfParallelism, null);
            // Clears pending before the task completes, so that a caller who awaited it can start
            // the next run at once.
            Done();
            if (result == ConvertorG.ReturnType.NORMAL)
                completion.SetResult(true);
            else if (result == ConvertorG.ReturnType.CANCELED)
                completion.SetCanceled(token);
            else
                completion.SetException(failure ?? new ArgumentException("convertorG.Convert还忙"));
        }
        catch (Exception e)
        {
            logException(e);
            Done();
            completion.SetException(e);
        }

        void Done()
        {
            lock (gate)
                pending = null;
        }
    }

    /// <summary>Whether all is there that the index file names.</summary>
    public void CheckIndexV2File(IKXLogger? logger)
    {
        if (!V2IndexFile.ExistsAsFile())
            throw new FileNotFoundException($"文件不存在，[{V2IndexFile}]");
        foreach (var pair in ConvertPair.Load(V2IndexFile))
        {
            if (pair.Reg.InVisible() || pair.From.InVisible())
                throw new FormatException($"XML内容解析不全：ComparePair[{pair}]");
            if (!RegPath.Sub(pair.Reg).ExistsAsFile())
                throw new FileNotFoundException($"[{V2IndexFile}]中定义的 [{pair.Reg}]不存在");
            if (!Options.IgnoreNonExistFile && !XlsPath.Sub(pair.From).ExistsAsFile())
                throw new FileNotFoundException($"[{V2IndexFile}]中定义的 [{pair.From}]不存在");
        }
        logger?.Debug("[{0}] OK", V2IndexFile);
    }

    public static void CheckConvertPairs(IEnumerable<ConvertPair> pairs) => _ = new ConvertPairDict(pairs, "NA");

    /// <summary>For reg files that name their workbooks: writes the index that says so instead, and the reg files without the names.</summary>
    /// <param name="includeFile">Gets the list of workbooks, if it isn't blank.</param>
    public static void UpgradeFromRegV1ToV2(string regPath, string regV2Path, string indexFile, string? includeFile)
    {
        // Reads the workbook names before anything is written, and keeps Reg as a bare file name,
        // because ConvertorG joins it to the reg folder later.
        List<ConvertPair> pairs =
        [
            .. regPath.GetTopFiles().Select(static file => new ConvertPair
            {
                Reg = file.Name,
                From = BeanDef.Load(file.FullName).From?.Replace('\\', '/'),
            }),
        ];
        XMLUtils.WriteListToXML(pairs, indexFile);
        if (includeFile.Visible())
            XMLUtils.WriteListToXML(pairs.ConvertAll(static pair => new WorkInclude { File = pair.From }), includeFile);
        GenV2RegFile(regPath, regV2Path);
    }

    public static void GenV2RegFile(string regpath, string regV2Path)
    {
        foreach (var file in regpath.GetXMLFilesTopOnly())
        {
            // Only the first match goes, so later from attributes in the file stay. For instance,
            // from="a.xlsx" to="a.xml" keeps just to="a.xml".
            NamedWorkbook.Replace(file.ReadAllText(), "", count: 1).SaveToFile(regV2Path.Sub(file.ShortName()));
            Mini.Success(file.ShortName());
        }
    }

    /// <summary>
    /// Needs white space before from, so a longer attribute name that ends in from doesn't match;
    /// that white space is removed as well.
    /// </summary>
    [GeneratedRegex("\\sfrom=\"[^\"]*\"")]
    private static partial Regex NamedWorkbook { get; }

    /// <summary>
    /// Null makes ConvertorG take the reg files in the folder with the workbooks that they name. An
    /// index file that isn't there is only logged and leads to the same.
    /// </summary>
    private List<ConvertPair>? LoadPairs()
    {
        if (V2IndexFile is null)
        {
            log("V2版本的索引文件没有设置，因此会使用reg来生成XML文件。regV2目录如果存在会被忽略。");
            return null;
        }
        if (!V2IndexFile.ExistsAsFile())
        {
            log($"V2版本的索引文件 [{V2IndexFile}] 不存在，因此会使用reg来生成XML文件。regV2目录如果存在会被忽略。");
            return null;
        }
        log("V2版本的索引文件存在，因此会使用regV2来生成XML文件。reg目录如果存在会被忽略。");
        var pairs = ConvertPair.Load(V2IndexFile);
        // Missing workbooks stay in the list here, so the run fails when BeanLoader comes to one.
        if (!Options.IgnoreNonExistFile)
            return pairs;
        var missing = pairs.Where(pair => !XlsPath.Sub(pair.From ?? "").ExistsAsFile()).ToHashSet();
        if (missing.Count > 0)
            logWarning($"有{missing.Count}个文件不存在，忽略。\r\n{missing.Select(static pair => pair.From).JoinByCRLF()}");
        // ConvertorG doesn't see the pairs left out here, so a run that finishes also deletes
        // their remembered times.
        return [.. pairs.Where(pair => !missing.Contains(pair))];
    }
}
