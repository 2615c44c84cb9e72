/*
 * Matches replies to requests for the owner. Send puts an action into _SendList and hands its
 * frame to Post; Update takes what the link has received, and Match moves the answered action to
 * _EchoQueue, or has a push made for _PushQueue when no request fits. The owner fetches these with
 * Dequeue and DequeuePush, also after the connection has closed. Update also turns link failures
 * and timeouts into a close. The lists are not locked and rely on a single calling thread.
 */
using System.Diagnostics;
using System.Text;

namespace KXFrameWork.Scut;

/// <summary>
/// A connection to an action server, from its first request to its first failure. It works by itself; its owner sends, and in each
/// frame calls <see cref="Update"/> and takes what has come. Only its owner's thread may use it.
/// </summary>
public sealed partial class SocketConnect
{
    /// <summary>
    /// 24 × 60 × 60 × 1000 ms, the limit used when timeouts are switched off;
    /// GetSimpleTimeoutString shows it as ∞.
    /// </summary>
    private const int OneDay = 86_400_000;

    private static readonly IKXLogger _Logger = KXLogManager.GetLogger("GSOCK");
    private static readonly bool _LogUpperSend = KXRuntimeOptions.Has("Log_ScutSocketSend");
    /// <summary>
    /// Copies the registered names, if there are any, and then sets the fixed ones, which win over
    /// registered names with the same id.
    /// </summary>
    private static readonly Dictionary<int, string> names = new(Container.TryResolveNamed<Dictionary<int, string>>("ActionNameDict", warn: false) ?? [])
    {
        [1] = "心跳包", [3] = "RPC", [5] = "DevTest", [6] = "DevTestAuth", [7] = "PushDown", [9] = "PushUp",
    };

    /// <summary>
    /// Starts at -1, so that the first connection gets SeqId 0.
    /// </summary>
    private static int _NextSeqId = -1;

    private static readonly IKXLogger _TJLogger = KXLogManager.GetLogger("GSOCKTJ");
    private static readonly int[] _RotRanges = [50, 100, 200, 400, 600, 800];

    private readonly IActionClientContext _Context;
    private readonly IScutSocketOptionsDevOnly _SocketOpts;
    private readonly string _Host;
    private readonly int _RemotePort;
    private readonly Stopwatch life = new();

    /// <summary>The application, if something plays. It can be asked for only here, on the owner's thread.</summary>
    private readonly IKnowAppPaused? app = Solo<IKXApplication>.One?.Playing == true ? Solo<IKnowAppPaused>.One : null;

    /// <summary>Requests that wait for their replies.</summary>
    private readonly List<ActionExecInfo> _SendList = [];

    /// <summary>
    /// Requests that are over, by a reply or by a failure, until the owner dequeues them.
    /// </summary>
    private readonly Queue<ActionExecInfo> _EchoQueue = [];
    private readonly Queue<ActionExecInfo> _PushQueue = [];

    private readonly Traffic traffic = new();

    public SocketConnect(string host, int port, IActionClientContext context, IScutSocketOptionsDevOnly socketOpts)
    {
        // A non-blank setting named after the host, such as s1.txt for host S1, replaces the host
        // but not the port.
        if (KXRuntimeOptions.ReadOrDefault(host.ToLowerInvariant() + ".txt", null).NullIfInvisiable() is { } other)
        {
            _Logger.Warn("[{0}] 强制映射到 [{1}]", host, other);
            host = other;
        }
        (_Host, _RemotePort, _Context, _SocketOpts) = (host, port, context, socketOpts);
        if (socketOpts.SocketOptionsDesc.Visible())
            _Logger.Warn("本机使用特殊的Socket连接属性：{0}", socketOpts.SocketOptionsDesc);
        _Logger.Info("▲▲ Sock Created [{0}] S#{1}", RemoteHostPort, SeqId);
    }

    public int SeqId { get; } = Interlocked.Increment(ref _NextSeqId);
    public string RemoteHostPort => "{0}:{1}".f(_Host, _RemotePort);
    public bool Closed { get; private set; }
    /// <summary>Bytes, those of unfinished frames included.</summary>
    public ulong ReceivedBytes => traffic.RecvSize;

