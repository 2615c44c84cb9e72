/*
 * Watches folders for task files and offers the steps to read, claim, write and delete them. Bind
 * the folders with CreateAndBind first, then call RunAsync, whose task lasts until SignalStop or
 * the first failure. Operations run through WrapOp, which turns an exception into the end of the
 * run through Clean_SetTaskToException. The lock on _TCS guards that end, _LockFileRW the file
 * work within this object, and _LockInvokeEvent lets one handler run at a time. Between programs
 * no lock helps, so there a rename decides who owns a file.
 */
namespace KXFrameWork.RoomService;

/// <summary>
/// Exchanges tasks with other programs through files in shared folders. Each file is for whoever is first: he reads a copy, does what
/// it says, and takes the file away. The first trouble ends the run.
/// </summary>
public sealed class DirRoomRW
{
    private const string Pattern = "*.bin";

    private static readonly IKXLogger _Logger = KXLogManager.GetLogger("DirRoomRW");

    /// <summary>
    /// Completed while its own lock is held, so continuations must run elsewhere and not inside
    /// that lock.
    /// </summary>
    private readonly TaskCompletionSource<bool> _TCS = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private readonly StartStopHelper _SSH = new();
    private readonly List<FileSystemWatcher> watchers = [];
    private readonly Lock _LockInvokeEvent = new(), _LockFileRW = new();
    /// <summary>
    /// With the counter it makes names that don't clash with those of other programs in the same
    /// folder.
    /// </summary>
    private readonly string _Guid = Guid.NewGuid().ToString("N") + "-";
    /// <summary>
    /// Volatile because IsDummy and RunAsync read it without the lock.
    /// </summary>
    private volatile bool _ReadingDisable;
    /// <summary>
    /// Interlocked.Increment returns the new value, so the first name ends in 0.
    /// </summary>
    private int _TempId = -1;

    public string Name => "DirRoomRW";
    public string Version => "V0.0.1";
    public string Desc => "监控特定目录寻找任务文件";

    /// <summary>The last failure.</summary>
    public string? Status { get; set; }

    /// <summary>Who uses it, for log lines.</summary>
    public string CurrentInterfaceType { get; set; } = "";

    /// <summary>Ends with the run.</summary>
    public Task<bool> MainTask => _TCS.Task;

    /// <summary>
    /// False before the run starts, too, unless monitoring has been switched off.
    /// </summary>
    public bool IsDummy => MainTask.IsCompleted || _ReadingDisable;

    /// <summary>Nobody looks at the folders meanwhile.</summary>
    public bool MonitorDisabled
    {
        get => _ReadingDisable;
        set
        {
            // Set before the watchers are switched, so RunAsync starts them in the state that was
            // chosen earlier.
            _ReadingDisable = value;
            lock (_TCS)
                WrapOp(() => "EnableRaisingEvents={0}".f(!value), () => EnableAll(!value));
        }
    }

    /// <summary>Looks for files in a folder, from the start of the run on.</summary>
    public void CreateAndBind(string path, Action<FileSystemEventArgs> handler)
    {
        // Fails right here when the folder doesn't exist, and that goes to the caller, as no run
        // is there to end.
        var watcher = new FileSystemWatcher(path, Pattern) { NotifyFilter = NotifyFilters.LastWrite | NotifyFilters.FileName };
        watcher.Changed += Handle;
        watcher.Created += Handle;
        // What is written beside and renamed is there at once.
        watcher.Renamed += Handle;
        watcher.Error += OnError;
        // RunAsync switches on what this list holds at that moment, so bind each folder before it.
        watchers.Add(watcher);

        void Handle(object sender, FileSystemEventArgs file)
        {
            // One lock serves all folders, so a slow handler holds up the others. One written file
            // can raise several events, so a handler must cope with seeing it again.
            lock (_LockInvokeEvent)
                WrapEventCall(file.ChangeType.ToString(), () => handler(file));
        }
    }

    public Task<bool> RunAsync()
    {
        _SSH.Start_ExceptionIfStarted("RunAsync不可重入");
        // Only changes from now on raise events; files that lie there already don't. If a folder
        // can't be watched, the task returned below has failed already.
        WrapOp(() => "EnableRaisingEvents=true", () => EnableAll(!_ReadingDisable));
        _Logger.Info("▼ {0} 开始运行。", CurrentInterfaceType);
        // Without a condition on the outcome, End runs after success and failure alike, even if
        // the task is over by now.
        MainTask.ContinueWith(End, TaskScheduler.Default);
        return MainTask;
    }

    public void SignalStop()
    {
        if (_SSH.Stop_ExceptionIfNotStarted("任务还没有启动。"))
            return;
        lock (_TCS)
        {
            // After a failure the watchers are disposed and the result is fixed, so nothing is
            // left to do.
            if (MainTask.IsCompleted)
                return;
            // Events stop before the task completes. If this fails, WrapOp has already made the
            // task fail, and the TrySetResult below changes nothing. WrapOp may take the lock on
            // _TCS again because the same thread holds it.
            WrapOp(() => "EnableRaisingEvents=false", () => EnableAll(false));
            _TCS.TrySetResult(true);
        }
    }

