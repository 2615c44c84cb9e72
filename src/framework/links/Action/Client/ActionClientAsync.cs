/*
 * Lets any thread await requests, while one background loop does the work on the client. The task
 * methods wrap each request in a closure through Ask and put it into _CommondQueue; Run wakes up,
 * and Step executes the closures and then calls Update, whose callbacks complete the tasks.
 * DestroyAsync goes through the same queue, so requests queued earlier are sent before it. Once
 * the client is destroyed, the loop closes the queue, cancels what is left and ends.
 */
namespace KXFrameWork.Scut;

/// <summary>
/// A client for any thread. Each request is a task, which always ends: with the result, or with an <see cref="ActionAsyncException"/>.
/// </summary>
public interface IActionClientAsync : IActionClient
{
    Task<Dictionary<object, object?>> SendInActionQueueAsync(int actionId, ActionParam? actionParam, int timeout, bool bShowLoading);
    Task<Dictionary<object, object?>> SendExAsync(int actionId, ActionParam? actionParam, int timeout, bool bShowLoading);
    Task<TR?> CallExAsync<T, TR>(T? input, string? method, int timeout, bool bShowLoading);
    Task<TR?> CallExInQueueAsync<T, TR>(T? input, string? method, int timeout, bool bShowLoading);

    /// <summary>Ends when nothing of the client runs any more.</summary>
    Task DestroyAsync(bool noCallback);
}

public sealed class ActionClientAsync : ActionClient, IActionClientAsync
{
    /// <summary>Between two looks at what has come, in milliseconds.</summary>
    private const int UpdateInterval = 30;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("AClient");

    private readonly SwitchQueue<Action> _CommondQueue = new();
    /// <summary>
    /// Completes when the loop has ended, which is what DestroyAsync hands out.
    /// </summary>
    private readonly Task _MainTask;

    /// <summary>
    /// The loop starts only after the base constructor has finished, so it finds the client's
    /// properties set. Run must not use _MainTask, which may not be assigned yet when it begins.
    /// </summary>
    public ActionClientAsync(string url, IActionClientContext context, IActionClientDefaultErrorHandler ui, IScutSocketOptionsDevOnly socketOpts)
        : base(url, context, ui, socketOpts, updatesItself: true) => _MainTask = Task.Run(Run);

    /// <summary>
    /// The four request methods differ in two choices: Create or Call makes the action, and SendNow
    /// or Enqueue sends it.
    /// </summary>
    public Task<Dictionary<object, object?>> SendInActionQueueAsync(int actionId, ActionParam? actionParam, int timeout, bool bShowLoading) =>
        Ask<Dictionary<object, object?>>((done, fail) => Create(actionId, done, fail, timeout), action => Enqueue(action, actionParam, bShowLoading));

    public Task<Dictionary<object, object?>> SendExAsync(int actionId, ActionParam? actionParam, int timeout, bool bShowLoading) =>
        Ask<Dictionary<object, object?>>((done, fail) => Create(actionId, done, fail, timeout), action => SendNow(action, actionParam));

    public Task<TR?> CallExAsync<T, TR>(T? input, string? method, int timeout, bool bShowLoading) =>
        Ask<TR?>((done, fail) => Call(input, done, fail, method, timeout), action => SendNow(action, null));

    public Task<TR?> CallExInQueueAsync<T, TR>(T? input, string? method, int timeout, bool bShowLoading) =>
        Ask<TR?>((done, fail) => Call(input, done, fail, method, timeout), action => Enqueue(action, null, bShowLoading));

    public Task DestroyAsync(bool noCallback)
    {
        _CommondQueue.Enqueue(() =>
        {
            // The test makes repeated calls harmless: a later one changes nothing and waits for
            // the same task.
            if (!IsDestroyed)
                Destroy("应用主动Destroy", noCallback);
        }, false);
        return _MainTask;
    }

