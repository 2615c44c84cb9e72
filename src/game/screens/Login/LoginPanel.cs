/*
 * Takes the player from the title into the game in two steps: an account yields a token, and the
 * token logs in to the chosen server. OnSpawn starts Init, which picks the last account and a
 * server and may show the notice, and wires buttons and forms to the methods here. Enter chooses
 * between the account form and TokenLogin, whose answer leads to the role form, the real-name
 * form, a refusal or EnterGame. These paths share _curToken, _curUserName and _targetNode, so
 * whatever changes those decides what the next click does.
 */
using KXFrameWork.Rpc;

namespace QinglanValley;

/// <summary>The first window: the title, and the player's way through its forms into the game.</summary>
public sealed class LoginPanel : UIWindow
{
    /// <summary>
    /// NoticeDay and CurrentServer are keys of stored preferences, Notice that of a text on the
    /// server. UserInfoPanel reads the server's name under the same key, so the two must stay
    /// alike.
    /// </summary>
    private const string NoticeDay = "isShowAnnouncement", Notice = "Notice", CurrentServer = "Cur_Server";

    private readonly LoginLogic _loginLogic = new();
    /// <summary>
    /// Refresh fills these from the saved records, UseAccount from a fresh login. Without a token
    /// or a name, Enter asks for the account.
    /// </summary>
    private string? _curToken, _curUserName, _curServerName;
    /// <summary>
    /// Null until a server is known, and null again if the list turns out empty.
    /// </summary>
    private ServerNode? _targetNode;

    public Button m_EnterGameButton = null!;
    public Button m_LoginButton = null!;
    public Button m_ServerButton = null!;
    public Button m_ServerSelectButton = null!;
    public Button m_ChangeServerButton = null!;
    public Button m_ShowLoginComButton = null!;
    public Button m_NoticeButton = null!;
    public Button m_TipOpenButton = null!;
    public Button m_BattleTestButton = null!;

    public AccountForm m_LoginCom = null!;
    public ServerForm m_ServerSelectCom = null!;
    public RoleForm m_CreateRoleCom = null!;
    public RealNameForm m_RealNameCom = null!;
    public TipForm m_TipCom = null!;

    public AudioClip Music { get; set; } = null!;

    /// <summary>What stands on the title itself; the forms cover it.</summary>
    public SceneObject Entry { get; set; } = null!;

    protected override void OnSpawn()
    {
        // Init runs once and its task is shared: the block below watches it for errors, and
        // EnterAfter waits for it when the player clicks early.
        var ready = Init();
        UITask.RunAndLogError(async () =>
        {
            try
            {
                await ready;
            }
            catch (Exception) when (this.IsGone())
            {
                // It was closed, and its link with it.
            }
        });
        m_EnterGameButton.Clicked = () => EnterAfter(ready);
        m_LoginButton.Clicked = OnClickEnterButton;
        m_ShowLoginComButton.Clicked = m_LoginCom.Open;
        m_ServerSelectButton.Clicked = () => m_ServerSelectCom.Open(_loginLogic.ServerList, _targetNode?.Name);
        m_ChangeServerButton.Clicked = () => UITools.BlockUIConnectTask(ChangeServer);
        // Elsewhere the button stays as the scene has it.
        if (KXAppEngine.IsEditor || KXRuntimeOptions.Has("ServerForced.txt"))
            m_ChangeServerButton.Owner.Active = true;
        m_NoticeButton.Clicked = () => ShowTip(Notice, "公告").CatchAndLog();
        m_TipOpenButton.Clicked = () => ShowTip("适龄提醒").CatchAndLog();

        m_LoginCom.Confirmed = Login;
        m_LoginCom.Asked = key => ShowTip(key).CatchAndLog();
        m_ServerSelectCom.Confirmed = server => Choose(server);
        m_CreateRoleCom.Confirmed = CreateRole;
        // The token can't be null here: the form opens only from TokenLogin, which Enter starts
        // only when there is a token.
        m_RealNameCom.Check = async (name, card) => (await _loginLogic.RealName(name, card, _curToken!)).RetCode;
        // Each form's Changed looks at all five, because one can open over another: when a tip
        // closes above the account form, the title must stay hidden.
        LoginForm[] forms = [m_LoginCom, m_ServerSelectCom, m_CreateRoleCom, m_RealNameCom, m_TipCom];
        foreach (var form in forms)
            form.Changed = () => Entry.Active = !Array.Exists(forms, static form => form.IsOpen);
    }

