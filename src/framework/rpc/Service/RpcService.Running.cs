using KXFrameWork.DTO;

namespace KXFrameWork.Rpc.Impl;

// What a service is asked, in this order: whether it takes the call, whether the caller has logged in, whether it answers by
// itself. Then the method runs. Of two forms of a question the one without a task is enough.
public sealed partial class RpcService
{
    private async ValueTask<CallAnswer> Run(ParsedCall call, ReadOnlyMemory<object?> extraMembers)
    {
        var runner = call.Runner!;
        if (!runner.TheMethodInfo.IsStatic)
        {
            var made = Prepare(call, extraMembers.Span);
            if (await Refuse(runner, made).ConfigureAwait(false) is { } refused)
                return refused;
            // The one question that may need the caller's thread.
            var (skip, answer, answerExtras) = made switch
            {
                IBeforeMethodInvoke hook => hook.BeforeMethodInvoke(),
                IBeforeMethodInvokeAsync hook => await hook.BeforeMethodInvokeAsync(),
                _ => default,
            };
            if (skip)
            {
                logger.Trace("方法[" + runner.MethodSimpleName + "]被截获");
                return new(answer, answerExtras, ErrorCode.Success, null, runner);
            }
        }
        else if (runner.NeedAuth)
            return new(ErrorCode.NeedAuth, null);

        var service = call.Service;
        var result = await Execute(runner, service, call).ConfigureAwait(false);
        result = service switch
        {
            INeedCleanUp hook => hook.CleanUp(result),
            INeedCleanUpAsync hook => await hook.CleanUpAsync(result).ConfigureAwait(false),
            _ => result,
        };
        return new(result, (service as IHasExtraReturns)?.ExtraReturns, ErrorCode.Success, null, runner);
    }

    /// <summary>Makes the service, unless the receiver has one, and puts into it what came with the call.</summary>
    private object Prepare(ParsedCall call, ReadOnlySpan<object?> extraMembers)
    {
        var runner = call.Runner!;
        object?[] members = [.. call.Members, context, new RpcServiceAdvInfo { CurrentMethod = runner.Method }, .. extraMembers];
        CheckQueue(runner, members);
        return call.Service = call.Service is { } given ? runner.Inject(given, members) : runner.CreateAndInject(members);
    }

    private static void CheckQueue(ITolvarServiceRunner runner, object?[] members)
    {
        if (runner.QueueId == 0 || RpcServiceConfig.DisableQueueIdCheckInServer
            || members.OfType<RpcCallAdvInfo>().FirstOrDefault() is not { } place || place.QueueId == runner.QueueId)
            return;
        throw new RpcException(ErrorCode.QueueIdMismatch, "调用方的QueueID错误：[{0}]应该是#{1} 实际是#{2}".f(
            runner.MethodSimpleName, runner.QueueId, place.QueueId));
    }

    private async ValueTask<CallAnswer?> Refuse(ITolvarServiceRunner runner, object service)
    {
        if (context is not null)
        {
            var (code, text) = service switch
            {
                INeedInitBind hook => hook.InitBind(),
                INeedInitBindAsync hook => await hook.InitBindAsync().ConfigureAwait(false),
                _ => default,
            };
            if (code != ErrorCode.Success)
                return new(code, text);
        }
        if (!runner.NeedAuth)
            return null;
        switch (service)
        {
            case IKnowAuthStatus hook:
                return hook.HasValidAuth(out var reason) ? null : new(ErrorCode.NeedAuth, reason);
            case IKnowAuthStatusAsync hook:
                var (valid, msg) = await hook.HasValidAuthAsync().ConfigureAwait(false);
                return valid ? null : new(ErrorCode.NeedAuth, msg);
            default:
                var type = service.GetType().GetSourceName();
                logger.Fatal("上层程序编写错误：[{0}]没有实现IKnowAuthStatus或者IKnowAuthStatusAsync", type);
                return new(ErrorCode.ServiceDefineBug, "[{0}]没有实现IKnowAuthStatus或者IKnowAuthStatusAsync".f(type));
        }
    }

    private static async ValueTask<KXNullable<object>> Execute(ITolvarServiceRunner runner, object? service, ParsedCall call)
    {
        var result = runner.Exec(service, call.Args);
        if (runner.IsAsync)
        {
            var task = (Task)result!;
            await task.ConfigureAwait(false);
            result = runner.IsVoid ? null : task.GetResultG();
        }
        return runner.IsVoid ? default : new(result);
    }
}
