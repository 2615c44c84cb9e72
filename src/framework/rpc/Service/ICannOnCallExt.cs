using KXFrameWork.Rpc.Impl;

namespace KXFrameWork.Rpc;

public static class ICannOnCallExt
{
    /// <summary>Packs a call and runs it here.</summary>
    /// <param name="extraMembers">Travel with the call.</param>
    public static ValueTask<PackedAnswer> OnCall(
        this ICanOnCall canOnCall, CallInfoComplexVoid ci, ReadOnlyMemory<object?> extraMembers)
    {
        using var call = Utils.Serialize(ci, extraMembers.Span);
        return canOnCall.OnCallAsync(call.ToMemory());
    }

    /// <summary>Runs a packed call and packs the answer, for transports.</summary>
    /// <param name="members">For the service, beside what the call brings.</param>
    public static async Task<(byte[] Reply, string? Method)> OnCallPackedWithError(
        this ICanOnCall canOnCall, ReadOnlyMemory<byte> data, params object?[] members)
    {
        var answer = await canOnCall.OnCallAsync(data, extraMembers: members).ConfigureAwait(false);
        return Utils.PackServerReturnBytes(answer.Result, answer.Extras, answer.Code, answer.Text, answer.Runner?.MethodSimpleName);
    }

    public static IRpcPusher ToPusher(this ICanOnCall canOnCall) => new RpcPusherByOnCall(canOnCall);
}