    protected override void OnStart() => AudioManager.Instance?.PlayBGM(Music, 0.5f, recordBGM: false);

    protected override void OnDespawn() => _loginLogic.Dispose();

    internal static void Track(string step) => LoginLogic.TrackGameStartAndFlush(step, true);

    private async Task Init()
    {
        // A failure here is not caught below; it leaves through the task and is logged in OnSpawn.
        await _loginLogic.Init();
        Refresh();
        // Needs the server name that Refresh has just set, so the order matters.
        ChooseServer();
        try
        {
            await FirstShowAnouncement();
        }
        catch (RpcExceptionClient e) when (e.ErrorCode == ErrorCode.NotConnected)
        {
            // Whoever logs in at once cuts it short. A link that fails says so itself.
            DefaultLogger.One.Info("公告读取失败 {0}", e.Message);
        }
        catch (Exception e)
        {
            // The game can be played without its news.
            DefaultLogger.One.Error(e, "公告读取失败");
        }
    }

    /// <summary>Who came last is the one who enters.</summary>
    private void Refresh()
    {
        // With no record at all this yields empty values, and Enter will open the account form.
        var last = _loginLogic.TokenRecords.FirstOrDefault();
        (_curToken, _curUserName, _curServerName) = (last.Token, last.UserName, last.ServerName);
    }

    private async Task FirstShowAnouncement()
    {
        var now = DateTime.Now;
        // An empty or unreadable date fails to parse, and then the notice is shown. It is written
        // below in the same culture in which it is read here.
        if (_targetNode is null || DateTime.TryParse(World.Current.Preferences.GetText(NoticeDay, ""), CultureInfo.CurrentCulture, out var last) && last.Day == now.Day)
            return;
        await ShowTip(Notice, "公告");
        Track("show_notice");
        // Not reached when ShowTip throws, so a notice that failed to load is tried again next
        // time.
        World.Current.Preferences.Set(NoticeDay, now.ToString(CultureInfo.CurrentCulture));
    }

    private async Task ShowTip(string key, string? title = null)
    {
        if (!await _loginLogic.PrepareServerAPI())
            return;
        var text = await _loginLogic.GetServerConfigString(key);
        // Two calls were awaited, and the window may have closed meanwhile.
        if (!this.IsGone())
            m_TipCom.Open(title ?? key, text);
    }

    // The server.

    private void ChooseServer()
    {
        var servers = _loginLogic.ServerList;
        // The server used last wins if it is still listed, else the first one, else none. With "B"
        // saved and A and C listed, A is chosen.
        Choose(servers.Find(server => server.Name == _curServerName) is { Name: not null } known ? known : servers.Count > 0 ? servers[0] : null);
    }

    private void Choose(ServerNode? server)
    {
        _targetNode = server;
        m_ServerButton.Label!.Text = server?.Name ?? "没有可用的服务器";
    }

    private async Task ChangeServer()
    {
        m_ChangeServerButton.Label!.Text = await _loginLogic.ChangeServer();
        // The account and its server name are read anew before a server is chosen, since the
        // choice depends on that name.
        Refresh();
        ChooseServer();
    }

    // The account.

    /// <summary>A game that began before its host was there has no servers yet.</summary>
    private async Task<bool> FindServer()
    {
        if (!await _loginLogic.PrepareServerAPI())
            return false;
        if (_targetNode is null)
        {
            await _loginLogic.Init();
            ChooseServer();
        }
        // True says that the host can be asked, not that a server was found; TokenLogin handles a
        // target that is still null.
        return true;
    }

