using System.Runtime.InteropServices;
using KXFrameWork.DTO;
using KXProtoBuf;

namespace KXFrameWork.Rpc.Impl;

/// <summary>Reads calls, runs their methods and answers. It holds nothing of a call, so calls can come at any time.</summary>
/// <param name="context">What is known of the connection; null when there is none.</param>
public sealed class RpcService(IRpcContext? context) : IRpcService, ICanOnCall
{
    private const string Owner = "RpcService";

    /// <summary>No method has nearly as many arguments.</summary>
    private const int MostTypes = 1000;

    /// <summary>Begins a path from the receiver's object.</summary>
    private const string OnObject = "this.";

    /// <summary>A name comes from outside, and goes into logs and back.</summary>
    private const int LongestKey = 1000;

    private static readonly IKXLogger logger = KXLogManager.GetLogger(Owner);
    private static readonly HeadCounts parseCounts = new();
    private static long totalReadSize;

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

    // Packed calls, as Utils writes them, and readable ones. What is wrong with a call ends in a code for its sender.
    // Counts and lengths make room for nothing that isn't there.

    /// <summary>Bytes of all calls so far.</summary>
    public static long TotalReadSize => Interlocked.Read(ref totalReadSize);

    internal static string ParseCounts => parseCounts.ToString();

    // Calls by their head: plain, compact, the same two with a context, and those of no known kind.
    public static long V1ParseCount => parseCounts.V1;
    public static long V2ParseCount => parseCounts.V2;
    public static long V3ParseCount => parseCounts.V3;
    public static long V4ParseCount => parseCounts.V4;
    public static long VXParseCount => parseCounts.VX;

    /// <summary>Reads whichever form there is.</summary>
    /// <inheritdoc cref="Parse(ParsedCall, ReadOnlyMemory{byte}, ReadOnlySpan{object?}, ReadOnlySpan{Type}, bool)"/>
    public static bool ParseEx(
        ParsedCall call, ReadOnlyMemory<byte> input, CallInfoReadable? cir, ReadOnlySpan<object?> extraArgs,
        ReadOnlySpan<Type> extraArgTypes, bool needRunner) =>
        cir is null
            ? Parse(call, input, extraArgs, extraArgTypes, needRunner)
            : Parse(call, cir, extraArgs, extraArgTypes, needRunner);

    /// <param name="extraArgs">The receiver's own, behind those of the caller.</param>
    /// <param name="extraArgTypes">As the method declares them; without these, as they are.</param>
    /// <param name="needRunner">Looks for the method, too.</param>
    public static bool Parse(
        ParsedCall call, ReadOnlyMemory<byte> input, ReadOnlySpan<object?> extraArgs, ReadOnlySpan<Type> extraArgTypes,
        bool needRunner)
    {
        Check(extraArgs, extraArgTypes);
        Interlocked.Add(ref totalReadSize, input.Length);
        var reader = new PackedReader(input.Span);
        if (Count(reader.ReadName()) is not (true, var plain, var withTolvar))
            return call.Fail(ErrorCode.VersionError);
        try
        {
            if (withTolvar && !TryReadTolvar(call, ref reader))
                return call.Fail(ErrorCode.UndefinedTolvar);
            call.Method = SmartReadString(ref reader, plain);
            call.ArgCount = SmartReadIntOrByte(ref reader, plain);
            var typeCount = SmartReadIntOrByte(ref reader, plain);
            if (typeCount < 1)
                return call.Fail(ErrorCode.ReadHeadError_MaybeBug, "typeCount<=0");
            if (call.ArgCount < 0 || call.ArgCount >= typeCount || typeCount > Math.Min(reader.Left, MostTypes))
                return call.Fail(ErrorCode.ReadHeadError_MaybeBug, "argCount " + call.ArgCount + ", typeCount " + typeCount);
            MakeRoom(call, typeCount, extraArgs, extraArgTypes);
            foreach (ref var name in call.TypeStrs)
                name ??= SmartReadString(ref reader, plain);
        }
        catch (Exception e)
        {
            return call.Fail(ErrorCode.ReadHeadError_MaybeBug, e.ToString());
        }
        return CheckRunner(call, needRunner) && LoadTypes(call) && ReadBodies(call, input, ref reader, extraArgs.Length) && call.Succeed();
    }

    /// <inheritdoc cref="Parse(ParsedCall, ReadOnlyMemory{byte}, ReadOnlySpan{object?}, ReadOnlySpan{Type}, bool)"/>
    public static bool Parse(
        ParsedCall call, CallInfoReadable cir, ReadOnlySpan<object?> extraArgs, ReadOnlySpan<Type> extraArgTypes, bool needRunner)
    {
        Check(extraArgs, extraArgTypes);
        var (args, members) = (cir.TypeArgPairs ?? [], cir.TypeMemberPairs ?? []);
        (call.Tolvar, call.Method, call.ArgCount) = (cir.Tolvar, cir.Method, args.Length / 2);
        MakeRoom(call, 1 + args.Length / 2 + members.Length / 2, extraArgs, extraArgTypes);
        string[] pairs = [cir.RetType, "", .. args, .. members];
        var next = 0;
        foreach (ref var name in call.TypeStrs)
            name ??= pairs[2 * next++];
        if (!CheckRunner(call, needRunner) || !LoadTypes(call))
            return false;
        next = 1;
        for (var i = 1; i < call.Objects.Length; i++)
            if (!IsExtra(call, i, extraArgs.Length))
                call.Objects[i] = KXJsonFacade.FromJson(pairs[2 * next++ + 1], call.Types[i]);
        return call.Succeed();
    }

