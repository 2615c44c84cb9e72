/*
 * Drives RpcService from a packed call to its answer, without a network. Call serializes a
 * CallInfoComplex and invokes it on a private context that knows GateService and UnguardedService;
 * the answer's code, text, result and extras are then checked, and the Diary shows which hooks
 * ran. Other tests run a message on a plain object, pack an answer into bytes, and send a push
 * through a session.
 */
using KXFrameWork.DTO;
using KXFrameWork.Rpc.Impl;

namespace Rpc.Tests.Service;

public class ServiceTests
{
    /// <summary>
    /// Built as not ready to serve. Invoke gets the context handed over directly, while the wire
    /// test has to call ReadyToServe first.
    /// </summary>
    private readonly TolvarContext context = new("gates", link: false, cleanPluginMode: true, readyToServe: false);
    private readonly RpcService service = new(new StatelessRPCServerSession { Carrier = "test" });

    public ServiceTests() => context.ScanTypes(typeof(GateService), typeof(UnguardedService));

    /// <summary>
    /// The argument types are taken from the values themselves, so no argument may be null. The
    /// diary travels as an extra object beside the call and lands in the service's Diary property;
    /// without one, the service uses the diary it makes itself, whose flags are all false.
    /// </summary>
    private CallAnswer Call(string method, Type result, Diary? diary = null, int queue = 3, params object[] args) => service.Invoke(
        Utils.SerializeToBytes(new CallInfoComplex
        {
            Method = method,
            QueueId = queue,
            TypeRet = result,
            TypeArgs = [.. args.Select(static one => one.GetType())],
            Args = args,
        }, []), null, null, new object?[] { diary }, oc: context);

    /// <summary>
    /// Each row stops the chain one step later or lets it through. In the first, Enter returns
    /// "阿青3" and CleanUp adds the "!". In the last, "answered" stays without the mark, because a
    /// result given by BeforeMethodInvoke skips both the method and CleanUp.
    /// </summary>
    [Theory]
    [InlineData(false, true, false, ErrorCode.Success, "阿青3!", "bind auth before enter after")]
    [InlineData(true, true, false, (ErrorCode)1002, null, "bind")]
    [InlineData(false, false, false, ErrorCode.NeedAuth, null, "bind auth")]
    [InlineData(false, true, true, ErrorCode.Success, "answered", "bind auth before")]
    public void A_service_is_asked_in_turn_before_its_method_runs(
        bool refuses, bool loggedIn, bool answers, ErrorCode code, string? result, string asked)
    {
        var diary = new Diary { Refuses = refuses, LoggedIn = loggedIn, Answers = answers };
        var answer = Call("GateService.Enter", typeof(string), diary, 3, "阿青");
        Assert.Equal((code, result, asked), (answer.Code, answer.Result.Value, string.Join(' ', diary.Lines)));
        // The seat is set inside Enter, so it is there only when the method itself has run.
        Assert.Equal(code == 0 && !answers ? 4 : null, answer.Extras?["seat"]);
        Assert.Equal(refuses ? "走开" : loggedIn ? null : "请登录", answer.Text);
    }

    [Fact]
    public void A_call_on_the_wrong_queue_touches_nothing()
    {
        var diary = new Diary { LoggedIn = true };
        var answer = Call("GateService.Enter", typeof(string), diary, 1, "阿青");
        // Enter is bound to queue 3 and the call says 1. The empty diary shows that the queue is
        // checked before InitBind.
        Assert.Equal((ErrorCode.QueueIdMismatch, "调用方的QueueID错误：[GateService.Enter]应该是#3 实际是#1"), (answer.Code, answer.Text));
        Assert.Empty(diary.Lines);
        // Count names no queue, so a call on 5 is accepted.
        Assert.Equal(ErrorCode.Success, Call("GateService.Count", typeof(int), diary, 5).Code);
    }

    [Fact]
    public void Whoever_asks_for_many_types_takes_none_from_others()
    {
        // 10,001 different unknown names go through the type cache. List<int> must still be found
        // afterwards, however full the cache is.
        for (var i = 0; i <= 10_000; i++)
            context.MContext.LoadTypeCached($"System.Collections.Generic.List`1[Nobody{i}]");
        Assert.Equal(3, Call("GateService.Sum", typeof(int), args: new List<int> { 1, 2 }).Result.Value);
    }

    [Fact]
    public void Whatever_goes_wrong_is_an_answer()
    {
        var leave = Call("GateService.Leave", typeof(void));
        // Number, text and extras of an RpcException reach the caller unchanged.
        Assert.Equal(((ErrorCode)1001, "门锁了", "noon"), (leave.Code, leave.Text, leave.Extras!["until"]));
        // A method that promises a Task and returns null counts as failed, not as finished.
        Assert.Equal(ErrorCode.MethodInvokeException, Call("GateService.Forget", typeof(void)).Code);
        // Lock is static, yet the service is still asked for its authentication, and a fresh diary
        // isn't logged in.
        Assert.Equal(ErrorCode.NeedAuth, Call("GateService.Lock", typeof(void)).Code);
        Assert.Equal(ErrorCode.ServiceDefineBug, Call("UnguardedService.Open", typeof(void)).Code);
        // The name exists, but not with an int. Overloads are matched by argument types, and the
        // text spells out the signature that was looked for.
        var unknown = Call("GateService.Enter", typeof(string), args: 7);
        Assert.Equal((ErrorCode.NoMethod, "方法[GateService.Enter(System.Int32):System.String] TV[gates]"), (unknown.Code, unknown.Text));
        // Bytes that can't be read as a call also come back as an answer, not as an exception.
        Assert.Equal(ErrorCode.MethodInvokeException, service.Invoke(new byte[] { 200 }, null, null).Code);
    }