    /// <summary>
    /// Success only stores the token and closes the form. The player is back at the title, and
    /// entering is a click of its own that goes through TokenLogin. After a refusal the form stays
    /// open for another try.
    /// </summary>
    private async Task Login(string user, string password)
    {
        if (!await FindServer())
            return;
        GameEventManager.Instance.Send(ClientEventID.TryLogin, user);
        var reply = await _loginLogic.Login(user, password);
        switch (reply.Code)
        {
            case ServerCode.OK:
                AudioManager.Instance?.PlayEffect("ui/start.ogg");
                UseAccount(user, reply.Token);
                UITools.DisplayPopInfo("登录成功！", PopKind.Success);
                break;
            case ServerCode.NO_USER:
                await Register(user, password);
                // Returns instead of breaking because Register tracks its own outcome; otherwise a
                // new account would also count as login_fail.
                return;
            case ServerCode.WRONG_PASSWORD:
                UITools.DisplayPopInfo("登录失败，账号或密码错误", PopKind.Refusal);
                break;
            case 1010:
                UITools.DisplayPopInfo("不存在的账号，注册功能已关闭,如果您忘记了账号密码，请添加公告中的QQ群进行找回", PopKind.Refusal);
                break;
            default:
                UITools.DisplayPopInfo($"登录失败,未知错误,CODE:{reply.Code}", PopKind.Refusal);
                break;
        }
        Track(reply.Code == ServerCode.OK ? "login_success" : "login_fail");
    }

    /// <summary>
    /// Reached from Login when the host doesn't know the name, with the same name and password, so
    /// the player needn't type them twice.
    /// </summary>
    private async Task Register(string user, string password)
    {
        GameEventManager.Instance.Send(ClientEventID.TryRegister, user);
        var reply = await _loginLogic.Register(user, password);
        Track(reply.Code == ServerCode.OK ? "register_success" : "register_fail");
        switch (reply.Code)
        {
            case ServerCode.OK:
                UseAccount(user, reply.Token);
                UITools.ShowConfirmBox("账号不存在,已自动注册并登录");
                break;
            case ServerCode.REPETION:
                UITools.DisplayPopInfo("注册失败，账号已存在", PopKind.Refusal);
                break;
            case ServerCode.NUll_USERNAME:
                UITools.DisplayPopInfo("注册失败，账号密码不能为空", PopKind.Refusal);
                break;
            default:
                UITools.DisplayPopInfo($"注册失败,未知错误,CODE:{reply.Code}", PopKind.Refusal);
                break;
        }
    }

    private void UseAccount(string user, string? token)
    {
        (_curUserName, _curToken) = (user, token);
        // Closing raises Changed, which brings the title and its buttons back.
        m_LoginCom.Close();
    }

    // Into the game.

    /// <summary>Who can't be let in learns why before he writes his name.</summary>
    private void OnClickEnterButton()
    {
        // The list may have been out of reach at the start, so it is asked for once more before
        // entering. If the host still can't be reached, Enter is not called.
        if (_targetNode is null)
            UITools.BlockUIConnectTask(async () =>
            {
                if (await FindServer())
                    Enter();
            });
        else
            Enter();
    }

    private void Enter()
    {
        if (string.IsNullOrEmpty(_curToken) || string.IsNullOrEmpty(_curUserName))
            m_LoginCom.Open();
        else
            UITools.BlockUIConnectTask(TokenLogin);
    }

    /// <summary>Who clicks before the servers are known enters as soon as they are, unless there is something to read first.</summary>
    private void EnterAfter(Task ready)
    {
        if (ready.IsCompleted)
            OnClickEnterButton();
        else
            UITools.BlockUIConnectTask(async () =>
            {
                // WhenAny ends without throwing even if ready failed. The error is logged in
                // OnSpawn already, and OnClickEnterButton then finds no target and tries again.
                await Task.WhenAny(ready);
                if (!this.IsGone() && !m_TipCom.IsOpen)
                    OnClickEnterButton();
            });
    }