    private static (bool Known, bool Plain, bool WithTolvar) Count(string marker)
    {
        (bool Known, bool Plain, bool WithTolvar) head = marker switch
        {
            Utils.PlainMarker => (true, true, false),
            Utils.CompactMarker => (true, false, false),
            Utils.PlainMarkerWithContext => (true, true, true),
            Utils.CompactMarkerWithContext => (true, false, true),
            _ => default,
        };
        if (head.Known)
            parseCounts.Count(head.Plain, head.WithTolvar);
        else
            parseCounts.CountUnknown();
        return head;
    }

    private static bool TryReadTolvar(ParsedCall call, ref PackedReader reader)
    {
        call.Tolvar = reader.ReadName();
        if (call.Context is { } given && given.Name != call.Tolvar)
            throw new MWCodeBugException("TolvarContext和Packed中的不一致");
        call.Context ??= TolvarContext.FindContext(call.Tolvar);
        return call.Context is not null;
    }

    internal static string SmartReadString(ref PackedReader reader, bool plain) =>
        plain ? reader.ReadName() : RpcStringService.GetNameOrThrow(reader.ReadShort());

    private static int SmartReadIntOrByte(ref PackedReader reader, bool plain) => plain ? reader.ReadInt() : reader.ReadByte();

    private static void Check(ReadOnlySpan<object?> extraArgs, ReadOnlySpan<Type> extraArgTypes) => Mini.ThrowIfTrue(
        extraArgTypes.Length > 0 && extraArgTypes.Length != extraArgs.Length,
        "程序编写错误，(extraArgTypes的长度和extraArgs长度不同)");

    /// <summary>Puts the receiver's arguments behind those of the call, with their types.</summary>
    private static void MakeRoom(
        ParsedCall call, int typeCount, ReadOnlySpan<object?> extraArgs, ReadOnlySpan<Type> extraArgTypes)
    {
        call.MakeRoom(typeCount + extraArgs.Length);
        for (var i = 0; i < extraArgs.Length; i++)
        {
            var place = ++call.ArgCount;
            var type = extraArgTypes.IsEmpty ? extraArgs[i]!.GetType() : extraArgTypes[i];
            (call.TypeStrs[place], call.Types[place], call.Objects[place]) = (type.ToString(), type, extraArgs[i]);
        }
    }

    private static bool IsExtra(ParsedCall call, int place, int extraCount) => place <= call.ArgCount && place > call.ArgCount - extraCount;

    private static bool LoadTypes(ParsedCall call)
    {
        var registry = call.Context!.MContext;
        for (var i = 0; i < call.Types.Length; i++)
            if ((call.Types[i] ??= registry.LoadTypeCached(call.TypeStrs[i])!) is null)
                return call.Fail(ErrorCode.LoadTypeFailed, call.TypeStrs[i] + "@" + registry.Name);
        return true;
    }

    private static bool ReadBodies(ParsedCall call, ReadOnlyMemory<byte> input, ref PackedReader reader, int extraCount)
    {
        var source = MemoryMarshal.TryGetArray(input, out var array) ? array : input.ToArray();
        for (var i = 1; i < call.Objects.Length; i++)
        {
            if (IsExtra(call, i, extraCount))
                continue;
            var length = reader.ReadInt();
            try
            {
                call.Body.Reset(source.Array!, source.Offset + reader.Position, reader.Take(length).Length);
                call.Objects[i] = DirectProtoBufTools.Deserialize(call.Body, call.Types[i]);
            }
            catch (Exception e)
            {
                return call.Fail(ErrorCode.DeserException, e.ToString());
            }
        }
        return true;
    }

    // Which method a call means.

    private static bool CheckRunner(ParsedCall call, bool needRunner)
    {
        if (needRunner)
        {
            call.Runner = FindRunner(call, out var key);
            if (call.Runner is null)
                return call.Fail(ErrorCode.NoMethod,
                    "方法[" + (key is { Length: > LongestKey } ? key[..LongestKey] + "…" : key) + "] TV[" + (call.Context?.Name ?? TolvarContext.DumpContextsSingleLine()) + "]");
        }
        if (call.Runner is not { } runner)
        {
            call.Context ??= TolvarContext.Default;
            return true;
        }
        if (call.Context is { } given && given != runner.TV)
            throw new MWCodeBugException("MW程序编写错误：[" + runner.MethodSimpleName + "]属于" + runner.TV.NameDbg + "，不是" + given.NameDbg);
        call.Context = runner.TV;
        return true;
    }

    private static ITolvarServiceRunner? FindRunner(ParsedCall call, out string? key)
    {
        // A path that begins at the receiver's object. It comes from outside, so it leads to nothing but marked methods.
        if (call.Service is { } service && call.Method.StartsWithG(OnObject))
        {
            key = call.Method;
            (call.Service, var found, _) = (call.Context ?? TolvarContext.Default)
                .FindLocalRunner(service, call.Method[OnObject.Length..], offeredOnly: true);
            return found;
        }
        var types = call.TypeStrs[..(call.ArgCount + 1)];
        return call.Context is { } context
            ? context.FindRunnerWithRetSyncOrAsync(call.Method, types, out key)
            : TolvarContext.SmartFindRunnerWithRetSyncOrAsync(call.Method, types, out key);
    }

    // What a service is asked, in this order: whether it takes the call, whether the caller has logged in, whether it
    // answers by itself. Then the method runs. Of two forms of a question the one without a task is enough.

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
