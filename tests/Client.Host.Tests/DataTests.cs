using GameHost.Hosting;
using GameHost.Players;
using GameHost.Tests;
using Rpc.Tests.Runtime.Concurrency;

// One player at a time has logged in.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Client.Host.Tests;

/// <summary>The copy of the player's data follows the host's, whatever happens to the answers.</summary>
[Collection(nameof(OneHost))]
public sealed class DataTests(HostFixture host)
{
    /// <summary>Answers overtake each other, come twice or never. Each holds all that its call found missing.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void Answers_in_any_order_lead_to_the_same_data(int seed)
    {
        Assert.NotEmpty(host.Address);
        var random = new Random(seed);
        var domain = SPojoDomain<GameData>.CreateSkyServer(SPojoContextCurrent.I, "NA");
        var data = domain.CreateRoot();
        var api = new GameHostApi();
        api.SetDomain(data.SaveStr());
        domain.ClearSubmit();

        var differences = new List<string>();
        for (var round = 0; round < 20; round++)
        {
            var known = api.DataVersion;
            var answers = new List<(string Difference, int Version)>();
            for (var call = 0; call < 5; call++)
            {
                data.Money += random.Next(1, 100);
                data.KeyValues["last"] = random.Next().ToString(System.Globalization.CultureInfo.InvariantCulture);
                if (random.Next(3) == 0)
                    data.SynchroOrbs.Add(new(domain) { UUID = "orb" + differences.Count });
                else if (data.SynchroOrbs.Count > 0)
                    data.SynchroOrbs.RemoveAt(random.Next(data.SynchroOrbs.Count));
                differences.Add(domain.GenerateSubmitStr()!);
                answers.Add((Differences.Merge(differences[known], differences.Skip(known + 1)), differences.Count));
            }
            // The newest always arrives: it, or what its repetition brings.
            var arriving = answers.SkipLast(1).Where(_ => random.Next(4) > 0).Concat(answers.TakeLast(1)).Concat(answers.Where(_ => random.Next(3) == 0)).ToArray();
            random.Shuffle(arriving);
            foreach (var (difference, version) in arriving)
                api.UpdateHandle(new() { ["diff"] = difference, ["ver"] = version });
            Assert.Equal(Objects(data), Objects(api.Root!));
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Both_sides_have_the_same_data_however_many_calls_fly(bool isLocal)
    {
        var name = isLocal ? "近邻" : "远客";
        var token = await Register(name);
        var api = new GameHostApi();
        await api.Init(isLocal ? "local:" : host.Address);
        var login = await api.TokenLogin(token, "");
        api.SetToken(login.UserSessionToken, login.Uid);
        // Who is always there has his name already.
        Assert.Equal(ServerCode.DUPLICATE_NAME, await api.CreateNewUser(new CMsgCreateNewUser { name = "听雨客" }));
        Assert.Equal(ServerCode.OK, await api.CreateNewUser(new CMsgCreateNewUser { name = name }));
        api.SetDomain(await api.SyncData());

        var changedOnMainThread = true;
        api.Root!.Domain.OnSomethingChanged += _ => changedOnMainThread &= PlatformAware.IsInMainThread;
        // Past the queue that keeps the game's own calls in order.
        await Task.WhenAll(Enumerable.Range(1, 40).Select(count => api.RpcClient!.CallAsync1("AddKeyPiece", count, CallDetail.Flying)));
        Assert.Equal(10, (await api.Pray()).Count);
        Assert.Equal(820, api.Root.KeyPiece);
        Assert.True(changedOnMainThread);
        Assert.Equal(Objects(GameHost.Host.Current.Players.Find(api.Uid)!.Data), Objects(api.Root));
        api.Destroy("");
    }

    [Fact]
    public async Task A_new_link_of_a_login_asks_for_new_things()
    {
        var token = await Register("续弦");
        var api = new GameHostApi();
        await api.Init(host.Address);
        var login = await api.TokenLogin(token, "");
        api.SetToken(login.UserSessionToken, login.Uid);
        await api.CreateNewUser(new CMsgCreateNewUser { name = "续弦" });
        api.SetDomain(await api.SyncData());
        for (var i = 1; i <= 3; i++)
        {
            await api.ResetRpcClient();
            await api.RpcClient!.CallAsync1("AddKeyPiece", 1, CallDetail.Main);
            Assert.Equal(i, api.Root!.KeyPiece);
        }
        api.Destroy("");
    }

    [Fact]
    public async Task People_of_the_valley_are_heard()
    {
        TolvarContext.Default.ScanType(typeof(GameHostService));
        var token = await Register("新客");
        var api = new GameHostApi();
        await api.Init(host.Address);
        var login = await api.TokenLogin(token, "");
        api.SetToken(login.UserSessionToken, login.Uid);
        await api.CreateNewUser(new CMsgCreateNewUser { name = "新客" });
        api.SetDomain(await api.SyncData());

        var heard = new TaskCompletionSource<SMsg_Chat>(TaskCreationOptions.RunContinuationsAsynchronously);
        void Hear(object? sender, SMsg_Chat message) => heard.TrySetResult(message);
        GameHostService.OnChatFromServer += Hear;
        // What is said at places where he hasn't been isn't for him.
        for (var i = 0; i < 500 && !heard.Task.IsCompleted; i++)
        {
            await new Gossip(GameHost.Host.Current).Say();
            await Task.WhenAny(heard.Task, Task.Delay(20));
        }
        Assert.True(heard.Task.IsCompleted);
        GameHostService.OnChatFromServer -= Hear;
        var said = (await heard.Task).Msg!.Split('#');
        Assert.Contains(GameHost.Host.Current.Content.Gossip, line => (line.name, line.text, 0) == (said[1], said[3], line.area));
        api.Destroy("");
    }

    [Fact]
    public async Task Who_has_no_valid_token_stays_outside()
    {
        var token = await Register("无名");
        var first = await GameHostApiCtrl.Init(host.Address);
        Assert.Equal(TokenLoginRetCode.InvalidToken, (await GameHostApiCtrl.TokenLogin("guessed")).RetCode);
        Assert.Equal(0, first.Uid);
        await Assert.ThrowsAnyAsync<RpcExceptionClient>(() => first.SyncData());

        // The next login takes the place of this one.
        var second = await GameHostApiCtrl.Init("");
        Assert.False(first.IsConnected());
        var login = await GameHostApiCtrl.TokenLogin(token);
        Assert.Equal((TokenLoginRetCode.Success, true, login.Uid), (login.RetCode, login.IsNewUser, second.Uid));
        GameHostApiCtrl.LoginOut();
        Assert.Null(GameHostApiCtrl.Current);
        Assert.False(second.IsConnected());
    }

    private async Task<string> Register(string name)
    {
        Solo<INJson, NJsonImpl>.Bind();
        _ = MainThread.One;
        var passport = new LoginHostApi();
        await passport.Init(host.Address);
        var account = await passport.Register(name, "剑");
        Assert.Equal(ServerCode.OK, account.Code);
        passport.Destroy("");
        return account.Token!;
    }

    private static string[] Objects(GameData data) => [.. QuillJSONV2Facade.ToJsonByV2(data.Save(), sort: true).Split("},").Order(StringComparer.Ordinal)];
}
