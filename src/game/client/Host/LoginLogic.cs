using System.Globalization;
using QinglanValley;

namespace K7.ServerAPI;

/// <summary>What the login window does: accounts at the passport host, the choice of a game host, and the way into the game.</summary>
public sealed class LoginLogic : IDisposable
{
    private const string TOKEN_LIST_PP_KEY = "TOKEN_LIST_PP_KEY";
    private const string ForcedFile = "ServerForced.txt";

    private static readonly IKXLogger _Logger = KXLogManager.GetLogger(nameof(LoginLogic));

    private readonly LoginHostApi _api = new();
    private readonly string _Addr2 = KXRuntimeOptions.ReadOrDefault(ForcedFile, "http://127.0.0.1:10006").Trim();
    private string _currentAddr = FirstAddress;

    /// <summary>The passport host that players reach when nothing says otherwise. A game that brings its own host sets it; empty means that there is none.</summary>
    public static string FirstAddress { get; set; } = "http://127.0.0.1:10006";

    /// <summary>What to tell a player who can't log in because of that.</summary>
    public static string NoServer { get; set; } = "无法连接服务器。";

    /// <summary>From then on <see cref="FirstAddress"/> is right. The login window is there earlier.</summary>
    public static Task HostIsReady { get; set; } = Task.CompletedTask;

    /// <summary>Who logged in last.</summary>
    public static string? UserName { get; private set; }

    /// <summary>For statistics: who is in, and that a game began.</summary>
    public static event Action<int>? LoggedIn;

    /// <inheritdoc cref="LoggedIn"/>
    public static event Action<string>? GameStarted;

    public List<ServerNode> ServerList { get; set; } = [];

    /// <summary>The newest first.</summary>
    public List<TokenLoginRecord> TokenRecords { get; set; } = [];

    public async Task Init()
    {
        await HostIsReady;
        TokenRecords = LoginRecords.Load(TOKEN_LIST_PP_KEY);
        _currentAddr = TokenRecords.FirstOrDefault().LoginAddr is { } last && (last == FirstAddress || last == _Addr2) ? last : FirstAddress;
        if (_currentAddr.Length == 0)
            return;
        await _api.Init(_currentAddr);
        // The first call of all has much to compile: no frame waits for that.
        ServerList = TryAddForced(await Task.Run(() => _api.GetServerList()));
    }

    /// <returns>What to call the host that is used now.</returns>
    public async Task<string> ChangeServer()
    {
        _api.Destroy("切换服务器");
        (_currentAddr, var label) = _currentAddr == FirstAddress ? (_Addr2, "本地") : (FirstAddress, "阿里云");
        await _api.Init(_currentAddr);
        if (!_api.IsConnected())
            return "连接失败";
        ServerList = TryAddForced(await _api.GetServerList());
        return label;
    }

    public Task Reset(string addr)
    {
        _api.Destroy("重置");
        return _api.Init(addr);
    }

    public async Task<SMsgLogin> Login(string username, string password)
    {
        var reply = await _api.Login(username, password);
        if (reply.Code == ServerCode.OK)
            RefreshTokenRecords(username, reply.Token, null);
        return reply;
    }

    public async Task<SMsgRegister> Register(string username, string password)
    {
        var reply = await _api.Register(username, password);
        if (reply.Code == ServerCode.OK)
            RefreshTokenRecords(username, reply.Token, null);
        return reply;
    }

    public async Task<GameHost_TokenLogin> TokenLogin(string token, ServerNode url)
    {
        await GameHostApiCtrl.Init(url.Address ?? "");
        var reply = await GameHostApiCtrl.TokenLogin(token);
        UserName = reply.Username;
        if (reply.RetCode is TokenLoginRetCode.Success or TokenLoginRetCode.NoRealNameAuth)
        {
            await TokenLoginSuccess(reply);
            RefreshTokenSelect(token, url.Name);
            GameUserNameHolder.UserName = reply.Username ?? "";
        }
        return reply;
    }