    private async Task TokenLogin()
    {
        if (_targetNode is not { } server)
        {
            UITools.ShowConfirmBox(LoginLogic.NoServer);
            return;
        }
        var reply = await _loginLogic.TokenLogin(_curToken!, server);
        // Stored for new players as well, before they have a role, but not after a refused login.
        if (reply.RetCode == TokenLoginRetCode.Success)
            World.Preferences.Set(CurrentServer, server.Name ?? "");
        switch (reply.RetCode)
        {
            // Has to stand before the plain Success case, which would otherwise take new players
            // too and look for data of a role they don't have yet.
            case TokenLoginRetCode.Success when reply.IsNewUser:
                m_CreateRoleCom.Open();
                break;
            case TokenLoginRetCode.Success:
                // Not every kind of account brings its data with the login.
                if (GameHostApiCtrl.Current?.Root is null)
                    await _loginLogic.SyncDataAsync();
                // Checked again after the sync: without Root the player stays at the title instead
                // of entering a game that has no data.
                if (GameHostApiCtrl.Current?.Root is null)
                {
                    UITools.DisplayPopInfo("登录失败,未能读取角色", PopKind.Refusal);
                    break;
                }
                AudioManager.Instance?.PlayEffect("ui/start.ogg");
                UITools.DisplayPopInfo("登录成功！", PopKind.Success);
                EnterGame();
                break;
            case TokenLoginRetCode.InvalidToken:
                if (_loginLogic.TokenRecords.Exists(record => record.UserName == _curUserName))
                {
                    // Drops the records of all accounts, not just this one. Refresh then finds
                    // none and blanks the token, so the next click asks for the account instead of
                    // sending the refused token again.
                    _loginLogic.TokenRecords.Clear();
                    Refresh();
                }
                m_LoginCom.Open();
                UITools.DisplayPopInfo("登录失败，Token无效", PopKind.Refusal);
                break;
            case TokenLoginRetCode.NoRealNameAuth:
                m_RealNameCom.Open();
                break;
            case TokenLoginRetCode.ForbiddenMinors:
                UITools.DisplayPopInfo("您处于禁用时间段登录，请合理安排游戏时间，注意休息。", PopKind.Refusal);
                break;
            case var code:
                UITools.DisplayPopInfo($"登录失败,未知错误,CODE:{code}", PopKind.Refusal);
                break;
        }
    }

    /// <returns>Why the host doesn't want this name.</returns>
    private async Task<string?> CreateRole(string name)
    {
        // The returned text goes to RoleForm, which shows it and lets the player type another
        // name. Null means that the role exists and EnterGame has begun.
        var code = await GameHostApiCtrl.Current!.CreateNewUser(new() { name = name });
        if (code != 0)
            return code == 1007 ? "创建失败，名字已存在" : $"创建失败！CODE:{code}";
        // The new role's data is fetched before EnterGame sends the game on its way.
        await _loginLogic.SyncDataAsync();
        UITools.DisplayPopInfo("创建成功", PopKind.Success);
        VeloraEventManager.Instance.CreateRole($"{GameHostApiCtrl.Current!.Uid}");
        EnterGame();
        return null;
    }

    /// <summary>The title fades, and the game's flow goes on.</summary>
    private void EnterGame() => UITask.RunAndLogError(async () =>
    {
        // Stands in front during the half second of fading, so that no second click starts another
        // login, and goes only after the window has closed.
        var cover = UITools.ShowConnect();
        await Owner.Get<CanvasGroup>()!.FadeTo(0, 0.5f);
        Track("begin_game");
        GameEventManager.Instance.Send("LoginSuccess");
        Close();
        cover?.Close();
    });
}
