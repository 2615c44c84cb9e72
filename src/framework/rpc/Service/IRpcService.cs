using KXFrameWork.Rpc.Impl;

namespace KXFrameWork.Rpc;

/// <summary>Runs the calls that come from the other side of a connection.</summary>
public interface IRpcService
{
    IRpcContext? Context { get; }
}

/// <summary>A server's side of a connection.</summary>
public interface IRpcServerContext
{
    /// <summary>For lines of logs.</summary>
    string? RemoteIpDbgOnly { get; }
}

public static class RpcServiceConfig
{
    /// <summary>Calls of those who haven't logged in are errors in the log. Otherwise they are mentioned.</summary>
    public static bool NeedAuthErrorOrDebug { get; set; } = KXRuntimeOptions.Has("Log_RpcServiceNeedAuthAsError", false);

    /// <summary>Results travel as the other serializer writes them, if the program has bound one.</summary>
    public static bool SerializeUseOrgPBLib { get; set; }

    /// <summary>Lets calls of any queue in.</summary>
    public static bool DisableQueueIdCheckInServer { get; set; }
}

/// <summary>How a call ended here. A method without a result has none; others have one, which may be null.</summary>
public readonly record struct CallAnswer(
    KXNullable<object> Result, Dictionary<string, object?>? Extras, ErrorCode Code, string? Text, ITolvarServiceRunner? Runner)
{
    internal CallAnswer(ErrorCode code, string? text) : this(default, null, code, text, null) { }
}

/// <summary>A <see cref="CallAnswer"/> for the wire. Whoever gets it returns both buffers to their pool.</summary>
public readonly record struct PackedAnswer(
    BufferFromPool Result, BufferFromPool Extras, ErrorCode Code, string? Text, ITolvarServiceRunner? Runner);

/// <summary>Runs packed calls on an object of the caller's, as rooms and their clients do with their messages.</summary>
public static class PackedMethodExecutor
{
    public static RpcService I { get; } = new(null);

    /// <inheritdoc cref="ICanOnCall.Invoke"/>
    public static CallAnswer Invoke(
        ReadOnlyMemory<byte> input, object? target, ReadOnlyMemory<object?> extraMembers = default,
        ReadOnlyMemory<object?> extraArgs = default, ReadOnlyMemory<Type> extraArgTypes = default, TolvarContext? oc = null) =>
        I.Invoke(input, null, target, extraMembers, extraArgs, extraArgTypes, oc);

    /// <inheritdoc cref="ICanOnCall.InvokeAsync"/>
    public static ValueTask<CallAnswer> InvokeAsync(
        ReadOnlyMemory<byte> input, object? target, ReadOnlyMemory<object?> extraMembers = default,
        ReadOnlyMemory<object?> extraArgs = default, ReadOnlyMemory<Type> extraArgTypes = default, TolvarContext? oc = null) =>
        I.InvokeAsync(input, null, target, extraMembers, extraArgs, extraArgTypes, oc);

    /// <inheritdoc cref="ICanOnCall.Invoke"/>
    public static CallAnswer Invoke(
        CallInfoReadable cir, object? target, ReadOnlyMemory<object?> extraMembers = default,
        ReadOnlyMemory<object?> extraArgs = default, ReadOnlyMemory<Type> extraArgTypes = default, TolvarContext? oc = null) =>
        I.Invoke(default, cir, target, extraMembers, extraArgs, extraArgTypes, oc);

    /// <inheritdoc cref="ICanOnCall.InvokeAsync"/>
    public static ValueTask<CallAnswer> InvokeAsync(
        CallInfoReadable cir, object? target, ReadOnlyMemory<object?> extraMembers = default,
        ReadOnlyMemory<object?> extraArgs = default, ReadOnlyMemory<Type> extraArgTypes = default, TolvarContext? oc = null) =>
        I.InvokeAsync(default, cir, target, extraMembers, extraArgs, extraArgTypes, oc);
}

/// <summary>
/// Runs packed calls, or readable ones if they are given instead. Whatever goes wrong with a call is an answer, too. The
/// input has been read when a method returns; the answer may come later.
/// </summary>
public interface ICanOnCall
{
    /// <param name="extraMembers">For the service, beside what the call brings.</param>
    /// <param name="oc">Where the method is looked for; null for all contexts, or the one that the call names.</param>
    ValueTask<PackedAnswer> OnCallAsync(
        ReadOnlyMemory<byte> input, CallInfoReadable? cir = null, ReadOnlyMemory<object?> extraMembers = default, TolvarContext? oc = null);

    /// <inheritdoc cref="OnCallAsync"/>
    ValueTask<CallAnswer> OnCallBAsync(
        ReadOnlyMemory<byte> input, CallInfoReadable? cir = null, ReadOnlyMemory<object?> extraMembers = default, TolvarContext? oc = null);

    /// <param name="target">The object that the method runs on; null for a new one.</param>
    /// <param name="extraArgs">Follow the arguments of the call.</param>
    /// <param name="extraArgTypes">As the method declares them; without these, as they are.</param>
    /// <inheritdoc cref="OnCallAsync"/>
    ValueTask<CallAnswer> InvokeAsync(
        ReadOnlyMemory<byte> input, CallInfoReadable? cir, object? target, ReadOnlyMemory<object?> extraMembers = default,
        ReadOnlyMemory<object?> extraArgs = default, ReadOnlyMemory<Type> extraArgTypes = default, TolvarContext? oc = null);

    /// <summary>Blocks until the answer is there, so never on a thread that the method needs.</summary>
    /// <inheritdoc cref="InvokeAsync"/>
    CallAnswer Invoke(
        ReadOnlyMemory<byte> input, CallInfoReadable? cir, object? target, ReadOnlyMemory<object?> extraMembers = default,
        ReadOnlyMemory<object?> extraArgs = default, ReadOnlyMemory<Type> extraArgTypes = default, TolvarContext? oc = null);
}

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