    [Theory]
    [InlineData("GateService.Count", typeof(int), ErrorCode.Success, new byte[] { 8, 7 })]
    [InlineData("GateService.Smuggle", typeof(FileInfo), ErrorCode.SerException, new byte[0])]
    public async Task Answers_are_packed_for_the_wire(string method, Type result, ErrorCode code, byte[] body)
    {
        context.ReadyToServe("test");
        // No context is passed along here, so the call has to name it: "gates" is the name given
        // to the constructor above.
        var call = Utils.SerializeToBytes(new CallInfoComplex { Method = method, TypeRet = result, Tolvar = "gates" }, []);
        var (reply, name) = await service.OnCallPackedWithError(call);
        // The first byte of a reply is its code.
        Assert.Equal((code, method), ((ErrorCode)reply[0], name));
        if (code == ErrorCode.Success)
            Assert.Equal(body, reply[^body.Length..]);
    }

    /// <summary>
    /// A plain object without KXService. A message reaches it by a path that starts at "this", and
    /// may call what is marked with KXSMethod.
    /// </summary>
    private sealed class Table
    {
        public Table? Next { get; init; }
        public int Score { get; private set; }
        [KXInject] public string? From { get; set; }
        [KXSMethod] public void Add(int points, int factor) => Score += points * factor;
        public void Reset() => Score = 0;
    }

    [Fact]
    public void A_message_runs_on_the_receivers_object()
    {
        var table = new Table { Next = new() };
        // The message brings the 3 and the receiver adds the 2 as an extra argument, so Score
        // becomes 3 * 2 = 6. "阿青" travels as a member and fills From.
        Assert.False(PackedMethodExecutor.Invoke(MethodPacker.Void.Serialize("this.Next.Add", 3, ["阿青"], null, null), table, extraArgs: new object[] { 2 }).Result.HasValue);
        Assert.Equal((6, "阿青"), (table.Next.Score, table.Next.From));
        // Reset is public but not marked, so it is refused, and the score stays at 6.
        Assert.Equal(ErrorCode.MethodInvokeException, PackedMethodExecutor.Invoke(MethodPacker.Void.Serialize("this.Next.Reset", [], null, null), table).Code);
        Assert.Equal(6, table.Next.Score);
    }

    [Fact]
    public async Task A_push_arrives_once_with_what_the_session_adds()
    {
        // Nothing in this test hands over a context, so the service has to be known to the default
        // one.
        TolvarContext.Default.ScanType(typeof(GateService));
        var diary = new Diary();
        var client = new RpcService(new StatelessRPCServerSession { AppState = diary });
        // What ExtraMembersFunc returns is sent along with the push and ends up in the service's
        // Token.
        var session = new RpcServerSession { RpcPusher = client.ToPusher(), ExtraMembersFunc = static () => ["token"] };
        await session.NotifyAsync("GateService.Ring", "bell");
        // Made of "bell", the token and a CallSeq of -1. A second delivery would add a second
        // line.
        Assert.Equal(["belltoken-1"], diary.Lines);
    }
}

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
        // Reads the number from the KXSQueued mark by way of the injected Running, so it follows
        // when the mark changes.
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
    /// The diary is taken from the session's AppState. The cast fails for a session that carries
    /// something else.
    /// </summary>
    [KXSMethodLong] public void Ring(string bell) => ((Diary)Caller!.AppState!).Lines.Add(bell + Token + Place!.CallSeq);
    [KXSMethodLong, KXAuth] public static void Lock() { }

    public (ErrorCode Code, string? Text) InitBind()
    {
        Diary.Lines.Add("bind");
        // The default has code 0, which is Success, and lets the call go on.
        return Diary.Refuses ? ((ErrorCode)1002, "走开") : default;
    }

    public bool HasValidAuth(out string? msg)
    {
        Diary.Lines.Add("auth");
        // Set in either case, but it reaches the caller only when the method returns false.
        msg = "请登录";
        return Diary.LoggedIn;
    }

    public (bool Skip, KXNullable<object> Result, Dictionary<string, object?>? Extras) BeforeMethodInvoke()
    {
        Diary.Lines.Add("before");
        // The result is filled in even when Skip is false, and is then ignored.
        return (Diary.Answers, new("answered"), null);
    }

    public KXNullable<object> CleanUp(KXNullable<object> result)
    {
        Diary.Lines.Add("after");
        return result.Value is string text ? new(text + "!") : result;
    }
}

[KXService("Tests")]
public sealed class UnguardedService
{
    /// <summary>
    /// The service doesn't implement IKnowAuthStatus, so nobody can answer for KXAuth and the call
    /// ends in ServiceDefineBug.
    /// </summary>
    [KXSMethodLong, KXAuth] public void Open() { }
}
