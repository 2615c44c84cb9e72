using K7.BattleGUI;
using K7.ServerAPI;
using K7Engine.Runtime;
using K7Engine.Runtime.Event;
using RV58;

namespace QinglanValley.Tests;

/// <summary>What a player does, from the first click on.</summary>
[Collection(WholeGame.Tests)]
public sealed class RoadTests(WholeGame game)
{
    [Fact]
    public void A_new_player_finds_his_way_into_the_lobby_and_out_again()
    {
        game.Begin();
        var login = game.Window<LoginPanel>();
        game.Until(() => login.m_TipCom.Active);
        Assert.NotEqual("", login.m_TipTxt.Text);
        game.Tap(login.m_TipCancelButton);

        game.Tap(login.m_EnterGameButton);
        game.Type(login.m_UserNameInputField, "road");
        game.Type(login.m_PasswordInputField, "secret");
        game.Tap(login.m_AgreementToggle);
        game.Tap(login.m_LoginComConfirmButton);
        game.Until(() => game.Question is not null);
        Assert.Equal("账号不存在,已自动注册并登录", game.Question);
        game.Answer(confirm: true);

        game.Tap(login.m_EnterGameButton);
        game.Until(() => login.m_CreateRoleCom.Active && !game.IsOpen<ConnectingPanel>());
        game.Type(login.m_RoleNameInputField, "听雨客");
        game.Tap(login.m_CreateRoleButton);
        game.Until(game.IsOpen<MainPanel>);
        Assert.Equal("听雨客", GameHostApiCtrl.Current?.Root?.Name);
        Assert.IsType<MainGameProcedure>(ProcedureComponent.Instance.CurrentProcedure);

        GameEventManager.Instance.Send(ClientEventID.Logout);
        game.Until(game.IsOpen<LoginPanel>);
        Assert.Null(GameHostApiCtrl.Current);
        Assert.False(game.IsOpen<MainPanel>());
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
    }
}