    public async Task TokenLoginSuccess(GameHost_TokenLogin ret)
    {
        _Logger.Info("Token登录成功");
        LoggedIn?.Invoke(ret.Uid);
        // Without a token the host would refuse.
        if (ret.RetCode == TokenLoginRetCode.Success && ret.UserType is RealNameUserType.Adult or RealNameUserType.SecretUser or RealNameUserType.Checking)
            await TokenLoginSuccessJump(ret.IsNewUser);
    }

    /// <summary>A new player has no data before he has a name.</summary>
    public Task TokenLoginSuccessJump(bool isNew) => isNew ? Task.CompletedTask : SyncDataAsync();

    /// <summary>Loads the player.</summary>
    public async Task SyncDataAsync()
    {
        var api = GameHostApiCtrl.Current!;
        _Logger.Info("开始 await SyncData @[{0}] [{1}]", World.Current.Time.Frame, PlatformAware.ThreadNameWithId);
        var text = await api.SyncData();
        if (string.IsNullOrEmpty(text))
        {
            _Logger.Error("SyncData失败 [" + PlatformAware.ThreadNameWithId + "]");
            return;
        }
        _Logger.Success("SyncData：{0} [{1}]", text.Length, PlatformAware.ThreadNameWithId);
        api.SetDomain(text);
        if (!long.TryParse(api.Root!.GetKeyValues(GameData.HadModsSince), CultureInfo.InvariantCulture, out var since))
            return;
        var day = DateTimeOffset.FromUnixTimeSeconds(since).LocalDateTime.ToString("M月d日HH:mm", CultureInfo.InvariantCulture);
        var answer = await UITools.AskAsync($"MOD都移走了。如果它们让你丢了什么，可以回到装上之前（{day}）。\n要回去吗？取消后，就回不去了。");
        if (answer == false)
            await api.StayAfterMods();
        else if (answer == true && await UITools.ShowMessageBoxAsync($"{day}以来得到的一切也会消失。\n确定回去吗？"))
            api.SetDomain(await api.GoBackBeforeMods(since));
    }

    public void RefreshTokenRecords(string userName, string? token, string? serverName)
    {
        TokenRecords.RemoveAll(record => record.UserName == userName);
        TokenRecords.Add(new() { UserName = userName, Token = token, LastLoginTime = Now, ServerName = serverName, LoginAddr = _currentAddr });
        LoginRecords.Save(TOKEN_LIST_PP_KEY, TokenRecords);
    }

    public void RefreshTokenSelect(string token, string? serverName)
    {
        var place = TokenRecords.FindIndex(record => record.Token == token);
        if (place < 0)
            return;
        TokenRecords[place] = TokenRecords[place] with { LastLoginTime = Now, ServerName = serverName };
        LoginRecords.Save(TOKEN_LIST_PP_KEY, TokenRecords);
    }

    /// <summary>Mends the link to the passport host, or tells the player that it can't be.</summary>
    public async Task<bool> PrepareServerAPI()
    {
        // A host that had to be waited for may be there by now.
        if (_currentAddr.Length == 0)
            await Init();
        else if (!_api.IsConnected())
            await Reset(_currentAddr);
        if (_api.IsConnected())
            return true;
        UITools.ShowMessageBox(NoServer, null, null);
        return false;
    }

    public Task<SMsg_RealNameAuth> RealName(string realName, string idCard, string token) =>
        _api.RealNameAuth(new CMsg_RealNameAuth { IdCard = idCard, RealName = realName, Token = token });

    public Task<string> GetServerConfigString(string tip) => _api.GetServerConfigString(tip);

    /// <param name="sendChannelInfo">Unused.</param>
    public static void TrackGameStartAndFlush(string eventName, bool sendChannelInfo) => GameStarted?.Invoke(eventName);

    public void Dispose() => _api.Destroy("Dispose");

    /// <summary>Developers put a host of their own in front.</summary>
    public List<ServerNode> TryAddForced(List<ServerNode> list)
    {
        if (_currentAddr == _Addr2 && KXRuntimeOptions.ReadOrDefault(ForcedFile, "").Trim() is { Length: > 0 } forced)
            list.Insert(0, new() { Name = "强制", Address = forced });
        return list;
    }

    private static int Now => (int)DateTimeOffset.UtcNow.ToUnixTimeSeconds();
}