    public int CompletedActionCount => _EchoQueue.Count + _PushQueue.Count;
    /// <summary>
    /// Stays true after a close until the owner has taken the failed actions.
    /// </summary>
    public bool Busy => _SendList.Count + CompletedActionCount > 0;

    /// <summary>For encrypted frames.</summary>
    public TDES? Crypter { get; set; }

    /// <summary>
    /// The receive loop reads Crypter anew for each frame, so the key must be set before the first
    /// encrypted frame comes in.
    /// </summary>
    public string CryptKey
    {
        set => Crypter = TDES.Create(value);
    }

    public static string GetActionName(int actionId) => names.GetValueOrDefault(actionId) ?? "A{0}".f(actionId);

    /// <summary>Connects first, if need be. Whatever goes wrong comes back with the action.</summary>
    /// <param name="data">A whole frame, which the connection copies.</param>
    public void Send(in BufferFromPool data, ActionExecInfo execInfo)
    {
        Mini.ThrowIfTrue(Closed, "MW程序编写错误：SocketConnect被关闭后了不能调用Send()。");
        Mini.ThrowNullIf(data.Data is null, "上层程序编写错误：SocketConnect.Send(data不能为NULL)");
        var (action, timeout) = (execInfo.Action, CalcTimeOut(execInfo.Action));
        if (_LogUpperSend)
            _Logger.Debug("M{2:D3} > {4,-17} S{0}:{1} [{6,7}]. 限{7}",
                SeqId, _LocalPort, action.MsgId, action.ActionId, action.ShortTitle, action.Title, data.Size.ToMBKBB(), GetSimpleTimeoutString(timeout));
        // Without an entry here the action gets neither a timeout nor a failure, and a reply to it
        // would be taken for a push.
        if (!execInfo.IgnoreReturn)
            _SendList.Add(execInfo);
        Post(data, timeout, execInfo);
    }

    /// <summary>An action that is over, or null.</summary>
    public ActionExecInfo? Dequeue() => _EchoQueue.TryDequeue(out var one) ? one : null;

    /// <summary>Something that the server said unasked, or null.</summary>
    public ActionExecInfo? DequeuePush() => _PushQueue.TryDequeue(out var one) ? one : null;

    public void Update()
    {
        if (Closed)
            return;
        // Replies are matched before failure and timeouts are looked at, so a request whose reply
        // is already here does not count as unanswered. Match can close the connection, so Closed
        // is checked again at each step.
        while (!Closed && received.TryDequeue(out var reader))
            Match(reader);
        if (!Closed && failure is { } failed)
            CloseInnerIf(true, failed.Code, failed.Text, error: true);
        // One late request ends the connection, and the others that wait fail with it.
        if (!Closed && _SendList.Exists(HasTimedOut))
            CloseInnerIf(true, ErrorCode.TimedoutError, "接收出错:超时", error: true);
        if (!Closed)
            UpdateHeartbeat();
    }

    public int CalcTimeOut(GameAction action)
    {
        if (_SocketOpts.NoActionTimeOut)
            return OneDay;
        var timeout = action.TimeoutMS;
        // 0 and TIMEOUTMS_NOT_SET take the context's default, and nothing goes below the minimum:
        // were that 5000, an action asking for 3000 would get 5000.
        return Math.Max(GameAction.TIMTOUTMS_MIN, timeout is 0 or GameAction.TIMEOUTMS_NOT_SET ? _Context.DefaultActionTimeoutMS : timeout);
    }

    public string GetTimeoutSting(GameAction action) => GetSimpleTimeoutString(CalcTimeOut(action));

    /// <summary>
    /// The division drops the rest: 1500 gives 1S and 90000 gives 1M. One hour or more is shown as
    /// endless.
    /// </summary>
    public static string GetSimpleTimeoutString(int timeoutMS) => timeoutMS switch
    {
        < 1000 => "{0}ms".f(timeoutMS),
        < 60_000 => "{0}S".f(timeoutMS / 1000),
        < 3_600_000 => "{0}M".f(timeoutMS / 60_000),
        _ => "∞",
    };

    public string GetSendListInfo(string pre) => Describe(pre, _SendList);

    public string GetEchoQueueInfo(string pre, bool echo, bool push) => Describe(pre, [.. echo ? _EchoQueue : [], .. push ? _PushQueue : []]);

