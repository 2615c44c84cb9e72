using System.Globalization;
using System.Text.RegularExpressions;
using KXFrameWork.Rpc;

namespace QinglanValley;

/// <summary>The first window: account, server, role name and real name, each in a form of its own over the title.</summary>
public sealed partial class LoginPanel : UIWindow
{
    private const string NoticeDay = "isShowAnnouncement", Notice = "Notice", CurrentServer = "Cur_Server";

    private readonly LoginLogic _loginLogic = new();
    private string? _curToken, _curUserName, _curServerName;
    private ServerNode? _targetNode;
    private Tween? shake;

    public Button m_EnterGameButton = null!;
    public Button m_LoginButton = null!;
    public Button m_ServerButton = null!;
    public Button m_ServerSelectButton = null!;
    public Button m_ChangeServerButton = null!;
    public Button m_NoticeButton = null!;
    public Button m_BattleTestButton = null!;

    public SceneObject m_LoginCom = null!;
    public TextField m_UserNameInputField = null!;
    public TextField m_PasswordInputField = null!;
    public Button m_LoginComConfirmButton = null!;
    public Button m_ShowLoginComButton = null!;
    public Button m_HideLoginComButton = null!;
    public Toggle m_AgreementToggle = null!;
    public Button m_AgreementButton = null!;
    public Button m_PrivacyButton = null!;

    public SceneObject m_ServerSelectCom = null!;
    public Toggle[] m_ServerSelectToggles = null!;
    public Button m_ServerSelectConfirmButton = null!;
    public Button m_ServerSelectCancelButton = null!;

    public SceneObject m_CreateRoleCom = null!;
    public TextField m_RoleNameInputField = null!;
    public Button m_CreateRoleButton = null!;
    public Button m_HideCreateRoleComButton = null!;

    public SceneObject m_RealNameCom = null!;
    public TextField m_RealNameInputField = null!;
    public TextField m_IDCardInputField = null!;
    public Button m_RealNameConfirmButton = null!;
    public Button m_RealNameCancelButton = null!;

    public SceneObject m_TipCom = null!;
    public Label m_TipTxt = null!;
    public Label m_TipTitleTxt = null!;
    public Button m_TipOpenButton = null!;
    public Button m_TipCancelButton = null!;

    /// <summary>What stands on the title itself; the forms cover it.</summary>
    public SceneObject Entry { get; set; } = null!;

    protected override void OnSpawn()
    {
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
        m_ShowLoginComButton.Clicked = ShowLoginCom;
        m_LoginComConfirmButton.Clicked = ConfirmLogin;
        m_CreateRoleButton.Clicked = () => UITools.BlockUIConnectTask(CreateRole);
        m_RealNameConfirmButton.Clicked = () => UITools.BlockUIConnectTask(ConfirmRealName);
        LeadsTo(m_UserNameInputField, m_PasswordInputField);
        Confirms(m_PasswordInputField, m_LoginComConfirmButton);
        Confirms(m_RoleNameInputField, m_CreateRoleButton);
        LeadsTo(m_RealNameInputField, m_IDCardInputField);
        Confirms(m_IDCardInputField, m_RealNameConfirmButton);

        m_ServerSelectButton.Clicked = ShowSelectSelectCom;
        m_ServerSelectConfirmButton.Clicked = SelectServer;
        m_ChangeServerButton.Clicked = () => UITools.BlockUIConnectTask(ChangeServer);
        if (KXAppEngine.IsEditor || KXRuntimeOptions.Has("ServerForced.txt"))
            m_ChangeServerButton.Owner.Active = true;

        m_NoticeButton.Clicked = () => ShowTip(Notice, "公告").CatchAndLog();
        m_TipOpenButton.Clicked = () => ShowTip("适龄提醒").CatchAndLog();
        m_AgreementButton.Clicked = () => ShowTip("用户协议").CatchAndLog();
        m_PrivacyButton.Clicked = () => ShowTip("隐私协议").CatchAndLog();

        Hides(m_HideLoginComButton, m_LoginCom);
        Hides(m_ServerSelectCancelButton, m_ServerSelectCom);
        Hides(m_HideCreateRoleComButton, m_CreateRoleCom);
        Hides(m_RealNameCancelButton, m_RealNameCom);
        m_TipCancelButton.Clicked = () =>
        {
            Show(m_TipCom, false);
            Track("show_login_panel");
        };
    }

    protected override void OnStart() => AudioManager.Instance?.PlayBGM("musics/freemusics/Extreme Energy.mp3");

    protected override void OnDespawn() => _loginLogic.Dispose();

    private async Task Init()
    {
        await _loginLogic.Init();
        Refresh();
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
        var last = _loginLogic.TokenRecords.FirstOrDefault();
        (_curToken, _curUserName, _curServerName) = (last.Token, last.UserName, last.ServerName);
    }