    /// <summary>
    /// make gets the two callbacks that complete the task and builds the action around them; send
    /// passes it on. Both run later on the loop, not on the caller's thread.
    /// </summary>
    private Task<T> Ask<T>(Func<Action<T>, Action<ErrorCode, string>, GameAction> make, Action<GameAction> send)
    {
        // Without this option the code after a caller's await could run inside Step and hold up
        // the loop and every other request.
        var result = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        // The queue refuses commands once it is disposed, and the caller then gets a task that has
        // already failed.
        return _CommondQueue.Enqueue(Send, false) ? result.Task : CanceledTask<T>.One;

        void Send()
        {
            // Tested again on the loop, since the client may have been destroyed while the request
            // waited in the queue.
            if (IsDestroyed)
            {
                Cancel();
                return;
            }
            try
            {
                var action = make(value => result.TrySetResult(value), Fail);
                // Dropped without a word.
                action.Ended = Cancel;
                send(action);
            }
            catch (Exception e)
            {
                // The caller gets only the code and a fixed text; the exception itself, such as
                // one for a malformed URL, is found in the log.
                logger.Error(e, "CallEx执行异常");
                Fail(ErrorCode.ClientException, "CallEx执行异常");
            }
        }

        void Cancel() => Fail(ErrorCode.UserCanceled, Canceled);

        // An action can report its end more than once, for example a result and then Ended. With
        // the Try methods the first outcome stands and later ones are ignored.
        void Fail(ErrorCode code, string text) => result.TrySetException(new ActionAsyncException(code, text));
    }

    private async Task Run()
    {
        while (!IsDestroyed)
        {
            // A new command wakes the loop at once; otherwise it looks for replies after 30 ms. A
            // reply can therefore wait about that long before its task completes.
            await Task.WhenAny(_CommondQueue.EnqueueEvent!.WaitAsync(), Task.Delay(UpdateInterval)).ConfigureAwait(false);
            Step();
        }
        // What comes from now on is refused at once.
        _CommondQueue.Dispose();
        // Commands that slipped in between the last Step and Dispose are still run. They find the
        // client destroyed and cancel, so their tasks don't stay open forever.
        Step();
        logger.Trace("MainTask Exits.");
    }

    private void Step()
    {
        try
        {
            // Switch has to come before the reading, as it brings over what other threads have
            // enqueued.
            _CommondQueue.Switch();
            while (!_CommondQueue.Empty())
                _CommondQueue.Dequeue()();
            Update();
        }
        catch (Exception e)
        {
            // Caught here so that the loop lives on; if it ended, open requests would never
            // complete.
            logger.Fatal(e, "Merrow编程错误，ActionClientAsync主任务出现未处理的异常。");
        }
    }

    /// <summary>The answer to every request to a client that has ended.</summary>
    private static class CanceledTask<T>
    {
        /// <summary>
        /// One failed task for each result type, shared by all refused callers.
        /// </summary>
        public static readonly Task<T> One = Task.FromException<T>(new ActionAsyncException(ErrorCode.UserCanceled, Canceled));
    }
}

/// <summary>The end of a call, for those who look in each frame whether it is there.</summary>
public sealed class CallExYieldInstruction<T>
{
    private Action? _SuccessCallback;

    public bool Completed { get; private set; }
    public ErrorCode ErrorCode { get; private set; }
    public string ErrorMsg { get; private set; } = "";
    public T? Result { get; private set; }

    public bool Success
    {
        get
        {
            // Ask for Completed first: reading Success too early throws.
            Mini.ThrowIfFalse(Completed, "CallExYieldInstruction还未完成");
            return ErrorCode == ErrorCode.Success;
        }
    }

    public void SetCallback(Action? callback) => _SuccessCallback = callback;

    public void OnCompleted(T? ret)
    {
        (ErrorCode, Result, Completed) = (ErrorCode.Success, ret, true);
        // Runs last, so the callback already sees Completed and Result.
        _SuccessCallback?.Invoke();
    }

    /// <summary>
    /// Result keeps its default value, so look at Success before using it.
    /// </summary>
    public void OnError(ErrorCode ec, string error) => (ErrorCode, ErrorMsg, Completed) = (ec, error, true);
}

/// <summary>Why an awaited request has no result.</summary>
public sealed class ActionAsyncException(ErrorCode errorCode, string errorInfo) : Exception($"{errorCode}:{errorInfo}")
{
    public ErrorCode ErrorCode => errorCode;
    public string ErrorInfo => errorInfo;
}