    private static string Describe(string pre, List<ActionExecInfo> list) =>
        list.Count == 0 ? "" : "{0}{1}个：[{2}]".f(pre, list.Count, string.Join(", ", list.Select(info => info.Action.ActionId)));

    /// <summary>
    /// MinValue marks a request whose frame the Send loop has not written yet, and such a request
    /// cannot time out here. With a limit of 8000, one sent 8 s ago is late.
    /// </summary>
    private bool HasTimedOut(ActionExecInfo info) =>
        info.SendTimeUTC != DateTime.MinValue && (DateTime.UtcNow - info.SendTimeUTC).TotalMilliseconds >= CalcTimeOut(info.Action);

    private void Match(NetReader reader)
    {
        var index = _SendList.FindIndex(info => info.Action.MsgId == reader.ClientMsgId);
        if (index < 0)
        {
            TakePush(reader);
            return;
        }
        var info = _SendList[index];
        if (info.Action.ActionId != reader.ActionId)
        {
            _Logger.Fatal("MW服务端编程错误。M{2:D3} execInfo.Action.ActionId[#{3}] != reader.ActionId[#{4}]，关闭当前连接。S#{0}:{1}",
                SeqId, _LocalPort, reader.ClientMsgId, info.Action.ActionId, reader.ActionId);
            reader.Dispose();
            // The request is still in _SendList, so FailAll gives it this error together with the
            // others.
            CloseInnerIf(true, ErrorCode.Client_FoundServerLogicError, "客户端编程错误：ActionID和MsgId不匹配", error: true);
            return;
        }
        _SendList.RemoveAt(index);
        info.Answer(reader);
        _EchoQueue.Enqueue(info);
    }

    private void TakePush(NetReader reader)
    {
        try
        {
            // A push has no request, so the action is created from the reader's ActionId, and the
            // receive time is used as send time. An id that makes the factory throw
            // ArgumentException closes the connection.
            var push = new ActionExecInfo(ActionFactory.Create(reader.ActionId, null, null, _Context, _SocketOpts, GameAction.TIMEOUTMS_NOT_SET)) { SendTimeUTC = reader.RecvTimeUTC };
            push.Answer(reader);
            _PushQueue.Enqueue(push);
        }
        catch (ArgumentException e)
        {
            _Logger.Error(e, "无法创建服务端发出的 A#{2:D3}..ම..S#{0}:{1}ඉ", SeqId, _LocalPort, reader.ActionId);
            reader.Dispose();
            CloseInnerIf(true, ErrorCode.ClientServerMismatch, "编程错误:服务端发出数据客户端不支持。", error: true);
        }
    }

    // What went over the wire, for logs.

    /// <param name="info">A line for everybody, not only for those who look for faults.</param>
    public void LogNetDebugInfo(bool info, string suf)
    {
        // life runs from the first Post to the close, so a connection that has sent nothing shows
        // no lifetime.
        var prefix = "{0} [{1}] S#{2}:{3}".f(life.Elapsed.FormatTimeSpanShort(), RemoteHostPort, SeqId, _LocalPort);
        if (traffic.RoundTrips is { Count: > 0 } samples)
        {
            var text = new StringBuilder();
            SimpleRangeCounter.DoWork(text, samples, _RotRanges, 5);
            Log(info, "{0} Sample [{1}] {2} 延时统计{3}", text, samples.Count, prefix, suf);
        }
        // A received frame counts when it is complete, but its bytes count as they arrive, so the
        // bytes can run ahead of the count.
        Log(info, "当前收发统计 收{0:n0}次 {1}, 发{2:n0}次 {3}. {4} {5}",
            traffic.RecvCount, traffic.RecvSize.ToMBKBB(), traffic.SendCount, traffic.SendSize.ToMBKBB(), prefix, suf);
    }

    /// <inheritdoc cref="LogNetDebugInfo"/>
    public static void LogNetDebugInfoAll(bool info) => Log(info, "总体收发统计 收{0:n0}次 {1}, 发{2:n0}次 {3}. ",
        Traffic.All.RecvCount, Traffic.All.RecvSize.ToMBKBB(), Traffic.All.SendCount, Traffic.All.SendSize.ToMBKBB());

    private static void Log(bool info, string format, params object?[] args)
    {
        if (info)
            _TJLogger.Info(format, args);
        else
            _TJLogger.Debug(format, args);
    }
}
