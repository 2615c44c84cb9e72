namespace KXFrameWork.Rpc.Sample;

public sealed partial class AsyncDemoService
{
    [KXRPCLong] public string? GetUserName() => Session!.UserNameDbgOnly;

    /// <returns>What is wrong, or the token. A login that fails also ends the one before.</returns>
    [KXRPCLong]
    public Boxed<string?, string?> LogIn(string userName, string password)
    {
        var right = userName.Visible() && password == DemoLogin.DemoLoginPassword;
        Authenticate(right ? userName : null);
        return right ? new(null, DemoLogin.DemoLoginToken) : new("用户名或者密码错误", null);
    }

    [KXSMethodLong] public void AddToSessionDict(string key, string value) => AppSession!.Dict[key] = value;
    [KXSMethodLong] public string? GetFromSessionDict(string key) => AppSession!.Dict.GetValueOrDefault(key) as string;
    [KXSMethodLong] public void ClearSessionDict(string key) => AppSession!.Dict.TryRemove(key, out _);
    [KXSMethodLong] public string TestBeforeMethodInvoke(string message) => message;
}
