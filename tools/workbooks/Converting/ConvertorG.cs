/*
 * Runs a batch of conversions from reg files to XML and keeps the figures that can be shown
 * meanwhile. Convert takes the only slot, resets the figures and lets ConvertAll pass each pair to
 * ForEachInner, in a plain loop or through Parallel.ForEach; BeanLoader does the work itself. A
 * run that fails or is cancelled comes back as a ReturnType, with the failure in TheException,
 * while ConvertSingleFile takes no slot and throws to its caller. As several files may run at
 * once, the file counts change under one lock and the log counts through Interlocked.
 */
using System.Diagnostics;
using System.Globalization;
using MLib.Files;

namespace KXFrameWork.XLS2XML;

/// <summary>Converts many reg files, several at once. One run at a time; its figures stay until the next.</summary>
public sealed class ConvertorG : IDisposable
{
    /// <summary>
    /// How a run ended, returned instead of thrown. NORMAL only means that the list was worked
    /// through: with StopAllOnSingleFileException off, FaultFileCount may still be above 0.
    /// </summary>
    public enum ReturnType
    {
        BUSY = 0,
        CANCELED = 1,
        EXCEPTION = 2,
        NORMAL = 3,
    }

    public const string Ver = "SkipSheet";

    /// <summary>In a hot-fix workbook, gives a member back its usual value.</summary>
    public const string ClearTag = "▲";

    private readonly Lock counting = new();
    private readonly SemaphoreSlim running = new(1);
    private readonly ConvertOptions options;
    private readonly Action<string> log;
    private readonly Action<string> warning;
    private readonly Action<Exception> logException;
    private Action? dirty;
    /// <summary>
    /// Stays -1 until MaxDegreeOfParallelism is set, and ParallelOptions takes -1 as no limit.
    /// Setting the property to -1 stores the processor count instead, so the two cases differ.
    /// </summary>
    private int parallelism = -1;
    private int errors;
    private int warnings;

    public ConvertorG(ConvertOptions options, Action<string> log, Action<string> warning, Action<Exception> logException)
    {
        ArgumentNullException.ThrowIfNull(log);
        ArgumentNullException.ThrowIfNull(warning);
        ArgumentNullException.ThrowIfNull(logException);
        this.options = options;
        this.log = log;
        // Inside the lambda, warning is the constructor's parameter, not the field being set.
        // Whatever goes through the field is counted, from any thread.
        this.warning = text =>
        {
            Interlocked.Increment(ref warnings);
            warning(text);
        };
        this.logException = e =>
        {
            Interlocked.Increment(ref errors);
            logException(e);
        };
    }

    /// <summary>From 0 to 1.</summary>
    public float Progress { get; private set => Change(ref field, value); }

    /// <summary>The progress of the file which reported last.</summary>
    public float SubProgress { get; private set => Change(ref field, value); }
    public string CurrentStatus { get; private set => Change(ref field, value); } = "";
    public string SubCurrentStatus { get; private set => Change(ref field, value); } = "";

    public int SuccessFileCount { get; private set; }
    public int SkippedFileCount { get; private set; }
    public int FaultFileCount { get; private set; }
    public int ErrorLogCount => errors;
    public int WarningLogCount => warnings;

    /// <summary>A file that fails ends the run; otherwise it is counted and the others go on.</summary>
    public bool StopAllOnSingleFileException { get; set; } = true;

    /// <summary>What ended the run.</summary>
    public Exception? TheException { get; private set; }

    /// <summary>Setting -1 means one for each processor.</summary>
    public int MaxDegreeOfParallelism
    {
        get => parallelism;
        set => parallelism = value == -1 ? Environment.ProcessorCount : value;
    }

    public static BuildInfo About() => typeof(ConvertorG).CurrentAssemblyInfo();

    public ReturnType Convert(string regPath, string xlsPath, string xmlPath, bool force, CancellationToken token) =>
        Convert(regPath, xlsPath, xmlPath, force, token, null, null, null);

