using static KXFrameWork.Rpc.Sample.KXRpcSampleFixture;

namespace KXFrameWork.Rpc.Sample;

/// <summary>What every server of the demo service has to answer, before and after a login.</summary>
/// <param name="throwing">Calls throw when they fail; otherwise they return what failed.</param>
internal sealed class DemoServiceCalls(IRpcClient client, bool throwing)
{
    private const string UserName = "Merrow";
    private const string WrongPassword = "oops";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("RpcFixture");

    public async Task Run()
    {
        await Show<int>(To("NoArg", "第零个测试")).ConfigureAwait(false);
        await Show<int>(To("NoArg", "第零个测试", Injected)).ConfigureAwait(false);
        await Show<string>(To("Echo", "第一个测试").With("HelloWorld")).ConfigureAwait(false);
        await Show<string>(To("Echo1", "第二个测试").With("おはよう", ComplexSampleDTO.CreateMW(), 100)).ConfigureAwait(false);
        await Show<string>(To("Echo1", "第三测试", Injected).With("你好", ComplexSampleDTO.CreateMW(), 100)).ConfigureAwait(false);
        await Show<string>(To("PushObjectAfter", "第四测试").With(1000)).ConfigureAwait(false);
        await ShowVoid("NoArgVoid", To("NoArgVoid")).ConfigureAwait(false);
        await ShowVoid("NoArgVoidAsync", To("NoArgVoidAsync")).ConfigureAwait(false);
        await ShowVoid("VoidOneArg", To("VoidOneArg").With("MW")).ConfigureAwait(false);

        await Refused<string>("TestErrorCode", "MW", (ErrorCode)9999, "TestErrorCode返回9999：上面报错属于期望↑↑↑↑↑↑↑↑↑↑↑↑").ConfigureAwait(false);
        await RefusedVoid("NoArgVoidAuth").ConfigureAwait(false);
        await RefusedVoid("NoArgVoidAsyncAuth").ConfigureAwait(false);
        await IsUser(null).ConfigureAwait(false);
        await Refused<string>("EchoAuth", "不好", ErrorCode.NeedAuth, "EchoAuth返回NeedAuth：" + Expected).ConfigureAwait(false);

        await LogIn(DemoLogin.DemoLoginPassword, null, DemoLogin.DemoLoginToken, "登录成功").ConfigureAwait(false);
        await IsUser(UserName).ConfigureAwait(false);
        await EchoAuth().ConfigureAwait(false);
        foreach (var method in new[] { "NoArgVoidAuth", "NoArgVoidAsyncAuth" })
        {
            Check.Null(await AskVoid(To(method)).ConfigureAwait(false));
            logger.Success("{0}成功", method);
        }

        await LogIn(WrongPassword, "用户名或者密码错误", null, "登录失败").ConfigureAwait(false);
        await IsUser(null).ConfigureAwait(false);
        await Refused<string>("EchoAuth", "不好", ErrorCode.NeedAuth, "EchoAuth返回NeedAuth：" + Expected).ConfigureAwait(false);

        // A token is as good as a login, and stays so for the calls that follow.
        await EchoAuth(new DemoToken { UserName = "MW", Token = DemoLogin.DemoLoginToken }).ConfigureAwait(false);
        await IsUser("MW").ConfigureAwait(false);
    }

    private async Task IsUser(string? name)
    {
        Check.Equal((name, null), await Ask<string?>(To("GetUserName")).ConfigureAwait(false));
        logger.Success("{0}", name is null ? "当前没有用户" : "当前用户[" + name + "]");
    }

    private async Task LogIn(string password, string? problem, string? token, string success)
    {
        var (answer, failed) = await Ask<Boxed<string, string>>(To("LogIn").With(UserName, password)).ConfigureAwait(false);
        Check.Equal((null, problem, token), (failed, answer?.Value1, answer?.Value2));
        logger.Success("{0}", success);
    }

    private async Task EchoAuth(params object[] members)
    {
        Check.Equal(("不好default", null), await Ask<string>(To("EchoAuth", null, members).With("不好")).ConfigureAwait(false));
        logger.Success("EchoAuth成功");
    }

    private async Task Refused<T>(string method, string arg, ErrorCode code, string success)
    {
        var (result, failed) = await Ask<T>(To(method).With(arg)).ConfigureAwait(false);
        CheckRefused(method, code, failed);
        Check.Equal(default, result);
        logger.Success("{0}", success);
    }

    private async Task RefusedVoid(string method)
    {
        CheckRefused(method, ErrorCode.NeedAuth, await AskVoid(To(method)).ConfigureAwait(false));
        logger.Success("{0}返回NeedAuth：" + Expected, method);
    }

    private static void CheckRefused(string method, ErrorCode code, CallInfo? failed) =>
        Check.Equal(code, failed?.ErrorCode, "AsyncDemoService." + method + "应该异常");

    private async Task Show<T>(OutgoingCall call)
    {
        var (result, failed) = await Ask<T>(call).ConfigureAwait(false);
        ShowOutcome(result?.ToString(), failed);
    }

    private async Task ShowVoid(string method, OutgoingCall call) =>
        ShowOutcome("[" + method + "]调用成功", await AskVoid(call).ConfigureAwait(false));

    private void ShowOutcome(string? result, CallInfo? failed)
    {
        if (failed is null)
            logger.Success("{0}", result);
        else
            logger.Error("调用失败[{0}] {1}", failed, client.Protocol);
    }

    private async Task<(T? Result, CallInfo? Failed)> Ask<T>(OutgoingCall call)
    {
        if (!throwing)
            return await call.ResultOrFailure<T>().ConfigureAwait(false);
        try
        {
            return (await call.Result<T>().ConfigureAwait(false), null);
        }
        catch (RpcExceptionClient e)
        {
            return (default, e.CallInfo);
        }
    }

    private async Task<CallInfo?> AskVoid(OutgoingCall call)
    {
        if (!throwing)
            return await call.Failure().ConfigureAwait(false);
        try
        {
            await call.Done().ConfigureAwait(false);
            return null;
        }
        catch (RpcExceptionClient e)
        {
            return e.CallInfo;
        }
    }

    private OutgoingCall To(string method, string? note = null, params object[] members) =>
        new(client, "AsyncDemoService." + method, CallDetail.Flying, false, note, members);
}
