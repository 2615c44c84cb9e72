namespace KXFrameWork.Rpc.Impl;

// Which method a call means.
public sealed partial class RpcService
{
    private const string OnObject = "this.";

    /// <summary>A name comes from outside, and goes into logs and back.</summary>
    private const int LongestKey = 1000;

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
}
