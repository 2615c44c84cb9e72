using KXProtoBuf;

namespace KXFrameWork.Rpc.Impl;

/// <summary>Reads calls, runs their methods and answers. It holds nothing of a call, so calls can come at any time.</summary>
/// <param name="context">What is known of the connection; null when there is none.</param>
public sealed partial class RpcService(IRpcContext? context) : IRpcService, ICanOnCall
{
    private const string Owner = "RpcService";

    private static readonly IKXLogger logger = KXLogManager.GetLogger(Owner);

    public IRpcContext? Context => context;
    public IRpcServerContext? ServerContext => context as IRpcServerContext;

    public async ValueTask<PackedAnswer> OnCallAsync(
        ReadOnlyMemory<byte> input, CallInfoReadable? cir = null, ReadOnlyMemory<object?> extraMembers = default,
        TolvarContext? oc = null)
    {
        var answer = Pack(await Answer(input, cir, null, extraMembers, default, default, oc).ConfigureAwait(false));
        Log(answer.Code, answer.Text, answer.Runner);
        return answer;
    }

    public ValueTask<CallAnswer> OnCallBAsync(
        ReadOnlyMemory<byte> input, CallInfoReadable? cir = null, ReadOnlyMemory<object?> extraMembers = default,
        TolvarContext? oc = null) =>
        InvokeAsync(input, cir, null, extraMembers, default, default, oc);

    public async ValueTask<CallAnswer> InvokeAsync(
        ReadOnlyMemory<byte> input, CallInfoReadable? cir, object? target, ReadOnlyMemory<object?> extraMembers = default,
        ReadOnlyMemory<object?> extraArgs = default, ReadOnlyMemory<Type> extraArgTypes = default, TolvarContext? oc = null)
    {
        var answer = await Answer(input, cir, target, extraMembers, extraArgs, extraArgTypes, oc).ConfigureAwait(false);
        Log(answer.Code, answer.Text, answer.Runner);
        return answer;
    }

    public CallAnswer Invoke(
        ReadOnlyMemory<byte> input, CallInfoReadable? cir, object? target, ReadOnlyMemory<object?> extraMembers = default,
        ReadOnlyMemory<object?> extraArgs = default, ReadOnlyMemory<Type> extraArgTypes = default, TolvarContext? oc = null)
    {
        var answer = InvokeAsync(input, cir, target, extraMembers, extraArgs, extraArgTypes, oc);
        return answer.IsCompletedSuccessfully ? answer.Result : answer.AsTask().GetAwaiter().GetResult();
    }

    private async ValueTask<CallAnswer> Answer(
        ReadOnlyMemory<byte> input, CallInfoReadable? cir, object? target, ReadOnlyMemory<object?> extraMembers,
        ReadOnlyMemory<object?> extraArgs, ReadOnlyMemory<Type> extraArgTypes, TolvarContext? oc)
    {
        using var call = ParsedCall.Take(oc, target);
        try
        {
            return ParseEx(call, input, cir, extraArgs.Span, extraArgTypes.Span, needRunner: true)
                ? await Run(call, extraMembers).ConfigureAwait(false) with { Runner = call.Runner }
                : new(call.ErrorCode, call.ErrorText);
        }
        catch (RpcException e)
        {
            return new(default, e.Extras, e.EC, e.Message, call.Runner);
        }
        catch (Exception e)
        {
            return new(default, null, ErrorCode.MethodInvokeException, e.ToString(), call.Runner);
        }
    }

    private static PackedAnswer Pack(in CallAnswer answer)
    {
        BufferFromPool result = default, extras = default;
        try
        {
            if (answer.Result.Value is { } value)
                result = DirectProtoBufTools.SerializeAsBufferFromPool(value, Owner, RpcServiceConfig.SerializeUseOrgPBLib);
            if (answer.Extras is { Count: > 0 } values)
                extras = DirectProtoBufTools.SerWithTypesAsBFP(values, Owner, RpcServiceConfig.SerializeUseOrgPBLib);
            return new(result, extras, answer.Code, answer.Text, answer.Runner);
        }
        catch (Exception e)
        {
            result.Return();
            return new(default, default, ErrorCode.SerException, e.ToString(), answer.Runner);
        }
    }

    private void Log(ErrorCode code, string? text, ITolvarServiceRunner? runner)
    {
        if (code == ErrorCode.Success)
        {
            if (logger.IsTraceEnabled)
                logger.Trace($"RPC执行成功 [{runner?.MethodSimpleName}] %{context?.Carrier}, @{ServerContext?.RemoteIpDbgOnly}");
            return;
        }
        const string format = "RPC执行失败[{0}] [{1}] %{2}, @{3} {4}";
        object?[] args = [runner?.MethodSimpleName, code, context?.Carrier, ServerContext?.RemoteIpDbgOnly, text];
        if (code == ErrorCode.NeedAuth && !RpcServiceConfig.NeedAuthErrorOrDebug)
            logger.Debug(format, args);
        else
            logger.Error(format, args);
    }
}