    private async Task FirstShowAnouncement()
    {
        var now = DateTime.Now;
        if (_targetNode is null || DateTime.TryParse(World.Current.Preferences.GetText(NoticeDay, ""), CultureInfo.CurrentCulture, out var last) && last.Day == now.Day)
            return;
        await ShowTip(Notice, "公告");
        Track("show_notice");
        World.Current.Preferences.Set(NoticeDay, now.ToString(CultureInfo.CurrentCulture));
    }

    // Servers.

    private void ChooseServer()
    {
        var servers = _loginLogic.ServerList;
        Choose(servers.Find(server => server.Name == _curServerName) is { Name: not null } known ? known : servers.Count > 0 ? servers[0] : null);
    }

    private void Choose(ServerNode? server)
    {
        _targetNode = server;
        m_ServerButton.Label!.Text = server?.Name ?? "没有可用的服务器";
    }

    private void ShowSelectSelectCom()
    {
        for (var i = 0; i < m_ServerSelectToggles.Length; i++)
        {
            var toggle = m_ServerSelectToggles[i];
            toggle.Owner.Active = i < _loginLogic.ServerList.Count;
            if (!toggle.Owner.Active)
                continue;
            toggle.Label!.Text = _loginLogic.ServerList[i].Name ?? "";
            toggle.IsOn = _loginLogic.ServerList[i].Name == _targetNode?.Name;
        }
        Show(m_ServerSelectCom, true);
    }

    private void SelectServer()
    {
        if (Array.FindIndex(m_ServerSelectToggles, toggle => toggle.IsOn && toggle.Owner.Active) is >= 0 and var chosen)
            Choose(_loginLogic.ServerList[chosen]);
        Show(m_ServerSelectCom, false);
    }

    private async Task ChangeServer()
    {
        m_ChangeServerButton.Label!.Text = await _loginLogic.ChangeServer();
        Refresh();
        ChooseServer();
    }

    // The account.