    /// <returns>False when somebody else was faster.</returns>
    public bool TakeOwnerThenDelete(string file)
    {
        // Stays in the same folder, so the move is a plain rename, which works for just one of
        // several programs.
        var taken = Path.Combine(Path.GetDirectoryName(file)!, _Guid + Interlocked.Increment(ref _TempId));
        if (!SafeMoveFile(file, taken))
        {
            _Logger.Debug("{0} STEP3失败 [抢夺任务] {1} > {2}", CurrentInterfaceType, file, taken);
            return false;
        }
        _Logger.Trace("{0} [{1}] > [{2}] OK", CurrentInterfaceType, file, taken);
        // The file is ours by now. If deleting fails, that is only logged, the renamed file stays
        // behind, and the answer is still true.
        DeleteTmpFile(taken);
        return true;
    }

    /// <summary>Others see the whole file, or none.</summary>
    public void WrapWriteFile(string file, object obj) => WrapOp(() => "写文件出错 {0}".f(file), () =>
    {
        // "a.bin" becomes "a.bin.", the id and a number. That doesn't match the pattern, so
        // watchers don't report the file while it is being written.
        var beside = file + "." + _Guid + Interlocked.Increment(ref _TempId);
        lock (_LockFileRW)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(beside, The<INJson>.One.ToJsonN(obj));
            // The rename shows the finished file under its real name and replaces an older one.
            File.Move(beside, file, overwrite: true);
        }
        _Logger.Debug("{0} 文件写完：{1}", CurrentInterfaceType, file);
    });

    /// <param name="useTmpFile">Read a copy. When the file is gone already, somebody else has it, and that is no trouble.</param>
    public T? WrapReadFile<T>(bool useTmpFile, string file)
    {
        // GetTempFileName creates an empty file. It stands outside the try, so its failure goes to
        // the caller and doesn't end the run.
        var source = useTmpFile ? Path.GetTempFileName() : file;
        try
        {
            lock (_LockFileRW)
            {
                if (useTmpFile && !TryCopy(file, source))
                {
                    _Logger.Trace("{0} STEP1失败 [副本读取] [{1}]，估计是被其他程序抢走了。", CurrentInterfaceType, file);
                    return default;
                }
                // Content that can't be parsed ends the run, as does a missing file when no copy
                // is used. The caller gets default in both cases and can tell trouble by MainTask.
                return The<INJson>.One.FromJsonN<T>(File.ReadAllText(source));
            }
        }
        catch (Exception e)
        {
            Clean_SetTaskToException("读文件出错 {0}".f(file), e);
            return default;
        }
        finally
        {
            // Runs on each way out, also when the copy failed, since the temporary file exists
            // from the start.
            if (useTmpFile)
                DeleteTmpFile(source);
        }
    }

    /// <summary>
    /// A file that is gone already is no failure for File.Delete, but one in use is, and that ends
    /// the run, unlike in DeleteTmpFile.
    /// </summary>
    public void WrapDeleteFile(string file) => WrapOp(() => "{0} 删除文件失败 {1}".f(CurrentInterfaceType, file), () => File.Delete(file));

    public void DeleteTmpFile(string file)
    {
        try
        {
            File.Delete(file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            _Logger.Warn("{0} 删除临时文件失败 [{1}] 。", CurrentInterfaceType, file);
        }
    }

    /// <returns>Whether it is there now.</returns>
    public bool SafeMoveFile(string source, string destination)
    {
        lock (_LockFileRW)
            try
            {
                // Doesn't overwrite: a source that is gone and a destination that exists both
                // throw an IOException, and so give false.
                File.Move(source, destination);
                return File.Exists(destination);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                return false;
            }
    }

    /// <summary>Handlers take care of their own failures. One that doesn't ends the run.</summary>
    public void WrapEventCall(string eventName, Action action) => WrapOp(() => "程序编写错误：Event处理代码需要自行捕获异常 :{0}".f(eventName), action);

    /// <summary>
    /// The complaint is a function, so its text is built only on failure. The exception doesn't
    /// reach the caller, who goes on as if the action were done.
    /// </summary>
    public void WrapOp(Func<string> complaint, Action action)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            Clean_SetTaskToException(complaint(), e);
        }
    }

    public void Clean_SetTaskToException(string message, Exception e)
    {
        lock (_TCS)
        {
            // The first failure wins: later ones, and those after a normal stop, change neither
            // Status nor the task.
            if (MainTask.IsCompleted)
                return;
            watchers.ForEach(static watcher => watcher.Dispose());
            Status = message;
            // The cause stays available as the inner exception.
            _TCS.TrySetException(new Exception(message, e));
        }
    }

    private static bool TryCopy(string file, string copy)
    {
        try
        {
            // The target exists already as an empty file, so it has to be overwritten.
            File.Copy(file, copy, overwrite: true);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>
    /// Stops at the first watcher that throws and leaves the rest as they were; with no watchers it
    /// does nothing.
    /// </summary>
    private void EnableAll(bool enable) => watchers.ForEach(watcher => watcher.EnableRaisingEvents = enable);

    /// <summary>
    /// Also comes when the watcher's buffer overflows. Events are lost then, so the run ends rather
    /// than miss tasks.
    /// </summary>
    private void OnError(object sender, ErrorEventArgs e) => Clean_SetTaskToException("FileSystemWatcher底层出现异常", e.GetException());

    private void End(Task<bool> run)
    {
        if (run.IsFaulted)
            _Logger.Fatal(run.Exception, "▲ {0} 异常结束", CurrentInterfaceType);
        else
            _Logger.Info("▲ {0} 正常结束。Status=[{1}]", CurrentInterfaceType, run.Status);
        // After a normal stop this is where the watchers are released. After a failure they are
        // disposed already, and a second Dispose does nothing.
        watchers.ForEach(static watcher => watcher.Dispose());
    }
}
