namespace GameHost.Tests;

/// <summary>A client as the game is one: it calls over a real hub and keeps its copy of the data by the differences alone.</summary>
public sealed class TestPlayer : DummyRpcClientContext, IDisposable
{
    private static int count;

    private readonly UserSessionToken token = new() { Token = "" };
    private readonly SPojoDomain<GameData> domain = SPojoDomain<GameData>.CreateSkyClient(SPojoContextCurrent.I, "NA");

    private TestPlayer(bool isPatient) : base(isPatient, new() { CallRetryCount = 20, ConnectRetryCount = 300, ConnectRetryDalayMS = 100 }) =>
        ExtraMembers = [token];

    public IRpcClient Client { get; private set; } = null!;
    public GameData Data => domain.Root!;

    /// <summary>With it he logs in again.</summary>
    public string Account { get; private set; } = "";
    public int Version => token.GameDataVersion;

    /// <summary>Registers, logs in, takes a name and loads the new player.</summary>
    /// <param name="isPatient">Goes on calling while the host is gone.</param>
    public static async Task<TestPlayer> Enter(string address, bool isPatient = false)
    {
        var player = new TestPlayer(isPatient);
        player.Client = await RpcClientFactorySmart.ConnectAsync(player, "signalr:" + address);
        var name = "阿青" + Interlocked.Increment(ref count);
        var account = await player.Client.Expect<SMsgRegister>().CallAsync1("Register", new CMsgRegister { Username = name, Password = "剑" });
        player.Account = account.Token!;
        var login = await player.Client.Expect<GameHost_TokenLogin>().CallAsync2("TokenLogin", account.Token!, "");
        Assert.Equal((TokenLoginRetCode.Success, true), (login.RetCode, login.IsNewUser));
        (player.token.Token, player.token.Uid) = (login.UserSessionToken, login.Uid);
        Assert.Equal(ServerCode.OK, await player.Client.Expect<int>().CallAsync1("CreateNewUser", new CMsgCreateNewUser { name = name }));
        await player.Load();
        return player;
    }

    /// <param name="goesBack">To before his mods.</param>
    public async Task Load(bool goesBack = false)
    {
        token.GameDataVersion = 0;
        domain.LoadRoot(await (goesBack ? GoBack() : Client.Expect<string>().CallAsync0("SyncData")));
        token.GameDataVersion = 0;
    }

    /// <summary>The call alone, as if its answer were lost.</summary>
    public Task<string> GoBack() =>
        Client.Expect<string>().CallAsync1("GoBackBeforeMods", long.Parse(Data.KeyValues[GameData.HadModsSince]!, CultureInfo.InvariantCulture));

    public async Task LogInAgain() =>
        token.Token = (await Client.Expect<GameHost_TokenLogin>().CallAsync2("TokenLogin", Account, "")).UserSessionToken;

    /// <summary>What the host has, to compare with <see cref="Data"/>.</summary>
    public GameData AtHost => Host.Current.Players.Find(token.Uid)!.Data;

    public override void OnExtraReturn(CallInfo ci, Dictionary<string, object?> extras)
    {
        if (domain.Root is null)
            return;
        domain.DiffUpdate((string)extras["diff"]!);
        token.GameDataVersion = (int)extras["ver"]!;
    }

    /// <summary>Another link with the same login, whose answers never reach this copy.</summary>
    public Task<IRpcClient> Deaf(string address) =>
        RpcClientFactorySmart.ConnectAsync(new DummyRpcClientContext(smart: false) { ExtraMembers = [token] }, "signalr:" + address);

    public void Dispose() => Client.Destroy("", false);
}
