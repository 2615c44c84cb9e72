/*
 * Plays the game through its own windows, from the login to the first victory and through the
 * lobby. A test starts with Begin, and then either fills in the login form or makes a player
 * directly and sends LoginSuccess. From there on it taps a button and waits until the expected
 * window, text or data is there. ReadOn and IsQuiet serve the waits of the first test: one taps
 * stories away, the other tells when none is running.
 */
using Engine;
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
    public void The_first_floor_is_won_and_the_way_goes_on()
    {
        game.Begin();
        var player = game.NewPlayer();
        GameEventManager.Instance.Send("LoginSuccess");
        game.Until(game.IsOpen<MainPanel>);
        // The valley tells its story, and so does the way up.
        game.Until(() => ReadOn() && player.HasKeyValues("hint_lobby") && IsQuiet(), mostSeconds: 300);
        game.Tap(game.Window<MainPanel>().m_InfiniteTowerButton);
        game.Until(() => ReadOn() && player.HasKeyValues("hint_main") && IsQuiet(), mostSeconds: 300);

        game.Tap(game.Window<InfiniteTowerPanel>().m_BattleDetailWidget.m_StartBattleButton);
        // Within answers false when the time is up, so the message can list the errors. As long as
        // there is no view, null == true is false and the wait goes on.
        Assert.True(game.Within(20, () => BattleView.I?.IsBattling() == true), $"No battle began: {string.Join("\n", game.Errors)}");
        Assert.IsType<BattleProcedure>(ProcedureComponent.Instance.CurrentProcedure);
        Assert.True(game.Within(10, () => !game.IsOpen<LoadingPanelUI>() && !game.IsOpen<ConnectingPanel>()));
        var screen = BattleView.I!;
        BattleController.I!.m_AutoBattleToggle.IsOn = true;
        // At four times the speed the fight has a better chance to end within the 90 allowed
        // below.
        screen.SetTimeScale(4, true);
        // WinTeamId is below zero until somebody has won; 0 is the side that has to win.
        Assert.True(game.Within(90, () => screen.WinTeamId >= 0), "Nobody won");
        Assert.Equal(0, screen.WinTeamId);
        game.Until(() => BattleController.I!.m_OverPanel.m_CloseButton.IsActive);
        game.Tap(BattleController.I!.m_OverPanel.m_CloseButton);

        // More stories may open after the victory, so ReadOn runs again whenever the condition is
        // checked.
        game.Until(() => ReadOn() && player.InfiniteFloorIndex == 2 && game.IsOpen<ShowBonusPanel>(), mostSeconds: 300);
        Assert.True(game.IsOpen<InfiniteTowerPanel>());
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
    }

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
        // The unknown name is registered by this very login, and the question only reports it.
        // Entering once more then leads to the creation of a role, as the account has none.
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

        game.Until(() => game.Window<MainPanel>().m_PvpText.Text.Length > 0);
        game.Wait(2);
        GameEventManager.Instance.Send(ClientEventID.Logout);
        game.Until(game.IsOpen<LoginPanel>);
        Assert.Null(GameHostApiCtrl.Current);
        Assert.False(game.IsOpen<MainPanel>());

        // Whoever was here before is known.
        login = game.Window<LoginPanel>();
        // An open window is not enough: the tap needs a handler on the button.
        game.Until(() => login.m_EnterGameButton.Clicked is not null);
        game.Wait(0.3f);
        game.Tap(login.m_EnterGameButton);
        game.Until(game.IsOpen<MainPanel>);
        // No name was typed this time, so it comes from what was kept of the first visit.
        Assert.Equal("听雨客", GameHostApiCtrl.Current?.Root?.Name);
        game.Until(() => game.Window<MainPanel>().m_PvpText.Text.Length > 0);
        game.Wait(2);
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
    }

    [Fact]
    public void Every_way_out_of_the_lobby_leads_back()
    {
        game.Begin();
        game.NewPlayer();
        // With these keys set, the stories count as told and don't cover the windows. "lobby"
        // becomes "hint_lobby", the key that the first test waits for.
        foreach (var story in (string[])["lobby", "main", "deck", "cards", "equip", "orb", "pray", "shop", "farm", "pvp", "xingxia"])
            game.World.Complete(GameHostApiCtrl.Current!.SetKeyValues("hint_" + story, "1"));
        GameEventManager.Instance.Send("LoginSuccess");
        game.Until(game.IsOpen<MainPanel>);
        game.Wait(1);
        var lobby = game.Window<MainPanel>();
        Button[] ways = [
            lobby.m_RoleInfoButton, lobby.m_DeckButton, lobby.m_SynchroOrbButton, lobby.m_EquipButton, lobby.m_InfiniteTowerButton, lobby.m_RoleButton,
            lobby.m_PrayButton, lobby.m_FarmButton, lobby.m_RecordButton, lobby.m_DailyTaskButton, lobby.m_ShopButton, lobby.m_MailButton, lobby.m_AnnoButton, lobby.m_CheckInButton];
        foreach (var way in ways)
        {
            // The last window must be closed before the next tap, or the wait below would be met
            // by the old one.
            game.Until(() => UIManager.Instance.GetAllWindowList().All(window => window is MainPanel or PopInfo));
            game.Tap(way);
            // ConnectingPanel doesn't count as the window behind the button, and it has to be gone
            // before Escape is pressed.
            game.Until(() => UIManager.Instance.GetAllWindowList().Any(window => window is not (MainPanel or PopInfo or ConnectingPanel)) && !game.IsOpen<ConnectingPanel>());
            game.Wait(0.5f);
            game.World.Tap(Key.Escape);
            // Checked within the loop, so that the message names the button that led to the error.
            Assert.True(game.Errors.Count == 0, $"{way.Name}: {string.Join("\n", game.Errors)}");
        }
        game.Until(() => lobby.IsActive);
    }

    /// <summary>Taps through whatever a script tells.</summary>
    private bool ReadOn()
    {
        // A call makes at most one tap, and pages go before a dialog. In a dialog the first active
        // answer is taken; without one the tap goes to the background.
        if (UIManager.Instance.GetWindow<GameDemoTutorUI>() is { } pages)
            game.World.Tap(pages.m_ButtonClose);
        else if (UIManager.Instance.GetWindow<SimpleDialogUI>() is { } dialog)
            game.World.Tap(dialog.m_SelectButtons.FirstOrDefault(answer => answer.Owner.Active) ?? (Component)dialog.m_BlackBg);
        // True in any case, so that the conditions behind the && are still looked at; the tap is
        // what counts.
        return true;
    }

    /// <summary>
    /// A script can still run while neither window is open, so all three are asked.
    /// </summary>
    private bool IsQuiet() => !K7.GameMap.LuaExecutor.IsExecuting && !game.IsOpen<SimpleDialogUI>() && !game.IsOpen<GameDemoTutorUI>();
}
