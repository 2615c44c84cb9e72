/*
 * Plays the application for a client under test: notices from the client become lines in Events,
 * and the settable delegates decide what it gets back. Passing retry properties switches retrying
 * on in the base class.
 */
namespace Rpc.Tests.Client;

internal sealed class TestContext(RpcCliAdapterSimpleRetryProps? retry = null) : DummyRpcClientContext(retry is not null, retry)
{
    public List<string> Events { get; } = [];
    public Func<CallInfo, (bool, object?, Dictionary<string, object?>?)> OnError { get; set; } = static _ => default;
    public Action OnExtras { get; set; } = static () => { };
    public Func<Task<bool>> OnAsked { get; set; } = static () => Task.FromResult(false);

    public override (bool, bool Substitute, object? Value, Dictionary<string, object?>? Extras) DefaultOnCallError(
        IRpcClient rpcClient, int conSeq, CallInfo callInfo)
    {
        var (substitute, value, extras) = OnError(callInfo);
        return (false, substitute, value, extras);
    }

    public override void OnExtraReturn(CallInfo ci, Dictionary<string, object?> extras)
    {
        // The event is noted before the hook runs, so the hook already finds it in Events.
        Events.Add(string.Join(' ', extras));
        OnExtras();
    }

    public override void OnConnectionBroken(string? msg) => Events.Add("broken " + msg);

    public override Task<bool> NeedReconnectAsync(string? msg)
    {
        Events.Add("asked " + msg);
        // The default answer is false, which ends the reconnecting.
        return OnAsked();
    }
}
