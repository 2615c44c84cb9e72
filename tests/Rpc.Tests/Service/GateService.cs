/*
 * Gives the tests a service whose hooks write their names into a diary, so that a test can read
 * back the order in which they ran. The diary's flags steer the hooks: Refuses makes InitBind
 * return a code of its own, LoggedIn is what HasValidAuth returns, and Answers lets
 * BeforeMethodInvoke give the result in place of the method. UnguardedService asks for
 * authentication but has no hook that could grant it.
 */
using KXFrameWork.DTO;

namespace Rpc.Tests.Service;

/// <summary>Writes down in which order it is asked what.</summary>
public sealed class Diary
{
    public List<string> Lines { get; } = [];
    public bool Refuses { get; init; }
    public bool LoggedIn { get; init; }
    public bool Answers { get; init; }
}

[KXService("Tests")]
public sealed class GateService : INeedInitBind, IKnowAuthStatus, IBeforeMethodInvoke, INeedCleanUp, IHasExtraReturns
{
    [KXInject] public Diary Diary { get; set; } = new();
    [KXInject] public IRpcContext? Caller { get; set; }
    [KXInject] public string? Token { get; set; }
    [KXInject] public RpcCallAdvInfo? Place { get; set; }
    [KXInject] public RpcServiceAdvInfo? Running { get; set; }

    public Dictionary<string, object?>? ExtraReturns { get; private set; }

    [KXSMethodLong, KXAuth, KXSQueued(3)]
    public string Enter(string name)
    {
        Diary.Lines.Add("enter");
        ExtraReturns = new() { ["seat"] = 4 };
        // The queue number comes from the injected description of the running method: "阿青" gives
        // "阿青3".
        return name + Running!.CurrentMethod.QueueId;
    }

    [KXSMethodLong]
    public async Task<int> Count()
    {
        await Task.Yield();
        return 7;
    }

    [KXSMethodLong] public int Sum(List<int> numbers) => numbers.Sum();
    [KXSMethodLong] public void Leave() => throw new RpcException(1001, "门锁了", new() { ["until"] = "noon" });
    [KXSMethodLong] public Task Forget() => null!;
    [KXSMethodLong] public FileInfo Smuggle() => new("x");
    /// <summary>
    /// Writes into the diary that hangs on the caller, not into the injected one, so AppState must
    /// hold a Diary.
    /// </summary>
    [KXSMethodLong] public void Ring(string bell) => ((Diary)Caller!.AppState!).Lines.Add(bell + Token + Place!.CallSeq);
    [KXSMethodLong, KXAuth] public static void Lock() { }

    public (ErrorCode Code, string? Text) InitBind()
    {
        Diary.Lines.Add("bind");
        return Diary.Refuses ? ((ErrorCode)1002, "走开") : default;
    }

    public bool HasValidAuth(out string? msg)
    {
        Diary.Lines.Add("auth");
        msg = "请登录";
        return Diary.LoggedIn;
    }

    public (bool Skip, KXNullable<object> Result, Dictionary<string, object?>? Extras) BeforeMethodInvoke()
    {
        Diary.Lines.Add("before");
        return (Diary.Answers, new("answered"), null);
    }

    public KXNullable<object> CleanUp(KXNullable<object> result)
    {
        Diary.Lines.Add("after");
        // Only a text gets the mark that shows this hook has run. Another result goes back as it
        // came.
        return result.Value is string text ? new(text + "!") : result;
    }
}

[KXService("Tests")]
public sealed class UnguardedService
{
    [KXSMethodLong, KXAuth] public void Open() { }
}
