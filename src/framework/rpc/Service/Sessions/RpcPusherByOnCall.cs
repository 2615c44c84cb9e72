namespace KXFrameWork.Rpc;

/// <summary>Pushes to a receiver in the same process.</summary>
public sealed class RpcPusherByOnCall(ICanOnCall oncall) : IRpcPusher
{
    public async Task NotifyAsync(object? protocolState, CallInfoComplexVoid ci, ReadOnlyMemory<object?> extraMembers)
    {
        var answer = await oncall.OnCall(ci, extraMembers).ConfigureAwait(false);
        answer.Result.Return();
        answer.Extras.Return();
    }
}
