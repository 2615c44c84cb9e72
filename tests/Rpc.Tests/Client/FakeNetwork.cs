/*
 * Stands in for the network and the server, so that tests decide when a link connects, answers or
 * breaks. The client asks FakeNetwork to create a FakeLink, connects it and hands it calls, which
 * the link queues as Sent objects with their callbacks. The test waits on Calls, takes a call with
 * NextCall and ends it with Succeed or Fail, or breaks the link and thereby fails what is still
 * queued. TestContext is the application's side: it writes the client's notices into Events and
 * lets a test choose the replies.
 */
using KXFrameWork.Rpc.Impl;

namespace Rpc.Tests.Client;

internal sealed class FakeNetwork : ClientAdapter.IRpcClientSimpleFactory
{
    public List<FakeLink> Links { get; } = [];
    /// <summary>
    /// The newest link, so its value changes when the client reconnects; it throws before the first
    /// link is made.
    /// </summary>
    public FakeLink Link => Links[^1];

    /// <summary>Counts the calls that arrived.</summary>
    public SemaphoreSlim Calls { get; } = new(0);

    /// <summary>
    /// Runs for each connection attempt. The default accepts; tests replace it to refuse, to throw
    /// or to keep the attempt open.
    /// </summary>
    public Func<FakeLink, Task<(bool Ok, string? Error)>> OnConnect { get; set; } = static _ => Task.FromResult((true, (string?)null));

    public string Protocol => "fake";
    public string? ParseUrl(object? arg) => arg as string;

    public ClientAdapter.IRpcClientSimple Create(string key, IRpcService service, object? arg)
    {
        // Noted before anything is connected, so Links counts refused attempts as well.
        Links.Add(new(key, arg, this));
        return Link;
    }

    public void Refuse() => OnConnect = static _ => Task.FromResult((false, (string?)"refused"));

    /// <summary>The next call that arrives.</summary>
    public async Task<FakeLink.Sent> NextCall()
    {
        Assert.True(await Calls.WaitAsync(TimeSpan.FromSeconds(30)), "no call came");
        // Looks up Link after the wait, since the call may have come in on a link made meanwhile.
        return Link.Next();
    }
}

/// <summary>A link whose other end is the test.</summary>
internal sealed class FakeLink(string key, object? arg, FakeNetwork network) : ClientAdapter.IRpcClientSimple
{
    private readonly object syncObj = new();
    private readonly Queue<Sent> sent = [];
    private Action<ClientAdapter.IRpcClientSimple, string?>? onBroken;

    public string Key => key;
    public object? Arg => arg;
    public string? End { get; private set; }
    public List<string> Aborts { get; } = [];

    public string Protocol => "fake";
    public bool IsDestroyed => End is not null;
    public string UrlDbgOnly => "fake";
    public int Seq => 0;

    public Task<(bool Ok, string? Error)> ConnectAsync(Action<ClientAdapter.IRpcClientSimple, string?> onConnectionBroken)
    {
        // Stored first, so that OnConnect could already break the link.
        onBroken = onConnectionBroken;
        return network.OnConnect(this);
    }

    public void Call(
        CallInfo ciDebugOnly, KXPooledMemStream input, bool disposeMSAfterUse, ClientAdapter.RpcSimpleCallback callBack,
        ClientAdapter.RpcSimpleErrorCallback errorCallback)
    {
        var one = new Sent(ciDebugOnly, callBack, errorCallback);
        // With this flag the link owns the stream and has to dispose it. The content isn't needed,
        // as tests look at the CallInfo.
        if (disposeMSAfterUse)
            input.Dispose();
        // A destroyed link fails the call at once instead of queueing it, and yet the call is
        // counted in Calls.
        if (IsDestroyed)
            one.Error(ErrorCode.NotConnected, null, default);
        else
            lock (syncObj)
                sent.Enqueue(one);
        // Comes after the queueing, so whoever is woken finds the call in the queue.
        network.Calls.Release();
    }

    /// <summary>The oldest call without an answer.</summary>
    public Sent Next()
    {
        lock (syncObj)
            return sent.Dequeue();
    }

    public Sent? TryNext()
    {
        lock (syncObj)
            return sent.TryDequeue(out var one) ? one : null;
    }

    /// <summary>
    /// The first reason stays; later ones are ignored. End also serves as the mark for IsDestroyed.
    /// </summary>
    public void Destroy(string reason) => End ??= reason;

    public void AbortFromLowest(string reason)
    {
        Aborts.Add(reason);
        Break(reason);
    }

    /// <summary>As when the network is gone.</summary>
    public void Break(string reason)
    {
        Sent[] all;
        lock (syncObj)
        {
            // Takes the calls out under the lock but runs their callbacks outside it. A call that
            // is sent again from such a callback is therefore not caught up in this break.
            all = [.. sent];
            sent.Clear();
        }
        foreach (var one in all)
            one.Error(ErrorCode.NotConnected, reason, default);
        // The calls fail before the client hears of the break. The link isn't marked as destroyed
        // here; that is left to the client. Before ConnectAsync there is nobody to tell.
        onBroken?.Invoke(this, reason);
    }

    public sealed record Sent(CallInfo Info, ClientAdapter.RpcSimpleCallback Reply, ClientAdapter.RpcSimpleErrorCallback Error)
    {
        public void Succeed(object? result = null, Dictionary<string, object?>? extras = null) =>
            Reply(result is null ? default : DirectProtoBufTools.Serialize(result), Pack(extras));

        /// <summary>
        /// isAnswer sets this apart from the errors in Break: it says that the server itself has
        /// spoken.
        /// </summary>
        public void Fail(ErrorCode code, string? text = null, Dictionary<string, object?>? extras = null) => Error(code, text, Pack(extras), isAnswer: true);

        private static byte[] Pack(Dictionary<string, object?>? extras) =>
            extras is null ? [] : DirectProtoBufTools.SerWithTypesAsBFP(extras, "test").ToArrayAndDispose();
    }
}

internal sealed class TestContext(RpcCliAdapterSimpleRetryProps? retry = null) : DummyRpcClientContext(retry is not null, retry)
{
    public List<string> Events { get; } = [];
    public Func<CallInfo, (bool, object?, Dictionary<string, object?>?)> OnError { get; set; } = static _ => default;
    public Action OnExtras { get; set; } = static () => { };
    public Func<Task<bool>> OnAsked { get; set; } = static () => Task.FromResult(false);

    public override (bool, bool Substitute, object? Value, Dictionary<string, object?>? Extras) DefaultOnCallError(
        IRpcClient rpcClient, int conSeq, CallInfo callInfo)
    {
        // The test's OnError supplies the substitute, its value and the extras; by default there
        // is no substitute.
        var (substitute, value, extras) = OnError(callInfo);
        return (false, substitute, value, extras);
    }

    public override void OnExtraReturn(CallInfo ci, Dictionary<string, object?> extras)
    {
        // Pairs are written as .NET prints them, so a key a with the value 1 becomes "[a, 1]".
        Events.Add(string.Join(' ', extras));
        OnExtras();
    }

    public override void OnConnectionBroken(string? msg) => Events.Add("broken " + msg);

    public override Task<bool> NeedReconnectAsync(string? msg)
    {
        Events.Add("asked " + msg);
        return OnAsked();
    }
}
