using KXFrameWork.Rpc.SignalR;

namespace K7.ServerAPI;

/// <summary>
/// One login at the game host: the link, who calls, and the copy of the player's data, which follows by the differences that come
/// with the answers.
/// </summary>
public sealed class GameHostApi
{
    private static readonly IKXLogger _Logger = KXLogManager.GetLogger("ServerApi");

    private readonly Lock _DomainLock = new();
    private readonly UserSessionToken _userSessionToken = new() { Token = "", DeviceId = PlatformAware.DeviceId };
    private SPojoDomain<GameData>? _Domain;
    private string? _url;

    public IRpcClient? RpcClient { get; set; }

    /// <summary>Sent with the login, for statistics.</summary>
    public Dictionary<string, object?> AnalyticsExtra { get; } = [];

    /// <summary>Null until the data was loaded.</summary>
    public GameData? Root => _Domain?.Root;

    public int Uid => _userSessionToken.Uid;

    /// <summary>The version of the data here. Each call tells it, so that the host sends what is missing.</summary>
    public int DataVersion => _userSessionToken.GameDataVersion;

    /// <summary>Ends when the host is reached, or can't be.</summary>
    public Task Init(string url)
    {
        _url = url;
        (_userSessionToken.Channel, _userSessionToken.Distinct_id) = ("测试包", "测试");
        return ResetRpcClient();
    }

    /// <summary>A new link to the same host.</summary>
    public Task ResetRpcClient()
    {
        var context = new RpcClientContext { AppState = this, ExtraMembers = [_userSessionToken] };
        context.SetOnExtraReturn(UpdateHandle);
        // An address may name its kind of link, as "local:" does for a host in this process.
        var client = RpcClientFactorySmart.Support(_url!) ? RpcClientFactorySmart.Create(context, _url!) : KXRpcBySignalRFacade.Create(context, _url!);
        client.LastCall = RpcClient?.LastCall ?? 0;
        RpcClient = client;
        return RpcClient.Connect();
    }

    public void Destroy(string reason) => RpcClient?.Destroy(reason, false);

    public bool IsConnected() => RpcClient?.IsConnected ?? false;

    public void SetToken(string? token, int uid) => (_userSessionToken.Token, _userSessionToken.Uid) = (token, uid);

    /// <summary>All data, after the login.</summary>
    public void SetDomain(string saveStr) => Load(saveStr, 0);

    /// <summary>All data anew, because the host says so. Who holds the root goes on holding it.</summary>
    public void ReSetDomain(string saveStr, int version)
    {
        if (_Domain is null)
        {
            Load(saveStr, version);
            return;
        }
        lock (_DomainLock)
        {
            _Domain.FullUpdate(saveStr);
            _userSessionToken.GameDataVersion = version;
        }
        Dump(saveStr);
    }

    /// <summary>What came beside an answer: a difference, and the version that it leads to.</summary>
    public void UpdateHandle(Dictionary<string, object?>? extras)
    {
        if (extras is not { Count: > 0 })
        {
            Mini.Success("收到空的info");
            return;
        }
        if (extras.GetValueOrDefault("diff") is not string diff || extras.GetValueOrDefault("ver") is not int version)
            return;
        if (_Domain is null)
        {
            Mini.Success("收到update字符串，但是_domain为空, diff是{0}, ver是{1}", diff, version);
            return;
        }
        lock (_DomainLock)
        {
            var known = _userSessionToken.GameDataVersion;
            // Answers overtake each other. What is here already would bring back old values.
            if (version <= known)
                return;
            if (version == known + 1)
                Mini.Success("收到update字符串 [V{0}]：{1}", version, diff);
            else
                // The host sent all that is missing; the answers before it come too late.
                Mini.Warn("收到update字符串，但是版本号不对，应该是{0}，但是收到的是{1}，diff是{2}", known + 1, version, diff);
            _Domain.DiffUpdate(diff);
            // Only now: after a failure the host has to send it again.
            _userSessionToken.GameDataVersion = version;
        }
    }

    private void Load(string saveStr, int version)
    {
        lock (_DomainLock)
        {
            var domain = SPojoDomain<GameData>.CreateSkyClient(SPojoContextCurrent.I, "NA");
            domain.LoadRoot(saveStr);
            _Domain = domain;
            _userSessionToken.GameDataVersion = version;
        }
        Dump(saveStr);
    }

    /// <summary>For developers: what came, and what was made of it.</summary>
    private void Dump(string saveStr)
    {
        Write("GameData.json", saveStr);
        _Logger.Info("GameData.json已经存储完成");
        var loaded = Root!.SaveStr();
        _Logger.Info("₪SyncData加载的savestr是：{0}", loaded.Length);
        Write("GameData1.json", loaded);
    }

    private static void Write(string name, string text)
    {
        try
        {
            var file = PlatformAware.InTemp(name);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, text.IndentJsonG());
            if (!OperatingSystem.IsWindows())
                File.SetUnixFileMode(file, UnixFileMode.UserRead | UnixFileMode.UserWrite);
        }
        catch (IOException e)
        {
            _Logger.Warn(e, name);
        }
    }
}