    private void OnClickEnterButton()
    {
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
            ShowLoginCom();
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
                await Task.WhenAny(ready);
                if (!this.IsGone() && !m_TipCom.Active)
                    OnClickEnterButton();
            });
    }

    private void ShowLoginCom()
    {
        Show(m_LoginCom, true);
        m_UserNameInputField.Text = m_PasswordInputField.Text = "";
        m_AgreementToggle.IsOn = false;
        m_UserNameInputField.TakeFocus();
        Track("show_login_enter_box");
    }

    /// <summary>Nothing is sent before the player agreed: the tick shakes instead.</summary>
    private void ConfirmLogin()
    {
        Track("click_login_button");
        if (m_AgreementToggle.IsOn)
            UITools.BlockUIConnectTask(Login);
        else if (shake is not { IsPlaying: true })
            shake = m_AgreementToggle.Transform.Shake(0.5f, 10);
    }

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
        return true;
    }

    private async Task Login()
    {
        if (!await FindServer())
            return;
        var user = m_UserNameInputField.Text;
        GameEventManager.Instance.Send(ClientEventID.TryLogin, user);
        var reply = await _loginLogic.Login(user, m_PasswordInputField.Text);
        switch (reply.Code)
        {
            case ServerCode.OK:
                AudioManager.Instance?.PlayEffect("ui/start.ogg");
                UseAccount(user, reply.Token);
                UITools.DisplayPopInfo("登录成功！", PopKind.Success);
                break;
            case ServerCode.NO_USER:
                await Register(user, m_PasswordInputField.Text);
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
        Show(m_LoginCom, false);
    }

    private async Task TokenLogin()
    {
        if (_targetNode is not { } server)
        {
            UITools.ShowConfirmBox(LoginLogic.NoServer);
            return;
        }
        var reply = await _loginLogic.TokenLogin(_curToken!, server);
        if (reply.RetCode == TokenLoginRetCode.Success)
            World.Preferences.Set(CurrentServer, server.Name ?? "");
        switch (reply.RetCode)
        {
            case TokenLoginRetCode.Success when reply.IsNewUser:
                ShowCreateRoleCom();
                break;
            case TokenLoginRetCode.Success:
                // Not every kind of account brings its data with the login.
                if (GameHostApiCtrl.Current?.Root is null)
                    await _loginLogic.SyncDataAsync();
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
                    _loginLogic.TokenRecords.Clear();
                    Refresh();
                }
                ShowLoginCom();
                UITools.DisplayPopInfo("登录失败，Token无效", PopKind.Refusal);
                break;
            case TokenLoginRetCode.NoRealNameAuth:
                ShowRealNameCom();
                break;
            case TokenLoginRetCode.ForbiddenMinors:
                UITools.DisplayPopInfo("您处于禁用时间段登录，请合理安排游戏时间，注意休息。", PopKind.Refusal);
                break;
            case var code:
                UITools.DisplayPopInfo($"登录失败,未知错误,CODE:{code}", PopKind.Refusal);
                break;
        }
    }

    // The player.

    private void ShowCreateRoleCom()
    {
        Show(m_CreateRoleCom, true);
        m_RoleNameInputField.Text = "";
        m_RoleNameInputField.TakeFocus();
        Track("show_create_name");
    }

    private async Task CreateRole()
    {
        var name = m_RoleNameInputField.Text;
        if (WrongWith(name) is { } complaint)
        {
            UITools.DisplayPopInfo(complaint, PopKind.Refusal);
            return;
        }
        var code = await GameHostApiCtrl.Current!.CreateNewUser(new() { name = name });
        if (code != 0)
        {
            UITools.DisplayPopInfo(code == 1007 ? "创建失败，名字已存在" : $"创建失败！CODE:{code}", PopKind.Refusal);
            return;
        }
        await _loginLogic.SyncDataAsync();
        UITools.DisplayPopInfo("创建成功", PopKind.Success);
        VeloraEventManager.Instance.CreateRole($"{GameHostApiCtrl.Current!.Uid}");
        EnterGame();
    }

    private static string? WrongWith(string name) =>
        name.Length == 0 ? "名字不能为空"
        : name.Contains(' ') ? "名字不能包含空格"
        : char.IsAsciiDigit(name[0]) ? "名字不能以数字开头"
        : SpecialCharacter().IsMatch(name) ? "名字不能包括特殊字符"
        : name.Length is < 3 or > 6 ? "名字长度必须在3-6个字符之间"
        : null;

    [GeneratedRegex("[^a-zA-Z0-9\u4e00-\u9fa5]")]
    private static partial Regex SpecialCharacter();

    private void ShowRealNameCom()
    {
        Show(m_RealNameCom, true);
        m_RealNameInputField.Text = m_IDCardInputField.Text = "";
    }

    private async Task ConfirmRealName()
    {
        if (m_RealNameInputField.Text.Length == 0 || m_IDCardInputField.Text.Length == 0)
        {
            UITools.DisplayPopInfo("姓名和身份证号不能为空", PopKind.Refusal);
            return;
        }
        var reply = await _loginLogic.RealName(m_RealNameInputField.Text, m_IDCardInputField.Text, _curToken!);
        var (message, isOver) = reply.RetCode switch
        {
            RealNameAuthRetCode.Success => ("实名认证成功！", true),
            RealNameAuthRetCode.WrongCode => ("错误的身份证号码！", false),
            RealNameAuthRetCode.Existing => ("该账号已经实名认证，请重新登录。", true),
            RealNameAuthRetCode.TokenExpired => ("登录信息已过期，请重新登录。", true),
            RealNameAuthRetCode.Failed => ("实名认证未通过,请填写正确信息。", false),
            _ => (null, false),
        };
        if (message is not null)
            UITools.DisplayPopInfo(message);
        if (isOver)
            Show(m_RealNameCom, false);
    }

    /// <summary>The title fades, and the game's flow goes on.</summary>
    private void EnterGame() => UITask.RunAndLogError(async () =>
    {
        var cover = UITools.ShowConnect();
        await Owner.Get<CanvasGroup>()!.FadeTo(0, 0.5f);
        Track("begin_game");
        GameEventManager.Instance.Send("LoginSuccess");
        Close();
        cover?.Close();
    });

    // Texts and forms.

    private async Task ShowTip(string key, string? title = null)
    {
        if (!await _loginLogic.PrepareServerAPI())
            return;
        var text = await _loginLogic.GetServerConfigString(key);
        if (this.IsGone())
            return;
        m_TipTxt.Text = string.IsNullOrWhiteSpace(text) ? "暂无内容" : text;
        m_TipTxt.Transform.BeginAtTop();
        m_TipTitleTxt.Text = string.IsNullOrEmpty(title) ? key : title;
        Show(m_TipCom, true);
    }

    private static void LeadsTo(TextField field, TextField next) => field.Submitted = _ => next.TakeFocus();

    /// <summary>Enter does what a click does, and like a click it waits for the answer to the last one.</summary>
    private static void Confirms(TextField field, Button button) => field.Submitted = _ =>
    {
        if (UIManager.Instance.GetWindow<ConnectingPanel>() is null)
            button.Click();
    };

    private void Hides(Button button, SceneObject form) => button.Clicked = () => Show(form, false);

    private void Show(SceneObject form, bool isOpen)
    {
        form.Active = isOpen;
        Entry.Active = !(m_LoginCom.Active || m_ServerSelectCom.Active || m_CreateRoleCom.Active || m_RealNameCom.Active || m_TipCom.Active);
    }

    private static void Track(string step) => LoginLogic.TrackGameStartAndFlush(step, true);
}