    /// <param name="onDirty">Hears of each change in progress, from any thread.</param>
    /// <param name="onCompleted">Gets the number of files that were written and that failed.</param>
    /// <param name="pairs">What to convert; else all that is in the folder of reg files.</param>
    public ReturnType Convert(
        string regPath, string xlsPath, string xmlPath, bool force, CancellationToken token,
        Action? onDirty, Action<int, int>? onCompleted, List<ConvertPair>? pairs)
    {
        (regPath, xlsPath, xmlPath) = (regPath.FullPathG(), xlsPath.FullPathG(), xmlPath.FullPathG());
        log("KXFrameWork.XLS2XML.Convert 开始 [{0}] 执行...".EatWithTID(
            parallelism == 1 ? "单线程" : string.Create(CultureInfo.InvariantCulture, $"{parallelism}并发")));
        // The zero timeout refuses a second run at once rather than queueing it. This return comes
        // before the try, so it doesn't release a slot that it never got.
        if (!running.Wait(0, CancellationToken.None))
        {
            warning("有任务正在运行");
            return ReturnType.BUSY;
        }
        try
        {
            // Comes after the slot is taken; otherwise a refused call would wipe the figures of
            // the run in progress.
            Reset(onDirty);
            var parallel = new ParallelLevelDetector();
            var time = Stopwatch.StartNew();
            var result = Run();
            // Run has put the outcome in CurrentStatus and the figures are appended to it, so this
            // must follow Run and precede the last log line.
            CurrentStatus += GetFinalStatus(parallel.MaxParallel, time.Elapsed);
            onCompleted?.Invoke(SuccessFileCount, FaultFileCount);
            return result;

            ReturnType Run()
            {
                try
                {
                    ConvertAll(Pairs(regPath, pairs), new(regPath, xlsPath, xmlPath, force, token, parallel));
                    CurrentStatus = "✓任务正常结束，";
                    return ReturnType.NORMAL;
                }
                catch (OperationCanceledException) when (token.IsCancellationRequested)
                {
                    // Reached only if this run's token was cancelled; any other
                    // OperationCanceledException counts as a failure below.
                    CurrentStatus = "✓任务被取消，";
                    return ReturnType.CANCELED;
                }
                catch (Exception e)
                {
                    CurrentStatus = "×××任务异常结束×××，请看日志。";
                    TheException = e;
                    logException(e);
                    return ReturnType.EXCEPTION;
                }
            }
        }
        finally
        {
            running.Release();
            log($"regPath [{regPath}]");
            log($"xlsPath [{xlsPath}]");
            log($"xmlPath [{xmlPath}]");
            log("KXFrameWork.XLS2XML.Convert 结束运行。{0}".EatWithTID(CurrentStatus));
        }
    }

    /// <summary>True when the file was written; false when it was up to date.</summary>
    /// <param name="xlsFile">The workbook, if it isn't the one that the reg file names.</param>
    /// <param name="xmlFile">Not asked: the file is named after the workbook.</param>
    public bool ConvertSingleFile(
        string? xlsFile, string? xmlFile, string regFile, string xlsPath, string xmlPath, bool force = true,
        HashSet<string>? debugFiles = null) =>
        BeanLoader.Convert(
            options, xlsFile, regFile, xlsPath.FullPathG(), xmlPath.FullPathG(), force, debugFiles,
            (prefix, message) => warning($"{prefix} : {message}"),
            (prefix, message) => log($"{prefix} : {message}"),
            (progress, text) => (SubProgress, SubCurrentStatus) = (progress, text));

    /// <summary>Lists in the log what each reg file is converted from.</summary>
    public void EnumDependenciesV0(string regPath, string xlsPath)
    {
        foreach (var regFile in regPath.GetXMLFilesTopOnly())
        {
            log(regFile);
            foreach (var dependency in BeanLoader.GetDependenciesV0(regFile, xlsPath).Where(file => file != regFile))
                log("\t" + dependency);
        }
    }

    public void Dispose() => running.Dispose();

    /// <summary>
    /// Joins the reg folder to each given name and stores the result in the caller's own objects,
    /// so a list that was used once no longer holds the names as given. An empty list converts
    /// nothing; only null means the whole folder.
    /// </summary>
    private static List<ConvertPair> Pairs(string regPath, List<ConvertPair>? pairs)
    {
        foreach (var pair in pairs ?? [])
            pair.Reg = regPath.Sub(pair.Reg!);
        return pairs ?? [.. regPath.GetXMLFilesTopOnly().Select(static file => new ConvertPair { Reg = file })];
    }

    private void ConvertAll(List<ConvertPair> pairs, Job job)
    {
        Mini.ThrowExceptionIfDirNotExist(job.RegPath);
        Mini.ThrowExceptionIfDirNotExist(job.XlsPath);
        Mini.ThrowExceptionIfDirNotExist(job.XmlPath);
        if (options.NoThreadExtention || parallelism == 1)
        {
            foreach (var pair in pairs)
            {
                job.Token.ThrowIfCancellationRequested();
                ForEachInner(pair, job, pairs.Count);
            }
        }
        else
        {
            var limits = new ParallelOptions { MaxDegreeOfParallelism = parallelism, CancellationToken = job.Token };
            // Blocks until the files that were started are done. A file's exception arrives
            // wrapped in an AggregateException here but bare from the loop above, so TheException
            // can be either.
            Parallel.ForEach(pairs, limits, pair => ForEachInner(pair, job, pairs.Count));
        }
        // Reached only if nothing was thrown: a run cut short hasn't gathered all names and would
        // delete times that are still needed. Skipped files add their names too, but a run over a
        // few pairs forgets the times of the rest.
        var rubbish = BeanLoader.GetDebugPath(job.XmlPath).GetTopFiles().Where(file => !job.DebugFiles.Contains(file.Name)).ToList();
        foreach (var file in rubbish)
            file.Delete();
        if (rubbish.Count > 0)
            log("删除Debug目录下的 [{0}] 个垃圾文件。".EatWithTID(rubbish.Count));
    }

    private void ForEachInner(ConvertPair pair, Job job, int count)
    {
        using var _ = job.Parallel.NewExec;
        CurrentStatus = job.RegPath.GetRelativePath(pair.Reg!);
        // Stays null if the conversion throws, which Count takes as a failure.
        bool? written = null;
        try
        {
            written = ConvertSingleFile(pair.From, pair.To, pair.Reg!, job.XlsPath, job.XmlPath, job.Force, job.DebugFiles);
        }
        catch (Exception e) when (!StopAllOnSingleFileException)
        {
            // The filter lets the exception pass when one failure is to end the run. Run logs it
            // then, so it is logged once either way.
            logException(e);
        }
        finally
        {
            Count(written, count);
        }
    }

    private void Count(bool? written, int count)
    {
        lock (counting)
        {
            if (written is null)
                FaultFileCount++;
            else if (written.Value)
                SuccessFileCount++;
            else
                SkippedFileCount++;
            // With 8 files, of which 2 were written, 1 skipped and 1 failed, this gives 4 / 8 =
            // 0.5. The setter calls the listener while the lock is held, so a slow listener holds
            // up the other files here.
            Progress = (SkippedFileCount + SuccessFileCount + FaultFileCount) / (float)count;
        }
    }

    private void Reset(Action? onDirty)
    {
        // Set first, so that the new listener hears of the resets below.
        dirty = onDirty;
        SuccessFileCount = SkippedFileCount = FaultFileCount = errors = warnings = 0;
        TheException = null;
        Progress = 0;
        CurrentStatus = "正在初始化";
        SubCurrentStatus = "没有文件开始转换";
    }

    private void Change<T>(ref T field, T value)
    {
        field = value;
        dirty?.Invoke();
    }

    /// <summary>
    /// Leaves out what is 0: with 3 written, 1 skipped and none failed it begins "总共 [4]
    /// 个：成功[3]个，跳过[ 1 ]个，", and the highest parallelism and the time close it.
    /// </summary>
    private string GetFinalStatus(int maxParallel, TimeSpan elapsed) => string.Concat(
        $"总共 [{SuccessFileCount + SkippedFileCount + FaultFileCount}] 个：",
        SuccessFileCount == 0 ? "" : $"成功[{SuccessFileCount}]个，",
        SkippedFileCount == 0 ? "" : $"跳过[ {SkippedFileCount} ]个，",
        FaultFileCount == 0 ? "" : $"失败[ {FaultFileCount}] 个，")
        + (warnings == 0 ? "" : $"警告信息[ {warnings}]条，")
        + (errors == 0 ? "" : $"错误信息[ {errors} ]条，")
        + $"最大并发[{maxParallel}]，总共耗时[ {elapsed.FormatTimeSpanShort()} ]。";

    /// <param name="DebugFiles">The names of all files that remember times; see <see cref="BeanLoader"/>.</param>
    private sealed record Job(
        string RegPath, string XlsPath, string XmlPath, bool Force, CancellationToken Token, ParallelLevelDetector Parallel)
    {
        /// <summary>
        /// Compared with regard to case, which works because BeanLoader puts these names in lower
        /// case both when it reports them and when it writes the files.
        /// </summary>
        public HashSet<string> DebugFiles { get; } = [];
    }
}
